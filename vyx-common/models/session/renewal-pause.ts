/** After the third failure in a row, and after those that follow it. */
const PAUSES_MS = [1000, 2000, 4000, 8000, 10_000];
const FAILURES_WITHOUT_PAUSE = 2;
/** A service that asks for more, or whose date is far off, is tried again after this time. */
const LONGEST_REQUESTED_PAUSE_MS = 300_000;

export interface RenewalPause {
  isOn(): boolean;
  /** The service couldn't renew the session. `retryAfterMs` is the delay that it asked for. */
  failed(retryAfterMs: number | undefined): void;
  /** The viewer wants to try again now, which ends a pause that the service hasn't asked for. */
  skip(): void;
  /** The session has new tokens. */
  end(): void;
}

/** Spares a sign-in service in trouble: every request of a signed-in device would ask it for a renewal. */
export function createRenewalPause(now: () => number): RenewalPause {
  let failures = 0;
  let failedAt = 0;
  let pauseMs = 0;
  let requestedMs = 0;
  return {
    isOn() {
      const sinceMs = now() - failedAt;
      // A clock that was set back makes it negative.
      return sinceMs >= 0 && sinceMs < Math.max(pauseMs, requestedMs);
    },
    failed(retryAfterMs = 0) {
      failures += 1;
      failedAt = now();
      const step = Math.min(failures - FAILURES_WITHOUT_PAUSE, PAUSES_MS.length);
      pauseMs = PAUSES_MS[step - 1] ?? 0;
      requestedMs = Math.min(retryAfterMs, LONGEST_REQUESTED_PAUSE_MS);
    },
    skip() {
      pauseMs = 0;
    },
    end() {
      failures = 0;
      pauseMs = 0;
      requestedMs = 0;
    },
  };
}
