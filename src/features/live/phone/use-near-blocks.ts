import { useCallback, useRef, useState } from "react";
import { covers, type GridView, nearBlocks } from "./near-blocks";

/** Drawn around what shows, as shares of it; drawn anew once less than the second is left. */
const DRAWN = 1;
const LEAST = 0.3;

/** Follows the viewer over the grid. Most scrolling changes nothing that is drawn. */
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
