import { reachable } from "./scroll-offset";

/** Duration of Chromium's longest smooth scrolls. */
const SMOOTH_SCROLL_MS = 1500;

/** A smooth scroll that hasn't moved for this long has stopped. */
const STANDSTILL_MS = 100;

interface SmoothScroll {
  until: number;
  to: ScrollToOptions;
  /** Where the scroll view was put while the smooth scroll may still have been running. */
  stoppedAt?: { left: number; top: number };
}

const smoothScrolls = new WeakMap<Element, SmoothScroll>();

const placeOf = ({ scrollLeft, scrollTop }: Element) => ({ left: scrollLeft, top: scrollTop });

const isAt = (scroller: Element, { left = 0, top = 0 }: ScrollToOptions) =>
  Math.abs(scroller.scrollLeft - left) < 1 && Math.abs(scroller.scrollTop - top) < 1;

const scroll = (scroller: Element, to: ScrollToOptions) =>
  Reflect.apply(Element.prototype.scroll, scroller, [to]);

function runningScroll(scroller: Element): SmoothScroll | undefined {
  const running = smoothScrolls.get(scroller);
  return running && performance.now() < running.until ? running : undefined;
}

/** Scrolls in the browser's own offsets. */
export function scrollTo(scroller: Element, to: ScrollToOptions) {
  const running = runningScroll(scroller);
  const last = smoothScrolls.get(scroller);
  // On a busy device the last scroll may take longer than it should.
  const isLate = last !== undefined && !running && !last.stoppedAt && !isAt(scroller, last.to);
  scroll(scroller, to);
  if (to.behavior === "smooth" && !isAt(scroller, to)) {
    const next = { until: performance.now() + SMOOTH_SCROLL_MS, to };
    smoothScrolls.set(scroller, next);
    if (running || isLate) keepGoing(scroller, next);
  } else if (running) running.stoppedAt = placeOf(scroller);
}

/** How far a scroll view has yet to go. */
export function remainingScroll(scroller: Element): { x: number; y: number } {
  const running = runningScroll(scroller);
  return !running || running.stoppedAt ? { x: 0, y: 0 } : remainderOf(scroller, running);
}

const remainderOf = (scroller: Element, { to: { left = 0, top = 0 } }: SmoothScroll) =>
  reachable(scroller, { x: left - scroller.scrollLeft, y: top - scroller.scrollTop });

/** Chromium drops a smooth scroll that follows two others within a moment. */
function keepGoing(scroller: Element, running: SmoothScroll) {
  const before = placeOf(scroller);
  setTimeout(() => {
    if (smoothScrolls.get(scroller) !== running || running.stoppedAt) return;
    const { x, y } = remainderOf(scroller, running);
    if (Math.abs(x) < 1 && Math.abs(y) < 1) return;
    if (isAt(scroller, before)) scroll(scroller, running.to);
    keepGoing(scroller, running);
  }, STANDSTILL_MS);
}

/** The viewer scrolls: whatever moves now is meant to. */
export const forgetSmoothScroll = (scroller: Element) => void smoothScrolls.delete(scroller);

/**
 * To be called when a scroll view has moved. A smooth scroll runs off the main thread and stops late:
 * the browser adds its last steps to the new place, and a rail would come to rest between two cards.
 */
export function undoOverrun(scroller: Element) {
  const place = runningScroll(scroller)?.stoppedAt;
  if (place && !isAt(scroller, place)) scroll(scroller, { ...place, behavior: "instant" });
}
