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
  /** Until it has focus: the platform may give that to another tile first. */
  const awaited = useRef<string>(undefined);
  useEffect(() => {
    if (!takesFocus || last.current === undefined) return;
    awaited.current = last.current;
    return claimFocus(nodeTarget(nodes, last.current), () => awaited.current === undefined);
  }, [nodes, takesFocus]);
  return (profileId: string) => {
    last.current = profileId;
    if (profileId === awaited.current) awaited.current = undefined;
  };
}
