import { useRef } from "react";
import type { PendingAccount } from "vyx-common/models/session";
import { useAuthFlow } from "vyx-common/react";
import { useSessionState } from "../../app/session/session-provider";

/**
 * Ends a step whose request opened the session: the navigation moves on once the account is known. Should that take a
 * second press, it must only ask for the account again, for the challenge is used up.
 */
export function useOpenSession() {
  const { refresh } = useSessionState();
  const { setPending } = useAuthFlow();
  const openedBy = useRef<string>(undefined);
  const isOpenedBy = (challengeId: string) => openedBy.current === challengeId;
  return {
    isOpenedBy,
    /** `pending` is the account if it was just made. One that waited until now is somebody else's. */
    async open(challengeId: string, pending: PendingAccount | null = null): Promise<void> {
      if (!isOpenedBy(challengeId)) setPending(pending);
      openedBy.current = challengeId;
      await refresh();
    },
  };
}
