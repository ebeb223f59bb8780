import type { PendingAccount } from "vyx-common/models/session";
import { isTerminalStepError } from "vyx-common/models/sign-in";
import { useRequest } from "../../ui/form/use-request";
import { useStepNavigation } from "./step-navigation";
import { useOpenSession } from "./use-open-session";

/** A step after the code was verified: its request opens the session, unless the challenge has ended. */
export function useChallengeStep(challengeId: string) {
  const navigation = useStepNavigation();
  const session = useOpenSession();
  const { busy, error, setError, run } = useRequest<"submit">();

  /** `request` returns the account that it made, if any. */
  const submit = (request: () => Promise<PendingAccount | null>, onRefused?: () => void) =>
    run("submit", async () => {
      try {
        await session.open(challengeId, session.isOpenedBy(challengeId) ? null : await request());
      } catch (failure) {
        if (isTerminalStepError(failure)) {
          // A viewer who has left the step meanwhile stays where they are.
          if (navigation.isFocused()) navigation.replace("AuthError", { code: failure.code });
          return;
        }
        onRefused?.();
        throw failure;
      }
    });

  return { busy: busy !== null, error, setError, submit };
}
