import type { PendingIntentStore } from "../../models/navigation";
import type { Me } from "../../models/service";
import { requiresSignIn, type SignInAction } from "../../models/session/sign-in-rules";

export interface RequireAuthOptions {
  /** Checked instead of the feature. */
  action?: SignInAction;
  targetId?: string;
  returnTo?: string;
}

/** True when the viewer may go on; otherwise what they wanted is kept and sign-in opens. */
export async function requireAuth(
  intents: Pick<PendingIntentStore, "save">,
  feature: string,
  me: Me | null | undefined,
  openSignIn: () => void,
  { action = feature, targetId, returnTo }: RequireAuthOptions = {},
): Promise<boolean> {
  if (!requiresSignIn(action, me)) return true;
  await intents.save(feature, targetId, returnTo);
  openSignIn();
  return false;
}

/** Returns, once each time the account turns ready, whether the kept intent is this one. */
export async function completePendingIntent(
  intents: Pick<PendingIntentStore, "consume">,
  gate: { ready: boolean },
  ready: boolean,
  feature: string,
  targetId?: string,
): Promise<boolean> {
  const turnedReady = ready && !gate.ready;
  gate.ready = ready;
  return turnedReady && (await intents.consume(feature, targetId));
}
