import { reachable } from "./scroll-offset";

/** What Chromium takes for its longest smooth scrolls. */
const GLIDE_MS = 1500;

interface Glide {
  until: number;
  to: ScrollToOptions;
  /** Where the scroll view was put while the glide may still have been running. */
  stoppedAt?: { left: number; top: number };
}

const glides = new WeakMap<Element, Glide>();

const placeOf = ({ scrollLeft, scrollTop }: Element) => ({ left: scrollLeft, top: scrollTop });

const isAt = (scroller: Element, { left = 0, top = 0 }: ScrollToOptions) =>
  Math.abs(scroller.scrollLeft - left) < 1 && Math.abs(scroller.scrollTop - top) < 1;

const scroll = (scroller: Element, to: ScrollToOptions) =>
  Reflect.apply(Element.prototype.scroll, scroller, [to]);

function glideOf(scroller: Element): Glide | undefined {
  const glide = glides.get(scroller);
  return glide && performance.now() < glide.until ? glide : undefined;
}

/** Scrolls in the browser's own offsets. */
export function scrollTo(scroller: Element, to: ScrollToOptions) {
  scroll(scroller, to);
  const running = glideOf(scroller);
  if (to.behavior === "smooth" && !isAt(scroller, to))
    glides.set(scroller, { until: performance.now() + GLIDE_MS, to });
  else if (running) running.stoppedAt = placeOf(scroller);
}

/** How far a scroll view has yet to go. */
export function glideLeft(scroller: Element): { x: number; y: number } {
  const glide = glideOf(scroller);
  if (!glide || glide.stoppedAt) return { x: 0, y: 0 };
  const { left = 0, top = 0 } = glide.to;
  return reachable(scroller, { x: left - scroller.scrollLeft, y: top - scroller.scrollTop });
}

/** The viewer scrolls: whatever moves now is meant to. */
export const forgetGlide = (scroller: Element) => void glides.delete(scroller);

/**
 * To be called when a scroll view has moved. A glide runs beside the page's thread and hears late that it was stopped:
 * the browser adds its last steps to the new place, and a rail would come to rest between two cards.
 */
export function undoOverrun(scroller: Element) {
  const place = glideOf(scroller)?.stoppedAt;
  if (place && !isAt(scroller, place)) scroll(scroller, { ...place, behavior: "instant" });
}
