/** The drawn part moves on by so many cards at a time. */
const STRIDE = 4;
/** Drawn beyond what is in view, so that a held key doesn't run ahead of it. */
const AHEAD = 6;
const BEHIND = 4;

export interface CardWindow {
  from: number;
  /** Not drawn any more. */
  to: number;
}

export const anchorOf = (col: number): number => Math.floor(col / STRIDE) * STRIDE;

/** Which cards of a rail are drawn while focus is at `anchor` or a little further. */
export function cardWindow(count: number, anchor: number, inView: number): CardWindow {
  const lastScreen = Math.max(0, count - inView);
  return {
    from: Math.max(0, Math.min(anchor, lastScreen) - BEHIND),
    to: Math.min(count, anchor + STRIDE + inView + AHEAD),
  };
}
