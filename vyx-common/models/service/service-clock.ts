/** `date` has whole seconds. */
const SECOND_MS = 1000;
/** A clock that is off by less counts as right. */
const NEAR_MS = 5000;

export interface DeviceClocks {
  /** The time of day. It may be wrong, and it may be set. */
  now(): number;
  /** Counts ms from some moment on, whatever the time of day. */
  elapsedMs(): number;
}

/** The service's time, by which moments on this device and on others can be compared though its clock is wrong. */
export function createServiceClock({ now, elapsedMs }: DeviceClocks) {
  let lateMs = 0;
  const offsetMs = () => now() - elapsedMs();
  let knownOffsetMs = offsetMs();

  /** A clock that has moved by just what it was late has been set right. */
  const isRight = () => Math.abs(offsetMs() - knownOffsetMs - lateMs) < NEAR_MS;

  return {
    now: () => now() + (isRight() ? 0 : lateMs),
    /** Takes the `date` of a response to a request that was sent then, in elapsed ms. */
    responded(date: string | null, sentAt: number) {
      const respondedAt = Date.parse(date ?? "");
      if (Number.isNaN(respondedAt)) return;
      const leastMs = respondedAt - now();
      const mostMs = leastMs + SECOND_MS + elapsedMs() - sentAt;
      lateMs = Math.max(leastMs, Math.min(mostMs, lateMs));
      knownOffsetMs = offsetMs();
    },
  };
}
