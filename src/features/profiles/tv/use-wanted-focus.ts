import { useEffect, useRef } from "react";
import type { FocusNodes } from "../../../tv/focus-nodes";
import { requestFocus, requestFocusUntil } from "../../../tv/focus-request";
import { nodeTarget } from "../../../tv/node-target";

/** Gives focus to the control of this name, whenever it is another one. Returns what to call once focus has come. */
export function useWantedFocus(nodes: FocusNodes, wanted: string | null): () => void {
  const hasFocus = useRef(false);
  useEffect(() => {
    if (wanted === null) return;
    hasFocus.current = false;
    const control = nodeTarget(nodes, wanted);
    // At once, for a key ends the attempts that follow.
    requestFocus(control);
    return requestFocusUntil(control, () => hasFocus.current);
  }, [nodes, wanted]);
  return () => {
    hasFocus.current = true;
  };
}
