import { useCallback, useRef, useState } from "react";
import { covers, type GridView, nearBlocks } from "./near-blocks";

/** Mounted margin, as a share of the visible part; moved along once less than `LEAST` is left of it. */
const DRAWN = 1;
const LEAST = 0.3;

/** Follows the viewer over the grid. Most scrolling re-renders nothing. */
export function useNearBlocks(first: GridView) {
  const view = useRef(first);
  const [drawn, setDrawn] = useState(() => nearBlocks(first, DRAWN));
  const follow = useCallback((change: Partial<GridView>) => {
    const now = { ...view.current, ...change };
    view.current = now;
    setDrawn((before) => (covers(before, nearBlocks(now, LEAST)) ? before : nearBlocks(now, DRAWN)));
  }, []);
  return { drawn, follow };
}
