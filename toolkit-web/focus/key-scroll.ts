import { reachable, scrollersAround } from "../scroll/scroll-offset";
import { remainingScroll, scrollTo } from "../scroll/smooth-scroll";
import type { Direction } from "./focus-search";
import { boxOf } from "./layout-box";

/** A key scrolls by half of a scroll view at most, and leads to no control that is farther away. */
const REACH = 0.5;

const isSideways = (direction: Direction) => direction === "left" || direction === "right";

const sizeAlong = ({ offsetWidth, offsetHeight }: HTMLElement, direction: Direction) =>
  isSideways(direction) ? offsetWidth : offsetHeight;

/** The scroll views that get a direction key before the page does, the nearest first. */
export function keyScrollersAround(control: HTMLElement, direction: Direction): HTMLElement[] {
  const axis = isSideways(direction) ? "x" : "y";
  return [control, ...(scrollersAround(control) as HTMLElement[])].filter(
    ({ dataset, scrollWidth, clientWidth, scrollHeight, clientHeight }) =>
      dataset.keyScroll === axis && (axis === "x" ? scrollWidth > clientWidth : scrollHeight > clientHeight),
  );
}

/** Whether a control lies within a scroll view, or no farther outside than this part of it. */
export function isNear(scroller: HTMLElement, control: Element, direction: Direction, part = REACH): boolean {
  const room = sizeAlong(scroller, direction) * part;
  const [view, box] = [boxOf(scroller), boxOf(control)];
  return isSideways(direction)
    ? box.right + room >= view.left && box.left - room <= view.right
    : box.bottom + room >= view.top && box.top - room <= view.bottom;
}

/** False at the end of the content. */
export function scrollOn(scroller: HTMLElement, direction: Direction): boolean {
  const way = sizeAlong(scroller, direction) * REACH * (direction === "up" || direction === "left" ? -1 : 1);
  // From where a glide that is still going would end.
  const rest = remainingScroll(scroller);
  const by = isSideways(direction) ? { x: rest.x + way, y: rest.y } : { x: rest.x, y: rest.y + way };
  const { x, y } = reachable(scroller, by);
  if (x === rest.x && y === rest.y) return false;
  scrollTo(scroller, { left: scroller.scrollLeft + x, top: scroller.scrollTop + y, behavior: "smooth" });
  return true;
}
