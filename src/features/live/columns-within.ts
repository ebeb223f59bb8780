interface Box {
  x: number;
  width: number;
}

/** The cells of a row in a stretch, and the next one on each side: a gap may hide where a key leads. */
export function columnsWithin(boxes: readonly Box[], from: number, to: number): { from: number; to: number } {
  const after = boxes.findIndex(({ x, width }) => x + width > from);
  const first = after < 0 ? boxes.length : after;
  const last = boxes.findLastIndex(({ x }) => x < to);
  return {
    from: Math.max(0, Math.min(first, last + 1) - 1),
    to: Math.min(boxes.length, Math.max(last, first - 1) + 2),
  };
}
