import { useGateNavigation } from "../app/session/sign-in-gates";
import { useOpenTab } from "./use-open-tab";

/** Goes back, or home from a screen that a link has opened. */
export function useGoBack(): () => void {
  const navigation = useGateNavigation();
  const openTab = useOpenTab();
  return () => {
    if (navigation.canGoBack()) navigation.goBack();
    else openTab("Home");
  };
}
