import { useEffect, useRef } from "react";
import type { FocusNodes } from "../../../tv/focus-nodes";
import { claimFocus } from "../../../tv/focus-request";
import { nodeTarget } from "../../../tv/node-target";

/**
 * Gives focus to the tile that had it last, whenever the tiles can take it again. Returns what a tile calls that has
 * taken focus.
 */
export function useTileFocus(nodes: FocusNodes, first: string | undefined, takesFocus: boolean) {
  const last = useRef(first);
  const hasFocus = useRef(false);
  useEffect(() => {
    if (!takesFocus || last.current === undefined) return;
    hasFocus.current = false;
    return claimFocus(nodeTarget(nodes, last.current), () => hasFocus.current);
  }, [nodes, takesFocus]);
  return (profileId: string) => {
    last.current = profileId;
    hasFocus.current = true;
  };
}
