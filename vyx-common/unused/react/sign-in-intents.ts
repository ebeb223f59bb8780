import { useCallback, useEffect, useEffectEvent, useRef } from "react";
import {
  accountReady,
  authRequiredAction,
  completePendingIntent,
  requireAuth,
  type SignInAction,
  safeReturnTo,
} from "../../models/session";
import { usePorts } from "../../react/ports-provider";
import { useOptionalSession, useSession } from "../../react/session-provider";
import { useOptionalSignInHost, useSignInHost } from "./sign-in-host-provider";

export const usePendingIntentStore = () => usePorts().pendingIntent;

/** Returns a function that finds the path to return to once the viewer has signed in. */
export function usePendingReturnTo() {
  const intents = usePendingIntentStore();
  return useCallback(async () => safeReturnTo((await intents.peek())?.returnTo ?? ""), [intents]);
}

/** Returns a function that runs the action, or opens sign-in first and then returns false. */
export function useRequireSignIn(
  feature: string,
  run: (targetId?: string) => void,
  { action }: { action?: SignInAction } = {},
) {
  const intents = usePendingIntentStore();
  const host = useSignInHost();
  const me = useOptionalSession()?.me;

  return async (targetId?: string): Promise<boolean> => {
    const returnTo = host.currentPath();
    const openSignIn = () => host.openSignIn({ returnTo });
    const mayGoOn = await requireAuth(intents, feature, me, openSignIn, { action, targetId, returnTo });
    if (mayGoOn) run(targetId);
    return mayGoOn;
  };
}

/** Runs what the viewer wanted before signing in, once the account is ready. */
export function usePendingIntent(
  feature: string,
  run: (targetId?: string) => void,
  targetId?: string,
  { onArrival = false }: { onArrival?: boolean } = {},
): void {
  const intents = usePendingIntentStore();
  const { me, activeProfile, profiles } = useSession();
  const ready = accountReady(me, activeProfile, profiles);
  const gate = useRef({ ready: ready && !onArrival });
  const mounted = useRef(false);
  const latest = useEffectEvent(() => ({ feature, targetId, run }));

  useEffect(() => {
    mounted.current = true;
    const wanted = latest();
    const stored = intents.peek();
    const completed = completePendingIntent(intents, gate.current, ready, feature, targetId);
    Promise.all([stored, completed]).then(
      ([intent, isTheirs]) => {
        if (!mounted.current || !isTheirs) return;
        // Once taken, the intent is gone: it runs for what it was meant for, also when the screen has turned to another.
        const shown = latest();
        const isSame = shown.feature === feature && shown.targetId === targetId;
        const { run: runTaken } = isSame ? shown : wanted;
        runTaken(targetId ?? intent?.targetId);
      },
      () => {},
    );
    return () => {
      mounted.current = false;
    };
  }, [intents, ready, feature, targetId]);
}

/** Returns a function for a service that wants an account. It keeps the intent given, or drops the stored one. */
export function useOnAuthRequired() {
  const intents = usePendingIntentStore();
  const session = useSession();
  const host = useOptionalSignInHost();

  return async (intent?: { feature: string; targetId?: string }): Promise<void> => {
    if (authRequiredAction(session.me) === "signOut") {
      await session.signOut();
      return;
    }
    if (!host) return;
    const returnTo = host.currentPath();
    const kept = intent ? intents.save(intent.feature, intent.targetId, returnTo) : intents.clear();
    await kept.catch(() => {});
    host.openSignIn({ returnTo, replace: true });
  };
}
