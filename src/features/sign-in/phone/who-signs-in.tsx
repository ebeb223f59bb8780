import { useAuthFlow } from "vyx-common/react";
import { IdentityChip } from "../../../ui/form/identity-chip";
import { useStepNavigation } from "../step-navigation";

/** Whose sign-in this is, as far as it is known, and the way to another. */
export function WhoSignsIn({ initial }: { initial?: string }) {
  const navigation = useStepNavigation();
  const { identity } = useAuthFlow();
  if (!identity) return null;
  const { shown, mode } = identity;
  return (
    <IdentityChip shown={shown} initial={initial} onChange={() => navigation.popTo("SignIn", { mode })} />
  );
}
