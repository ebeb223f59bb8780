/**
 * Where horizontal offsets count from. React Native's own run from the left in both directions, those of its lists from
 * the start; a browser's run from 0 down to the negative width in right-to-left content.
 */
export type Origin = "left" | "start";

/** Read from the markup: asking for the style would have the page laid out while focus is moving. */
const isRightToLeft = (scroller: Element) => scroller.closest<HTMLElement>("[dir]")?.dir === "rtl";

const farthest = (scroller: Element) => Math.max(0, scroller.scrollWidth - scroller.clientWidth);

export function offsetOf(scroller: Element, origin: Origin = "left"): number {
  if (!isRightToLeft(scroller)) return scroller.scrollLeft;
  return origin === "left" ? scroller.scrollLeft + farthest(scroller) : -scroller.scrollLeft;
}

export function scrollLeftFor(scroller: Element, offset: number, origin: Origin = "left"): number {
  if (!isRightToLeft(scroller)) return offset;
  return origin === "left" ? offset - farthest(scroller) : -offset;
}

/** How far a scroll view will really go when asked to move by this much. */
export function reachable(scroller: Element, by: { x: number; y: number }) {
  const clamp = (offset: number, move: number, max: number) =>
    Math.max(0, Math.min(max, offset + move)) - offset;
  return {
    x: by.x && clamp(offsetOf(scroller), by.x, farthest(scroller)),
    y: by.y && clamp(scroller.scrollTop, by.y, Math.max(0, scroller.scrollHeight - scroller.clientHeight)),
  };
}

/** The scroll views that an element lies in, the nearest first. */
export function scrollersAround(element: Element): Element[] {
  const scroller = element.parentElement?.closest("[data-scroll-view]");
  return scroller ? [scroller, ...scrollersAround(scroller)] : [];
}
