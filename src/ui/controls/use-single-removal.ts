import { useCallback, useRef } from "react";
import { useLatest } from "vyx-common/react";
import { isTV } from "../../platform/device";

const DOUBLE_TAP_MS = 300;

/** A list closes up over what is removed: without this, the second tap of a double tap would remove the next item. */
export function useSingleRemoval(remove: (id: string) => void): (id: string) => void {
  const latest = useLatest(remove);
  const last = useRef({ id: "", at: Number.NEGATIVE_INFINITY });
  return useCallback((id) => {
    const at = performance.now();
    // A remote has no double tap: who presses twice means both.
    if (!isTV() && id !== last.current.id && at - last.current.at < DOUBLE_TAP_MS) return;
    last.current = { id, at };
    latest.current(id);
  }, []);
}
