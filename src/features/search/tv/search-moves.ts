import type { RemoteAction } from "vyx-common/tv";
import { moveAlong } from "../../../tv/reading-direction";
import { focusAt, type SearchFocus } from "./search-focus";
import { cellOf, SEARCH_COLUMNS } from "./search-grid";

// Not in use outside tests: the screen leaves these moves to the platform's focus search.

export const FIRST_KEY = 0;

interface Grid {
  count: number;
  columns: number;
  rtl: boolean;
}

/** The index that a key leads to in a grid; null above the first row. */
function moveInGrid(index: number, action: RemoteAction, { count, columns, rtl }: Grid): number | null {
  const { row, col } = cellOf(index, columns);
  const lastRow = cellOf(count - 1, columns).row;
  if (action === "focusUp") return row === 0 ? null : index - columns;
  if (action === "focusDown") return row < lastRow ? Math.min(index + columns, count - 1) : index;
  const length = Math.min(columns, count - row * columns);
  const moved = moveAlong(length, col, action, rtl ? "rtl" : "ltr");
  return moved === null ? index : row * columns + moved;
}

/** Where a key leads among the field and the results. */
export function searchFocusMove(
  state: SearchFocus,
  action: RemoteAction,
  count: number,
  rtl = false,
  columns: number = SEARCH_COLUMNS,
): SearchFocus {
  const { focus } = state;
  if (focus.at === "field") {
    return action === "focusDown" && count > 0 ? focusAt({ at: "result", index: 0 }) : focusAt(focus);
  }
  if (focus.at !== "result") return state;
  const index = moveInGrid(focus.index, action, { count, columns, rtl });
  return focusAt(index === null ? { at: "field" } : { at: "result", index });
}

/** Where a key leads among the field and the genre tiles, or that it leads to the side navigation. */
export function startFocusMove(
  state: SearchFocus,
  action: RemoteAction,
  tileCount: number,
  columns: number,
  rtl = false,
): SearchFocus | "sideNav" {
  const { focus } = state;
  const isToStart = action === (rtl ? "focusRight" : "focusLeft");
  if (focus.at === "field") {
    if (isToStart) return "sideNav";
    return action === "focusDown" && tileCount > 0 ? focusAt({ at: "genre", index: 0 }) : state;
  }
  if (focus.at !== "genre") return state;
  if (isToStart && cellOf(focus.index, columns).col === 0) return "sideNav";
  const index = moveInGrid(focus.index, action, { count: tileCount, columns, rtl });
  return focusAt(index === null ? { at: "field" } : { at: "genre", index });
}
