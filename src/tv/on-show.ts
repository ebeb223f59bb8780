import { NavigationContext } from "@react-navigation/native";
import { type ContextType, useCallback, useContext, useState } from "react";
import type { FocusView } from "./focus-target";

type Screen = ContextType<typeof NavigationContext>;

const screens = new WeakMap<FocusView, Screen>();

const isScreenOnShow = (screen: Screen) => screen?.isFocused() !== false;

/** Whether a view may request focus. On a device, one would get it also on a hidden tab and under another screen. */
export const isOnShow = (view: FocusView): boolean => isScreenOnShow(screens.get(view));

/** Notes on which screen a view stands. */
export function useNoteScreen(): (view: FocusView | null) => void {
  const screen = useContext(NavigationContext);
  return useCallback((view) => void (view && screens.set(view, screen)), [screen]);
}

/** Whether a condition holds that began to hold on show. Others come too late: the viewer returns to something else. */
export function useBeganOnShow(holds: boolean): boolean {
  const screen = useContext(NavigationContext);
  const [last, setLast] = useState({ holds: false, counts: false });
  if (last.holds !== holds) setLast({ holds, counts: holds && isScreenOnShow(screen) });
  return last.counts;
}
