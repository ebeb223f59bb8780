import type { Unsubscribe } from "vyx-common/models/ports";
import { timers } from "../../platform/timers";

export const LIVE_POLL_MS = 15_000;

/** Reads once every period; a read that fails leaves things as they are. Returns a function that stops it. */
export function startLivePoll<Answer>(
  read: (signal: AbortSignal) => Promise<Answer>,
  onAnswer: (answer: Answer) => void,
  periodMs = LIVE_POLL_MS,
): Unsubscribe {
  const poll = new AbortController();
  const { signal } = poll;
  const stop = timers.every(periodMs, () => {
    read(signal).then(
      (answer) => {
        if (!signal.aborted) onAnswer(answer);
      },
      () => {},
    );
  });
  return () => {
    stop();
    poll.abort();
  };
}
