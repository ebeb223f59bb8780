import { reachable, scrollersAround } from "./scroll-offset";
import { remainingScroll, scrollTo } from "./smooth-scroll";

/** Room for the ring and the growth of a focused control. */
const MARGIN_PX = 24;

/** How far to scroll so that start to end lies within a view of this size, moving as little as needed. */
function scrollNeeded(start: number, end: number, size: number): number {
  const margin = Math.max(0, Math.min(MARGIN_PX, (size - (end - start)) / 2));
  if (start < margin) return start - margin;
  return Math.max(0, end + margin - size);
}

const isMotionReduced = () => matchMedia("(prefers-reduced-motion: reduce)").matches;

/** On a page that is drawn larger, a scroll view's own offsets stay what they were. */
const scaleOf = (scroller: Element, { width }: DOMRect) =>
  (scroller instanceof HTMLElement && width / scroller.offsetWidth) || 1;

/** Brings a control into view in every scroll view that isn't left to a controller. */
export function reveal(element: HTMLElement, animated: boolean) {
  const scrollers = scrollersAround(element).filter((scroller) =>
    scroller.matches("[data-scrolls-to-focus]"),
  );
  if (scrollers.length === 0) return;
  const box = element.getBoundingClientRect();
  let moved = { x: 0, y: 0 };
  for (const scroller of scrollers) {
    const view = scroller.getBoundingClientRect();
    const scale = scaleOf(scroller, view);
    // What is in view now may not be once a glide that is still going has ended.
    const rest = remainingScroll(scroller);
    const left = box.left - moved.x - view.left - rest.x * scale;
    const top = box.top - moved.y - view.top - rest.y * scale;
    const by = reachable(scroller, {
      x: rest.x + scrollNeeded(left, left + box.width, view.width) / scale,
      y: rest.y + scrollNeeded(top, top + box.height, view.height) / scale,
    });
    if (Math.abs(by.x - rest.x) >= 1 || Math.abs(by.y - rest.y) >= 1) {
      const behavior = animated && !isMotionReduced() ? "smooth" : "instant";
      scrollTo(scroller, { left: scroller.scrollLeft + by.x, top: scroller.scrollTop + by.y, behavior });
    }
    moved = { x: moved.x + by.x * scale, y: moved.y + by.y * scale };
  }
}
