import type { Timers, Unsubscribe } from "../ports";
import { ApiError } from "../service";

export interface Backoff {
  baseMs: number;
  capMs: number;
}

interface SyncRetryOptions {
  timers: Pick<Timers, "after">;
  random: () => number;
  backoff: Backoff;
  run: () => void;
}

/** Whether the same request may succeed another time. */
const mayMend = (error: unknown) =>
  !(error instanceof ApiError) ||
  error.status < 400 ||
  error.status >= 500 ||
  [408, 429].includes(error.status);

export function createSyncRetry({ timers, random, backoff, run }: SyncRetryOptions) {
  let failures = 0;
  let isAsked = false;
  let cancel: Unsubscribe | undefined;

  return {
    isScheduled: () => cancel !== undefined,
    /** The service has said how long it wants to be left alone. */
    mustWait: () => cancel !== undefined && isAsked,
    schedule(error: unknown) {
      const askedMs = (error instanceof ApiError && error.retryAfterMs) || 0;
      if (!mayMend(error) || (cancel && !askedMs)) return;
      cancel?.();
      // Nothing at all is sent while the service wants to be left alone: that lasts no longer than it asks.
      const delayMs = askedMs || random() * Math.min(backoff.capMs, backoff.baseMs * 2 ** failures);
      failures += 1;
      isAsked = askedMs > 0;
      cancel = timers.after(delayMs, () => {
        cancel = undefined;
        run();
      });
    },
    reset() {
      cancel?.();
      cancel = undefined;
      failures = 0;
    },
  };
}
