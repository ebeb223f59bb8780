import { NavigationContainerRefContext } from "@react-navigation/native";
import { useContext } from "react";
import { dismissSignIn, signInDismissable } from "../../app/session/leave-sign-in";
import { useSession } from "../../app/session/session-provider";
import { useNavigatorStage } from "../../nav/use-navigator-stage";
import { useStepNavigation } from "./step-navigation";

/** Closes sign-in; undefined where a viewer can't go on without it. */
export function useDismissSignIn(): (() => void) | undefined {
  const navigation = useStepNavigation();
  const me = useSession();
  const isGuest = useNavigatorStage(useContext(NavigationContainerRefContext)) === "guest";
  if (!signInDismissable(me, isGuest)) return undefined;
  const toHome = () => navigation.popTo("Tabs", { screen: "Home" });
  return () => dismissSignIn(toHome, navigation.canGoBack() ? () => navigation.goBack() : undefined);
}
