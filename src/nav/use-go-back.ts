import { useGateNavigation } from "../app/session/sign-in-gates";

/** Goes back, or home from a screen that a link has opened. */
export function useGoBack(): () => void {
  const navigation = useGateNavigation();
  return () => {
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.navigate("Tabs", { screen: "Home" });
  };
}
