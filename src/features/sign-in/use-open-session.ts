import { useRef } from "react";
import type { PendingAccount } from "vyx-common/models/session";
import { useAuthFlow } from "vyx-common/react";
import { useSessionState } from "../../app/session/session-provider";

/**
 * Ends a step whose request opened the session: the navigation moves on once the account is known. If that fails, a
 * second press only fetches the account again, since the challenge can't be used twice.
 */
export function useOpenSession() {
  const { refresh } = useSessionState();
  const { setPending } = useAuthFlow();
  const openedBy = useRef<string>(undefined);
  const isOpenedBy = (challengeId: string) => openedBy.current === challengeId;
  return {
    isOpenedBy,
    /** `pending` is a newly made account. It replaces one left over from an earlier sign-in. */
    async open(challengeId: string, pending: PendingAccount | null = null): Promise<void> {
      if (!isOpenedBy(challengeId)) setPending(pending);
      openedBy.current = challengeId;
      await refresh();
    },
  };
}
