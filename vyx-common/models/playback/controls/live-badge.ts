import type { Timers, Unsubscribe } from "../../ports";

export const LIVE_BADGE_MS = 5000;

export interface LiveBadgeInput {
  live: boolean;
  /** The player's controls are on show. */
  controls: boolean;
}

export interface LiveBadge {
  update(input: LiveBadgeInput): void;
  /** The viewer went back to the live edge. */
  goLive(): void;
  dispose(): void;
}

const OFF: LiveBadgeInput = { live: false, controls: false };

/** Shows a live stream's badge for a while: when it begins, with the controls and after going live. */
export function createLiveBadge(timers: Pick<Timers, "after">, onShown: (shown: boolean) => void): LiveBadge {
  let last = OFF;
  let shown = false;
  let cancelHide: Unsubscribe = () => {};

  function set(next: boolean) {
    cancelHide();
    cancelHide = next ? timers.after(LIVE_BADGE_MS, () => set(false)) : () => {};
    if (next === shown) return;
    shown = next;
    onShown(next);
  }

  return {
    update(input) {
      const { live, controls } = last;
      last = { live: input.live, controls: input.controls };
      if (!input.live) set(false);
      else if (!live) set(true);
      else if (input.controls !== controls) set(input.controls);
    },
    goLive() {
      if (last.live) set(true);
    },
    dispose() {
      cancelHide();
      last = OFF;
      shown = false;
    },
  };
}
