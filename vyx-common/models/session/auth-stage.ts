import type { AuthStage } from "../navigation";
import type { TogglesPort } from "../ports";
import type { Me, Profile } from "../service";
import { activeProfileOf } from "./me-state";

/** An account just made that has no first profile yet. */
export interface PendingAccount {
  /** A passkey is offered first. */
  passkey?: boolean;
  firstName?: string;
  profile?: Profile | null;
}

export interface StageInput {
  known: boolean;
  me: Me | null;
  pending?: PendingAccount | null;
  guestMode: boolean;
}

export function authStage({ known, me, pending, guestMode }: StageInput): AuthStage {
  if (!known) return "unknown";
  if (me?.signedIn !== true) return guestMode ? "guest" : "signed-out";
  if (pending) return pending.passkey === true ? "passkey" : "first-profile";
  if (me.profiles.length === 0) return "first-profile";
  return activeProfileOf(me) ? "home" : "whos-watching";
}

export const stageFor = (
  session: Omit<StageInput, "guestMode">,
  toggles: Pick<TogglesPort, "guestModeEnabled">,
) => authStage({ ...session, guestMode: toggles.guestModeEnabled() });
