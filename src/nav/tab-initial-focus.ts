import { createContext, useContext, useEffect } from "react";
import type { FocusOrder } from "../tv/focus-order";
import type { FocusTarget } from "../tv/focus-target";

/** Notes where focus enters the tab, or that the tab has no such place any more. */
export type RegisterInitialFocus = (control: FocusTarget) => void;

export const TabInitialFocusContext = createContext<RegisterInitialFocus | null>(null);

/** For a TV tab's screen: names the control that takes focus when the viewer comes from the side navigation. */
export function useTabInitialFocus<Target extends string>(
  order: Pick<FocusOrder<Target>, "screen" | "initial">,
  target: Target,
  control: FocusTarget,
): void {
  if (target !== order.initial) {
    throw new Error(
      `Tab initial focus: ${order.screen} declares "${order.initial}" as its initial focus, not "${target}"`,
    );
  }
  const register = useContext(TabInitialFocusContext);
  useEffect(() => {
    register?.(control);
    return () => register?.(null);
  }, [register, control]);
}
