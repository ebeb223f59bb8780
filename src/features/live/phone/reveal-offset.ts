interface Reveal {
  /** In window coordinates. */
  cardY: number;
  cardH: number;
  boxY: number;
  boxH: number;
  pageY: number;
  /** 0 while the page hasn't been laid out. */
  pageH: number;
  gap: number;
  /** Height of what overlaps the end of the page. */
  covered: number;
}

/** How far to scroll a page so that all of a card shows, but no farther than its top; null when it does already. */
export function revealOffset({
  cardY,
  cardH,
  boxY,
  boxH,
  pageY,
  pageH,
  gap,
  covered,
}: Reveal): number | null {
  const seenEnd = boxY + Math.min(boxH, pageH || boxH) - covered;
  const overflow = cardY + cardH + gap - seenEnd;
  return overflow <= 0 ? null : Math.min(pageY + (cardY - boxY) - gap, pageY + overflow);
}
