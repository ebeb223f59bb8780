import type { Timers, Unsubscribe } from "../../ports";

export const STALL_RETRY_MS = 20_000;
export const STALL_CODE = "PLAYBACK_STALLED";
const PROGRESS_SEC = 0.2;

export interface StallWatchOptions {
  timers: Pick<Timers, "after">;
  /** The stream has stood still for `retryMs`. */
  onRetry(): void;
  /** It still stands. */
  onStalled(): void;
  retryMs?: number;
}

/** Notices a stream that keeps a viewer waiting. */
export function createStallWatch({
  timers,
  onRetry,
  onStalled,
  retryMs = STALL_RETRY_MS,
}: StallWatchOptions) {
  let lastSec: number | undefined;
  let retried = false;
  let closed = false;
  let cancel: Unsubscribe | undefined;

  function stop() {
    cancel?.();
    cancel = undefined;
  }

  function start() {
    stop();
    cancel = timers.after(retryMs, waitedLong);
  }

  function waitedLong() {
    cancel = undefined;
    if (retried) {
      onStalled();
      return;
    }
    retried = true;
    start();
    onRetry();
  }

  function hasMoved(positionSec: number | undefined): boolean {
    if (positionSec === undefined) return false;
    const moved = lastSec !== undefined && Math.abs(positionSec - lastSec) >= PROGRESS_SEC;
    lastSec = positionSec;
    return moved;
  }

  return {
    /** `busy`: the viewer wants to watch, and the stream doesn't play. */
    update(busy: boolean, positionSec?: number) {
      if (closed) return;
      const moved = hasMoved(positionSec);
      if (moved) retried = false;
      if (!busy) stop();
      else if (moved || !cancel) start();
    },
    reset() {
      stop();
      retried = false;
    },
    close() {
      stop();
      closed = true;
    },
  };
}
