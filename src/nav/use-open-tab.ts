import { StackActions } from "@react-navigation/native";
import type { TabName } from "vyx-common/models/navigation";
import { useGateNavigation } from "../app/session/sign-in-gates";

/** Goes back to the tabs, to this one: `navigate` would open them a second time, over the screen that is left. */
export function useOpenTab(): (tab: TabName) => void {
  const navigation = useGateNavigation();
  return (screen) => navigation.dispatch(StackActions.popTo("Tabs", { screen }));
}
