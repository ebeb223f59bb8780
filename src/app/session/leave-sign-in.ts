import type { Me } from "vyx-common/models/service";
import * as session from "vyx-common/models/session";
import { guestModeEnabled } from "../config/guest-mode";
import { clearGuestPlace } from "./guest-place";
import { clearPendingIntent, peekPendingIntent } from "./pending-intents";

export const signInDismissable = (me: Me | null, guestMode = guestModeEnabled()): boolean =>
  session.signInDismissable(me, { guestModeEnabled: () => guestMode });

/** Gives up what sign-in was opened for: a play leads back to where it was asked for, all else to Home. */
export function dismissSignIn(toHome: () => void, goBack?: () => void): void {
  const wasPlay = peekPendingIntent()?.feature === "play";
  clearPendingIntent();
  if (wasPlay && goBack) goBack();
  else toHome();
}

/** A viewer who leaves sign-in without an account has given up what they wanted one for. */
export function leftSignIn(isReady: boolean): void {
  if (!isReady) clearGuestPlace();
}
