/*
 * Gives out one function that opens a target, either as another title page or through the play
 * gate.
 */
import { StackActions } from "@react-navigation/native";
import { useCallback } from "react";
import type { NavTarget } from "vyx-common/models/navigation";
import { usePlay } from "../../app/session/play-gate";
import { useGateNavigation } from "../../app/session/sign-in-gates";

/** Opens what a title page leads to. The function stays the same. */
export function useOpenTarget(): (target: NavTarget) => void {
  const play = usePlay();
  const { dispatch } = useGateNavigation();
  return useCallback(
    (target) => {
      // Pushed, not navigated to, so a title opened from a title gets its own entry and back
      // returns to the first.
      if (target.name === "Title") dispatch(StackActions.push(target.name, target.params));
      else play(target);
    },
    [play, dispatch],
  );
}
