import type { Unsubscribe } from "vyx-common/models/ports";
import { timers } from "../../platform/timers";

export const LIVE_POLL_MS = 15_000;

/** Reads once every period, and at once if asked to; failures are ignored. Returns a function that stops it. */
export function startLivePoll<Value>(
  read: (signal: AbortSignal) => Promise<Value>,
  onRead: (value: Value) => void,
  periodMs = LIVE_POLL_MS,
  atOnce = false,
): Unsubscribe {
  const poll = new AbortController();
  const { signal } = poll;
  function readNow() {
    read(signal).then(
      (value) => {
        if (!signal.aborted) onRead(value);
      },
      () => {},
    );
  }
  if (atOnce) readNow();
  const stop = timers.every(periodMs, readNow);
  return () => {
    stop();
    poll.abort();
  };
}
