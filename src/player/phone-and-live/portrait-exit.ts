import type { Timers, Unsubscribe } from "vyx-common/models/ports";

export const PORTRAIT_WAIT_MS = 600;

export interface WindowTurn {
  isPortrait(): boolean;
  onPortrait(listener: () => void): Unsubscribe;
}

/** Delays leaving a screen until the window is upright, so that the next one isn't seen turning. */
export function createPortraitExit({ isPortrait, onPortrait }: WindowTurn, timers: Pick<Timers, "after">) {
  let release: Unsubscribe | undefined;

  function cancel() {
    release?.();
    release = undefined;
  }

  return {
    /** Ignored while another one waits. */
    hold(go: () => void) {
      if (release) return;
      if (isPortrait()) {
        go();
        return;
      }
      const end = () => {
        cancel();
        go();
      };
      const stopFollowing = onPortrait(end);
      const cancelWait = timers.after(PORTRAIT_WAIT_MS, end);
      release = () => {
        stopFollowing();
        cancelWait();
      };
    },
    waiting: () => release !== undefined,
    cancel,
  };
}

export type PortraitExit = ReturnType<typeof createPortraitExit>;
