import type { NavigationContainerRefWithCurrent } from "@react-navigation/native";
import { useEffectEvent, useLayoutEffect } from "react";
import { BackHandler } from "react-native";
import { STAGE_ROUTE } from "vyx-common/models/navigation";
import { clearGuestPlace } from "../app/session/guest-place";
import { useNavigatorStage } from "./use-navigator-stage";

type Container = NavigationContainerRefWithCurrent<ReactNavigation.RootParamList>;

/**
 * Whoever leaves the application from a screen that a link has opened returns to where their session says. What they
 * wanted to do after a step that they left undone doesn't wait for the next viewer.
 */
export function useRootAfterExit(container: Container): void {
  const root = STAGE_ROUTE[useNavigatorStage(container)];
  const leave = useEffectEvent(() => {
    clearGuestPlace();
    if (root === null || !container.isReady()) return;
    if (container.getRootState()?.routes[0]?.name !== root) container.resetRoot({ routes: [{ name: root }] });
  });

  // Whoever listens first is asked last, once nobody has taken the press: before the effects of any screen.
  useLayoutEffect(() => {
    const back = BackHandler.addEventListener("hardwareBackPress", () => void leave());
    return () => back.remove();
  }, []);
}
