import { startTransition, useCallback, useEffect, useRef } from "react";
import { afterFrame } from "../../../platform/view/after-frame";

/** Draws what can wait until the viewer has seen the answer to a key. Of several draws only the last is made. */
export function useAfterFrame(): (draw: () => void) => void {
  const cancel = useRef(() => {});
  useEffect(() => () => cancel.current(), []);
  return useCallback((draw) => {
    cancel.current();
    cancel.current = afterFrame(() => startTransition(draw));
  }, []);
}
