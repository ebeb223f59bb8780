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
    const tile = last.current;
    if (!takesFocus || tile === undefined) return;
    hasFocus.current = false;
    // Until then, the platform may have given focus to another one.
    return claimFocus(nodeTarget(nodes, tile), () => hasFocus.current && last.current === tile);
  }, [nodes, takesFocus]);
  return (profileId: string) => {
    last.current = profileId;
    hasFocus.current = true;
  };
}
