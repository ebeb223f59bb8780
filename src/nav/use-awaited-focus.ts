import { useIsFocused } from "@react-navigation/native";
import { useEffect, useEffectEvent } from "react";
import { requestFocusUntil } from "../tv/focus-request";
import type { FocusView } from "../tv/focus-target";
import { type InitialFocus, walksSideNav } from "../tv/initial-focus";
import { isRtl, layoutDirection } from "../tv/reading-direction";
import { useRemoteAction } from "../tv/use-remote-action";
import { sideNavOpen } from "./tv-side-nav";

interface AwaitedFocus {
  guard: () => InitialFocus;
  /** Names the control, once there is one. */
  key: string | null | undefined;
  view: FocusView | null;
}

/**
 * For a TV tab's screen: gives its first control focus once it is there, unless the viewer has gone elsewhere. Call it
 * after the screen's own `useRemoteAction`, which would keep Back from it.
 */
export function useAwaitedFocus({ guard, key, view }: AwaitedFocus): void {
  const isShown = useIsFocused();
  const request = useEffectEvent((control: FocusView, name: string) => {
    const current = guard();
    return current.shouldAsk(name) ? requestFocusUntil(control, () => current.done(name)) : undefined;
  });
  useEffect(() => (isShown && view && key ? request(view, key) : undefined), [isShown, view, key]);

  // While there is nothing to focus yet, the viewer may be on the way to another tab.
  useRemoteAction((action) => {
    const sideNav = { isOpen: sideNavOpen(), isRtl: isRtl(layoutDirection()) };
    if (key) return false;
    if (walksSideNav(action, sideNav)) guard().viewerActed();
    // The other keys lead out of it.
    else if (sideNav.isOpen) guard().viewerReturned();
    return false;
  });
}
