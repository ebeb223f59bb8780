/** A channel's short failures pass while it plays from what it has fetched. */
const OUTAGE_MS = 10_000;

/** Returns a function to call at each failure: true while the outage is short enough to wait for its end. */
export function createOutage() {
  let beganAt = 0;
  let failedAt = Number.NEGATIVE_INFINITY;
  return function failed(nowMs: number): boolean {
    if (nowMs - failedAt > OUTAGE_MS) beganAt = nowMs;
    failedAt = nowMs;
    return nowMs - beganAt < OUTAGE_MS;
  };
}
