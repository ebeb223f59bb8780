import { isTV } from "./device";

const isQuiet = (target: EventTarget | null) =>
  target instanceof Element && target.matches("[data-scroll-quiet]");

/**
 * A page tells of scrolling at every frame, and each time React looks for someone to tell it to. Where nobody listens
 * that would take the time that the next key needs.
 */
export function startQuietScrolling(): () => void {
  if (!isTV()) return () => {};
  const stop = (event: Event) => {
    if (isQuiet(event.target)) event.stopImmediatePropagation();
  };
  window.addEventListener("scroll", stop, true);
  return () => window.removeEventListener("scroll", stop, true);
}
