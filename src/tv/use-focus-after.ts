import { useCallback, useLayoutEffect, useRef } from "react";
import { useLatest } from "vyx-common/react";
import { requestFocus } from "./focus-request";
import type { FocusTarget } from "./focus-target";

/**
 * Names the control that takes focus when a focused one goes away: by itself focus would go to whatever lies nearest.
 * Returns what the one that goes away calls when it takes or loses focus.
 */
export function useFocusAfter(next: FocusTarget): (focused: boolean) => void {
  const latest = useLatest(next);
  const hasFocus = useRef(false);
  // A control that goes away reports no blur.
  useLayoutEffect(
    () => () => {
      if (hasFocus.current) requestFocus(latest.current);
    },
    [],
  );
  return useCallback((focused: boolean) => {
    hasFocus.current = focused;
  }, []);
}
