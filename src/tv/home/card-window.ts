/** The cards of a rail that are mounted: from one column up to, but not including, another. */
export interface CardWindow {
  from: number;
  to: number;
}

/** A held key covers this many cards at once, and their views must be there by then. */
const AHEAD = 4;

export const cardsShown = (trackWidth: number, step: number): number => Math.ceil(trackWidth / step);

/**
 * What is mounted around the column that had focus last: all that can show with it, whichever end of the track it
 * stands at, and what the next press can reach. A rail that never had focus mounts what shows.
 */
export function mountedCards(centre: number | null, count: number, shown: number): CardWindow {
  if (centre === null) return { from: 0, to: Math.min(count, shown) };
  const reach = shown + AHEAD;
  return { from: Math.max(0, centre - reach), to: Math.min(count, centre + reach) };
}
