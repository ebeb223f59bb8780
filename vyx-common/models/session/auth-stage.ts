import type { Profile } from "../service";

/** Which part of the application the viewer may be in. */
export type AuthStage =
  "unknown" | "guest" | "signed-out" | "passkey" | "first-profile" | "whos-watching" | "home";

/** An account just made that has no first profile yet. */
export interface PendingAccount {
  passkey?: boolean;
  firstName?: string;
  profile?: Profile | null;
}
