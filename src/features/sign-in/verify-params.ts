import type { SignInMode } from "vyx-common/models/sign-in";

/** Parameters of the code step. They are kept out of its address. */
export interface VerifyParams {
  challengeId: string;
  /** The identifier as the viewer is shown it. */
  maskedDestination: string;
  resendAfterSec?: number;
  expiresInSec?: number;
  channel: "email" | "sms";
  /** The identifier as the service takes it. */
  destination: string;
  returnTo?: string;
}

export const channelOf = (mode: SignInMode): VerifyParams["channel"] => (mode === "email" ? "email" : "sms");

export const modeOf = (channel: VerifyParams["channel"]): SignInMode =>
  channel === "email" ? "email" : "phone";
