/** `date` has whole seconds. */
const SECOND_MS = 1000;

/** The service's time, by which moments on this device and on others can be compared though its clock is wrong. */
export function createServiceClock(deviceNow: () => number) {
  let aheadMs = 0;

  return {
    now: () => deviceNow() + aheadMs,
    /** Takes the `date` of a response to a request that was sent then. A clock that may be right stays as it is. */
    responded(date: string | null, sentAt: number) {
      const respondedAt = Date.parse(date ?? "");
      if (Number.isNaN(respondedAt)) return;
      const leastMs = respondedAt - deviceNow();
      const mostMs = respondedAt + SECOND_MS - sentAt;
      aheadMs = Math.max(leastMs, Math.min(mostMs, aheadMs));
    },
  };
}
