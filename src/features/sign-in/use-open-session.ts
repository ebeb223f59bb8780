import { useEffect, useRef } from "react";
import type { PendingAccount } from "vyx-common/models/session";
import { useAuthFlow } from "vyx-common/react";
import { useSessionState } from "../../app/session/session-provider";
import { useIsMounted } from "./use-is-mounted";

/**
 * Ends a step whose request opened the session: the navigation moves on once the account is known. If that fails, a
 * second press only fetches the account again, since the challenge can't be used twice. A viewer who leaves the step
 * before that isn't signed in.
 */
export function useOpenSession() {
  const { refresh, abandonSignIn } = useSessionState();
  const { setPending } = useAuthFlow();
  const isMounted = useIsMounted();
  const openedBy = useRef<string>(undefined);
  const isOpenedBy = (challengeId: string) => openedBy.current === challengeId;
  useEffect(
    () => () => {
      if (openedBy.current) abandonSignIn();
    },
    [abandonSignIn],
  );
  return {
    isOpenedBy,
    /** `pending` is a newly made account. It replaces one left over from an earlier sign-in. */
    async open(challengeId: string, pending: PendingAccount | null = null): Promise<void> {
      if (!isMounted()) return abandonSignIn();
      if (!isOpenedBy(challengeId)) setPending(pending);
      openedBy.current = challengeId;
      const isSignedIn = await refresh();
      if (!isSignedIn && isMounted()) throw new Error("The account couldn't be read");
    },
  };
}
