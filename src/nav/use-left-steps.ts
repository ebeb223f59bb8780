import { CommonActions, NavigationContainerRefContext } from "@react-navigation/native";
import { useContext, useEffect, useEffectEvent } from "react";
import { VIEWER_STEPS } from "vyx-common/models/navigation";
import { leftSignIn } from "../app/session/leave-sign-in";
import { firePendingPlay } from "../app/session/play-gate";
import { useAccountReady } from "../app/session/sign-in-gates";

/**
 * Detects, from the stack alone, that every step of signing in and choosing a profile is gone. Then the play that waited
 * for an account opens, whatever screen the viewer has come back to.
 */
export function useLeftSteps(): void {
  const container = useContext(NavigationContainerRefContext);
  const isReady = useAccountReady();
  const check = useEffectEvent(() => {
    const routes = container?.getRootState()?.routes;
    if (!routes || routes.some(({ name }) => VIEWER_STEPS.has(name))) return;
    leftSignIn(isReady);
    firePendingPlay(isReady, (name, params) => container?.dispatch(CommonActions.navigate(name, params)));
  });
  useEffect(() => container?.addListener("state", () => check()), [container]);
}
