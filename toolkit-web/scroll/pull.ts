interface Point {
  clientX: number;
  clientY: number;
}

interface PullListener {
  /** Called with how far the content was pulled down. */
  onPull(distance: number): void;
  onRelease(distance: number): void;
}

/** A hand that presses moves the mouse a little. */
const CLICK_PX = 8;

/** Reports when a finger, or the mouse, pulls a scroll view down from its top. */
export function watchPull(scroller: HTMLElement, { onPull, onRelease }: PullListener): () => void {
  let start: Point | null = null;
  let distance = 0;

  function begin(point: Point | undefined) {
    start = point && scroller.scrollTop <= 0 ? point : null;
    distance = 0;
  }

  function move(event: Event, point: Point | undefined) {
    if (!start || !point) return;
    const down = point.clientY - start.clientY;
    const isSwipe = distance === 0 && Math.abs(point.clientX - start.clientX) > Math.abs(down);
    if (isSwipe || down < 0) {
      if (distance === 0) start = null;
      distance = 0;
    } else {
      // Without this the browser pulls the whole page.
      if (event.cancelable) event.preventDefault();
      distance = down;
    }
    onPull(distance);
  }

  function release() {
    if (start) onRelease(distance);
    start = null;
  }

  function releaseMouse() {
    const isPull = start !== null && distance > CLICK_PX;
    release();
    if (!isPull) return;
    const swallow = (event: Event) => event.stopPropagation();
    window.addEventListener("click", swallow, true);
    setTimeout(() => window.removeEventListener("click", swallow, true));
  }

  const listening = new AbortController();
  const { signal } = listening;
  const options = { signal, passive: false };
  scroller.addEventListener("touchstart", ({ touches }) => begin(touches[0]), { signal, passive: true });
  scroller.addEventListener("touchmove", (event) => move(event, event.touches[0]), options);
  scroller.addEventListener("touchend", release, { signal });
  scroller.addEventListener("touchcancel", release, { signal });
  scroller.addEventListener("mousedown", begin, { signal });
  window.addEventListener("mousemove", (event) => move(event, event), { signal });
  window.addEventListener("mouseup", releaseMouse, { signal });
  return () => listening.abort();
}
