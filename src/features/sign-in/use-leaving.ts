import type { EventArg } from "@react-navigation/native";
import { useEffect, useEffectEvent } from "react";
import { leftSignIn } from "../../app/session/leave-sign-in";
import { useSession } from "../../app/session/session-provider";
import { useStepNavigation } from "./step-navigation";

type Removal = EventArg<"beforeRemove", true, { action: { type: string; payload?: object } }>;

/** A code that timed out leads to a new sign-in, which is still for the same play. */
function startsAgain({ data: { action } }: Removal): boolean {
  const { routes = [] } = (action.payload ?? {}) as { routes?: readonly { name: string }[] };
  return action.type === "RESET" && routes.some(({ name }) => name === "SignIn");
}

/** What a viewer wanted is given up with the sign-in, whichever way they leave it, unless that ended in an account. */
export function useLeaving(): void {
  const navigation = useStepNavigation();
  const me = useSession();
  const left = useEffectEvent(() => leftSignIn(me?.signedIn === true));
  useEffect(
    () =>
      navigation.addListener("beforeRemove", (removal) => {
        if (!startsAgain(removal)) left();
      }),
    [navigation],
  );
}
