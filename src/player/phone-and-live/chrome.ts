import type { Timers, Unsubscribe } from "vyx-common/models/ports";

export type Sheet = "tracks" | "chapters";

export interface ChromeState {
  /** The controls are on show. */
  shown: boolean;
  sheet: Sheet | null;
}

/** The controls' coming and going. They hide by themselves only while the picture moves and nobody uses them. */
export function createChrome(timers: Pick<Timers, "after">, hideMs: number, onChange: () => void) {
  let state: ChromeState = { shown: true, sheet: null };
  let isPlaying = false;
  let isDragging = false;
  let isHeld = false;
  let cancelHide: Unsubscribe = () => {};

  function waitAgain() {
    cancelHide();
    const isIdle = state.shown && state.sheet === null && isPlaying && !isDragging && !isHeld;
    cancelHide = isIdle ? timers.after(hideMs, () => change({ shown: false })) : () => {};
  }

  function change(next: Partial<ChromeState>) {
    state = { ...state, ...next };
    waitAgain();
    onChange();
  }

  return {
    state: () => state,
    /** The viewer did something, or needs to see what happened. */
    wake: () => change({ shown: true }),
    toggle: () => change({ shown: !state.shown }),
    open: (sheet: Sheet) => change({ shown: true, sheet }),
    closeSheet() {
      if (state.sheet !== null) change({ sheet: null });
    },
    /** The viewer looks for a place, or for something in a sheet. */
    isInUse: () => isDragging || state.sheet !== null,
    /** An ad takes the controls away. */
    interrupt() {
      isDragging = false;
      change({ sheet: null });
    },
    drag(dragging: boolean) {
      isDragging = dragging;
      change({ shown: true });
    },
    /** Somebody uses the controls by key, or has them read out. */
    hold(held: boolean) {
      isHeld = held;
      waitAgain();
    },
    follow(playing: boolean) {
      if (playing === isPlaying) return;
      isPlaying = playing;
      waitAgain();
    },
    close: () => cancelHide(),
  };
}

export type Chrome = ReturnType<typeof createChrome>;
