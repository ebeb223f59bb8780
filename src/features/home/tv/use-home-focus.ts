import { startTransition, useLayoutEffect, useMemo, useState } from "react";
import { Dimensions } from "react-native";
import { useTabInitialFocus } from "../../../nav/tab-initial-focus";
import { focusSideNav, sideNavOpen } from "../../../nav/tv-side-nav";
import { useAwaitedFocus } from "../../../nav/use-awaited-focus";
import type { FocusTargetProps } from "../../../tv/focus-order";
import { claimFocus, preferredFocus, requestFocus } from "../../../tv/focus-request";
import type { FocusView } from "../../../tv/focus-target";
import { rowsNeedEntry } from "../../../tv/focus-zone";
import { createInitialFocus } from "../../../tv/initial-focus";
import { isRtl, layoutDirection } from "../../../tv/reading-direction";
import { remoteKeyCount } from "../../../tv/remote";
import { TV_SCREENS } from "../../../tv/screens";
import { useRemoteAction } from "../../../tv/use-remote-action";
import { tokens } from "../../../ui/theme/tokens";
import { homeBackHandler } from "./home-back";
import { focusIndex, focusKey, type HomeFocusTarget, sameFocus } from "./home-focus-target";
import type { TvHomeLayout } from "./home-layout";
import { createRailController, type ViewCallback } from "./rail-controller";

/** Marks the element with initial focus; "preferred" by the platform too until the viewer takes over. */
export type Precedence = "first" | "preferred" | undefined;

export interface FocusProps {
  target: FocusTargetProps;
  ref: ViewCallback;
  onFocus(): void;
}

function createHomeFocus(setFirstView: ViewCallback, release: () => void) {
  const controller = createRailController({
    gap: tokens.space[6],
    padding: tokens.space[24],
    inset: tokens.space[16],
    rtl: () => isRtl(layoutDirection()),
    window: () => Dimensions.get("window"),
    entryZones: rowsNeedEntry(),
  });
  const guard = createInitialFocus(remoteKeyCount);
  let isReleased = false;
  /** Takes focus from an element that has gone away, and hasn't got it yet. */
  let heir: FocusView | undefined;

  /** Follows changes once the home is no longer covered: until then, none of its controls would get focus. */
  function follow(layout: TvHomeLayout, isShown: boolean) {
    if (!isShown) {
      heir = undefined;
      return;
    }
    const next = controller.sync(layout);
    if (!next || sideNavOpen()) return;
    heir = next;
    claimFocus(next, () => heir !== next);
  }

  function focused(target: HomeFocusTarget) {
    if (controller.targetOf(target).current === heir) heir = undefined;
    const layout = controller.layout();
    if (sameFocus(target, layout.initial)) guard.focused(focusKey(target));
    if (guard.held && !isReleased) {
      isReleased = true;
      release();
    }
    controller.focused(layout, target);
  }

  return {
    controller,
    guard,
    follow,
    focused,
    /** Where focus enters: the viewer's last place, also when something else has taken it meanwhile. */
    entryFrom: (first: FocusView) => ({
      get current() {
        const last = controller.focus();
        return (last && controller.targetOf(last).current) ?? first;
      },
    }),
    propsOf(target: HomeFocusTarget, precedence: Precedence): FocusProps {
      return {
        target: {
          testID: TV_SCREENS.TvHome.testID(target.target, focusIndex(target)),
          ...preferredFocus(precedence === "preferred"),
        },
        ref: controller.nodeRef(target, precedence ? target : null, setFirstView),
        onFocus: () => focused(target),
      };
    },
  };
}

/** How the elements of the home take focus. It stays the same while the home is mounted. */
export type HomeFocus = ReturnType<typeof createHomeFocus>;

/** Puts focus on the layout's first element, follows it from there, and leads it back on Back. */
export function useHomeFocus(layout: TvHomeLayout, isShown: boolean) {
  const [firstView, setFirstView] = useState<FocusView | null>(null);
  const [released, setReleased] = useState(false);
  const [home] = useState(() =>
    createHomeFocus(setFirstView, () => startTransition(() => setReleased(true))),
  );
  const { controller, guard } = home;

  useLayoutEffect(() => home.follow(layout, isShown), [home, layout, isShown]);

  const firstKey = layout.initial && focusKey(layout.initial);
  const entry = useMemo(() => firstView && home.entryFrom(firstView), [home, firstView]);
  useTabInitialFocus(TV_SCREENS.TvHome, "railItem", entry);

  const onBack = useMemo(
    () =>
      homeBackHandler({
        layout: controller.layout,
        current: controller.focus,
        focusTo: (target) => requestFocus(controller.targetOf(target)),
        focusNav: focusSideNav,
        navOpen: sideNavOpen,
      }),
    [controller],
  );
  useRemoteAction(onBack);
  useAwaitedFocus({ guard: () => guard, key: firstKey, view: firstView });

  // A key that leads out of the home is followed by no focus event in it.
  const precedence: Precedence = released || guard.held ? "first" : "preferred";
  return { home, precedence };
}
