import type { Timers, Unsubscribe } from "../ports";
import { ApiError } from "../service";

export interface Backoff {
  baseMs: number;
  capMs: number;
}

interface SyncRetryOptions {
  timers: Pick<Timers, "now" | "after">;
  random: () => number;
  backoff: Backoff;
  run: () => void;
}

/** Whether the same request may be answered otherwise the next time. */
const mayMend = (error: unknown) =>
  !(error instanceof ApiError) ||
  error.status < 400 ||
  error.status >= 500 ||
  [408, 429].includes(error.status);

export function createSyncRetry({ timers, random, backoff, run }: SyncRetryOptions) {
  let failures = 0;
  let askedToWaitUntil = 0;
  let cancel: Unsubscribe | undefined;

  return {
    /** The service said when it wants to be asked again, and it isn't time yet. */
    mustWait: () => timers.now() < askedToWaitUntil,
    isScheduled: () => cancel !== undefined,
    schedule(error: unknown) {
      if (cancel || !mayMend(error)) return;
      const askedMs = (error instanceof ApiError && error.retryAfterMs) || 0;
      const delayMs = random() * Math.min(backoff.capMs, backoff.baseMs * 2 ** failures);
      failures += 1;
      askedToWaitUntil = timers.now() + askedMs;
      cancel = timers.after(Math.max(delayMs, askedMs), () => {
        cancel = undefined;
        run();
      });
    },
    reset() {
      cancel?.();
      cancel = undefined;
      failures = 0;
      askedToWaitUntil = 0;
    },
  };
}
