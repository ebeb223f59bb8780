import type { PendingIntentStore } from "../navigation";
import type { TogglesPort } from "../ports";
import type { Me } from "../service";

/** Whether a viewer may go on without signing in. */
export const signInDismissable = (
  me: Me | null | undefined,
  toggles: Pick<TogglesPort, "guestModeEnabled">,
): boolean => toggles.guestModeEnabled() && me?.signedIn !== true;

/** Closes sign-in once what it was opened for is forgotten. */
export async function dismissSignIn(
  intents: Pick<PendingIntentStore, "clear">,
  close: () => void,
): Promise<void> {
  await intents.clear();
  close();
}
