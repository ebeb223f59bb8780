/** The mounted part of the grid: a range of rows, its end excluded, and a stretch of the day in px. */
export interface GridWindow {
  rowFrom: number;
  rowTo: number;
  from: number;
  to: number;
  /** The first px of the day that shows. */
  shownFrom: number;
}

/** Mounted beyond the visible part. */
interface Margin {
  rows: number;
  minutes: number;
}

/** As far as the next presses lead. */
const AHEAD: Margin = { rows: 2, minutes: 30 };
export const NOTHING_AHEAD: Margin = { rows: 0, minutes: 0 };
/** While the page is above the grid, its first rows are what comes next. */
const FIRST_ROWS = 3;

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

export function gridWindow(place: GridPlace, margin = AHEAD): GridWindow {
  const { page, track, gridTop, rowStep, rows, pxPerMin } = place;
  const above = page.current - gridTop;
  const ahead = margin.minutes * pxPerMin;
  const rowFrom = Math.floor(above / rowStep) - margin.rows;
  const rowTo = Math.ceil((above + page.viewport) / rowStep) + margin.rows;
  return {
    rowFrom: Math.max(0, Math.min(rowFrom, rows - 1)),
    rowTo: Math.min(rows, Math.max(rowTo, FIRST_ROWS)),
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
