import { getPathFromState } from "@react-navigation/native";
import { linkingScreens, type NavTarget, paramsForLink } from "vyx-common/models/navigation";

/** The one thing that a viewer without an account asked for. It lives as long as the process. */
export type PendingIntent = { feature: string; targetId?: string } | { feature: "play"; target: NavTarget };

let held: PendingIntent | null = null;
let signInEndsOnHome = false;

function hold(intent: PendingIntent | null) {
  held = intent;
  signInEndsOnHome = false;
}

export const savePendingIntent = (feature: string, targetId?: string): void => hold({ feature, targetId });

export const savePendingPlay = (target: NavTarget): void => hold({ feature: "play", target });

export const clearPendingIntent = (): void => hold(null);

export const peekPendingIntent = (): PendingIntent | null => held;

/** The address that asks for the held play again. */
export function pendingPlayPath(): string | undefined {
  if (!held || !("target" in held)) return undefined;
  const { name, params } = held.target;
  const route = { name, params: paramsForLink(name, params) };
  return getPathFromState<ReactNavigation.RootParamList>({ routes: [route] }, { screens: linkingScreens() });
}

/** Takes the intent when it is for that feature, and for that target when one is given. */
export function consumePendingIntent(feature: string, targetId?: string): boolean {
  if (held?.feature !== feature) return false;
  if (targetId !== undefined && !("targetId" in held && held.targetId === targetId)) return false;
  held = null;
  return true;
}

export function consumePendingPlay(): NavTarget | null {
  if (!held || !("target" in held)) return null;
  const { target } = held;
  held = null;
  return target;
}

/** Sign-in was opened for its own sake: nothing follows it but Home. */
export function saveSignInEndsOnHome(): void {
  held = null;
  signInEndsOnHome = true;
}

export function consumeSignInEndsOnHome(): boolean {
  const endsOnHome = signInEndsOnHome;
  signInEndsOnHome = false;
  return endsOnHome;
}

/** The same holder with the operations of the library's stored intents. */
export const pendingIntentPort = {
  save: async (feature: string, targetId?: string) => savePendingIntent(feature, targetId),
  consume: async (feature: string, targetId?: string) => consumePendingIntent(feature, targetId),
  clear: async () => clearPendingIntent(),
  async peek(): Promise<{ feature: string; targetId?: string } | null> {
    if (!held) return null;
    const targetId = "targetId" in held ? held.targetId : undefined;
    return { feature: held.feature, ...(targetId !== undefined && { targetId }) };
  },
};
