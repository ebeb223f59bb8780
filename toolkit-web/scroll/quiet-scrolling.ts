import { isTV } from "../device";

const reporters = new WeakMap<EventTarget, () => void>();

/** On a television, `report` takes the place of a scroll view's own scroll events. */
export const scrollQuietly = (scroller: Element, report: () => void) => void reporters.set(scroller, report);

/**
 * A page emits a scroll event at every frame, and each time React and the touch system search for its handlers.
 * That would take the time that the next key needs.
 */
export function startQuietScrolling(): () => void {
  if (!isTV()) return () => {};
  const emit = (event: Event) => {
    const report = event.target && reporters.get(event.target);
    if (!report) return;
    event.stopImmediatePropagation();
    report();
  };
  window.addEventListener("scroll", emit, true);
  return () => window.removeEventListener("scroll", emit, true);
}
