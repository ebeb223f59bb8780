import { StackActions } from "@react-navigation/native";
import { useCallback } from "react";
import type { NavTarget } from "vyx-common/models/navigation";
import { usePlay } from "../../app/session/play-gate";
import { useGateNavigation } from "../../app/session/sign-in-gates";
import type { TitleStore } from "./title-store";

/** A place that the viewer has gone past since would take them back: without one the player finds the newest. */
export function withoutOldPlace(target: NavTarget): NavTarget {
  const { startSec, ...params } = target.params ?? {};
  return startSec ? { ...target, params } : target;
}

/** Opens what a title page leads to. The function stays the same. */
export function useOpenTarget(title: Pick<TitleStore, "state">): (target: NavTarget) => void {
  const play = usePlay();
  const { dispatch } = useGateNavigation();
  return useCallback(
    (target) => {
      if (target.name === "Title") dispatch(StackActions.push(target.name, target.params));
      else play(title.state().outdated ? withoutOldPlace(target) : target);
    },
    [play, dispatch, title],
  );
}
