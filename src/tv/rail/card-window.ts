/** The cards of a rail that are mounted: from one column up to, but not including, another. */
export interface CardWindow {
  from: number;
  to: number;
}

/** As far as two repeats of a held key lead back. Ahead, the cards that show reach farther than that. */
const BEHIND = 8;
/** Cards that the next presses scroll into view. */
const AHEAD = 2;
/** More than these would take longer than a frame; fewer would fall behind a held key. */
const MOUNTS_AT_ONCE = 2;

export const cardsShown = (trackWidth: number, step: number): number => Math.ceil(trackWidth / step);

/** The column at the start of a track that was scrolled to `col`: the last cards can't get there. */
export const firstShown = (col: number, count: number, shown: number): number =>
  Math.max(0, Math.min(col, count - shown));

/** The cards to mount: those in view after focus on `col`, and those that the next presses lead to. */
export function mountedCards(col: number, count: number, shown: number): CardWindow {
  const first = firstShown(col, count, shown);
  return { from: Math.max(0, first - BEHIND), to: Math.min(count, first + shown + AHEAD) };
}

export const sameCards = (one: CardWindow, other: CardWindow): boolean =>
  one.from === other.from && one.to === other.to;

/** A few cards nearer to other ones. Those that aren't wanted any more go at once. */
export function stepTowards(now: CardWindow, wanted: CardWindow): CardWindow {
  if (wanted.from >= now.to || wanted.to <= now.from) return wanted;
  return {
    from: Math.max(wanted.from, now.from - MOUNTS_AT_ONCE),
    to: Math.min(wanted.to, now.to + MOUNTS_AT_ONCE),
  };
}

/** Few cards are kept behind the focused one, and quick keys reach their end. One more is cheap enough for a key's frame. */
export const withWayBack = ({ from, to }: CardWindow, col: number): CardWindow => ({
  from: from === col ? Math.max(0, from - 1) : from,
  to,
});
