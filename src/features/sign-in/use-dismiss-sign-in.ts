import { useGuestMode } from "../../app/config/guest-mode";
import { dismissSignIn, signInDismissable } from "../../app/session/leave-sign-in";
import { useSession } from "../../app/session/session-provider";
import { useStepNavigation } from "./step-navigation";

/** Closes sign-in; undefined where a viewer can't go on without it. */
export function useDismissSignIn(): (() => void) | undefined {
  const navigation = useStepNavigation();
  const me = useSession();
  const guestMode = useGuestMode();
  if (!signInDismissable(me, guestMode)) return undefined;
  const toHome = () => navigation.popTo("Tabs", { screen: "Home" });
  return () => dismissSignIn(toHome, navigation.canGoBack() ? () => navigation.goBack() : undefined);
}
