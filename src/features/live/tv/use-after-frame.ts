import { startTransition, useCallback, useEffect, useRef } from "react";
import { afterFrame } from "../../../platform/view/after-frame";

/** Defers a state update until the next frame is on screen; a later one replaces it. */
export function useAfterFrame(): (draw: () => void) => void {
  const cancel = useRef(() => {});
  useEffect(() => () => cancel.current(), []);
  return useCallback((draw) => {
    cancel.current();
    cancel.current = afterFrame(() => startTransition(draw));
  }, []);
}
