import { useGateNavigation } from "../../../app/session/sign-in-gates";

/** Goes back, or to the profiles where a link opened the screen. */
export function useLeave(): () => void {
  const navigation = useGateNavigation();
  return () => {
    // A saved profile closes its own screen, and not the one that the viewer has gone to meanwhile.
    if (!navigation.isFocused()) return;
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.reset({ index: 0, routes: [{ name: "Profiles" }] });
  };
}
