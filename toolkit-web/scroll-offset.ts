const startsAtRight = (scroller: Element) => getComputedStyle(scroller).direction === "rtl";

const farthest = (scroller: Element) => Math.max(0, scroller.scrollWidth - scroller.clientWidth);

/**
 * React Native counts horizontal offsets from the left edge in both directions; a browser's run from 0 down to the
 * negative width in right-to-left content.
 */
const shift = (scroller: Element) => (startsAtRight(scroller) ? farthest(scroller) : 0);

export const offsetFromLeft = (scroller: Element) => scroller.scrollLeft + shift(scroller);

export const scrollLeftFor = (scroller: Element, offset: number) => offset - shift(scroller);

/** How far a scroll view will really go when asked to move by this much. */
export function reachable(scroller: Element, by: { x: number; y: number }) {
  const clamp = (offset: number, move: number, max: number) =>
    Math.max(0, Math.min(max, offset + move)) - offset;
  return {
    x: by.x && clamp(offsetFromLeft(scroller), by.x, farthest(scroller)),
    y: by.y && clamp(scroller.scrollTop, by.y, Math.max(0, scroller.scrollHeight - scroller.clientHeight)),
  };
}
