import { forgetSmoothScroll } from "./smooth-scroll";

export type DragEvent = "onScrollBeginDrag" | "onScrollEndDrag" | "onMomentumScrollEnd";

/** Reports when the viewer, not the application, begins to scroll, lets go, and when the content has come to rest. */
export function watchDrag(scroller: HTMLElement, emit: (event: DragEvent) => void): () => void {
  let phase: "rest" | "touched" | "dragged" | "released" = "rest";

  const listening = new AbortController();
  const on = (types: string[], listener: () => void) => {
    const options = { passive: true, signal: listening.signal };
    for (const type of types) scroller.addEventListener(type, listener, options);
  };

  on(["touchmove", "wheel"], () => {
    forgetSmoothScroll(scroller);
    if (phase === "rest") phase = "touched";
  });
  on(["scroll"], () => {
    if (phase !== "touched") return;
    phase = "dragged";
    emit("onScrollBeginDrag");
  });
  const release = () => {
    if (phase === "dragged") emit("onScrollEndDrag");
    phase = phase === "dragged" ? "released" : "rest";
  };
  on(["touchend", "touchcancel"], release);
  on(["scrollend"], () => {
    if (phase === "dragged") release();
    if (phase === "released") emit("onMomentumScrollEnd");
    phase = "rest";
  });
  return () => listening.abort();
}
