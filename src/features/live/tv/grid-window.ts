/** What of the grid is mounted: rows from one up to, but not including, another, and a stretch of the day in px. */
export interface GridWindow {
  rowFrom: number;
  rowTo: number;
  from: number;
  to: number;
  /** The first px of the day that shows. */
  shownFrom: number;
}

/** Beyond what shows, as far as the next presses lead. */
const ROWS_AHEAD = 2;
const MINUTES_AHEAD = 30;

interface Place {
  current: number;
  viewport: number;
}

interface GridPlace {
  page: Place;
  track: Place;
  gridTop: number;
  rowStep: number;
  rows: number;
  pxPerMin: number;
}

export function gridWindow({ page, track, gridTop, rowStep, rows, pxPerMin }: GridPlace): GridWindow {
  const above = page.current - gridTop;
  const ahead = MINUTES_AHEAD * pxPerMin;
  const rowFrom = Math.floor(above / rowStep) - ROWS_AHEAD;
  const rowTo = Math.ceil((above + page.viewport) / rowStep) + ROWS_AHEAD;
  return {
    rowFrom: Math.max(0, Math.min(rowFrom, rows - 1)),
    // Above the grid, the first rows are what comes next.
    rowTo: Math.min(rows, Math.max(rowTo, ROWS_AHEAD + 1)),
    from: track.current - ahead,
    to: track.current + track.viewport + ahead,
    shownFrom: track.current,
  };
}

export const sameWindow = (one: GridWindow, other: GridWindow): boolean =>
  one.rowFrom === other.rowFrom &&
  one.rowTo === other.rowTo &&
  one.shownFrom === other.shownFrom &&
  one.to === other.to;
