import { type AuthFlowIdentity, useAuthFlow } from "vyx-common/react";
import { IdentityChip } from "../../../ui/form/identity-chip";
import { useStepNavigation } from "../step-navigation";

/** Whose sign-in this is, as far as it is known: a link may bring the challenge of another than was begun here. */
export function useIdentity(challengeId: string): AuthFlowIdentity | null {
  const { identity, challenge } = useAuthFlow();
  return challenge && challenge.challengeId !== challengeId ? null : identity;
}

/** Names them, and leads to another sign-in. */
export function WhoSignsIn({ challengeId, initial }: { challengeId: string; initial?: string }) {
  const navigation = useStepNavigation();
  const identity = useIdentity(challengeId);
  if (!identity) return null;
  const { shown, mode } = identity;
  return (
    <IdentityChip shown={shown} initial={initial} onChange={() => navigation.popTo("SignIn", { mode })} />
  );
}
