/** The part of the grid that is mounted: rows up to, but not including, `rowTo`, and a stretch of the day in px. */
export interface NearBlocks {
  rowFrom: number;
  rowTo: number;
  from: number;
  to: number;
}

interface View {
  offset: number;
  size: number;
}

export interface GridView {
  /** Down the grid. */
  page: View;
  /** Along the day. */
  day: View;
  rowStep: number;
}

/** The visible part and, on every side, this share of its size. */
export function nearBlocks({ page, day, rowStep }: GridView, share: number): NearBlocks {
  const rowsAround = (share * page.size) / rowStep;
  return {
    rowFrom: Math.max(0, Math.floor(page.offset / rowStep - rowsAround)),
    rowTo: Math.max(0, Math.ceil((page.offset + page.size) / rowStep + rowsAround)),
    from: day.offset - share * day.size,
    to: day.offset + (1 + share) * day.size,
  };
}

export const covers = (drawn: NearBlocks, needed: NearBlocks): boolean =>
  drawn.rowFrom <= needed.rowFrom &&
  drawn.rowTo >= needed.rowTo &&
  drawn.from <= needed.from &&
  drawn.to >= needed.to;
