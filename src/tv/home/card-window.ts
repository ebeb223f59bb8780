/** The cards of a rail that are mounted: from one column up to, but not including, another. */
export interface CardWindow {
  from: number;
  to: number;
}

/** Cards come and go this many at a time. A held key covers as many at once. */
const STRIDE = 4;

export const cardsShown = (trackWidth: number, step: number): number => Math.ceil(trackWidth / step);

/** The column to mount cards around: the same for some neighbours, so that not every move mounts one. */
const windowCentre = (col: number): number => col - (col % STRIDE);

/**
 * What is mounted around the column that had focus last: what shows with it and what the next presses lead to. A rail
 * that never had focus mounts what shows.
 */
export function mountedCards(centre: number | null, count: number, shown: number): CardWindow {
  if (centre === null) return { from: 0, to: Math.min(count, shown) };
  // The focused card stands at the start of the track, but for the last ones.
  const first = Math.min(windowCentre(centre), count - shown);
  return { from: Math.max(0, first - STRIDE), to: Math.min(count, first + shown + STRIDE) };
}

export const sameCards = (one: CardWindow, other: CardWindow): boolean =>
  one.from === other.from && one.to === other.to;

/** One card nearer to other ones: those ahead first, then those behind. What is left over goes once all are there. */
export function stepTowards(now: CardWindow, wanted: CardWindow): CardWindow {
  if (wanted.from > now.to || wanted.to < now.from) return wanted;
  if (now.to < wanted.to) return { from: now.from, to: now.to + 1 };
  if (now.from > wanted.from) return { from: now.from - 1, to: now.to };
  return wanted;
}
