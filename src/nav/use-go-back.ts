import { STAGE_ROUTE } from "vyx-common/models/navigation";
import { useGateNavigation } from "../app/session/sign-in-gates";
import { useAuthStage } from "../app/session/use-auth-stage";

/** Goes back, or from a screen that a link has opened to where the viewer's session says. */
export function useGoBack(): () => void {
  const navigation = useGateNavigation();
  const root = STAGE_ROUTE[useAuthStage()] ?? "Tabs";
  return () => {
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.reset({ index: 0, routes: [{ name: root }] });
  };
}
