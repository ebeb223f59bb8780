export const MAX_RENEWALS = 2;
export const RENEWAL_WINDOW_MS = 60_000;

/** Whether another renewal may start, by the times of the earlier ones. */
export const renewalAllowed = (renewalTimes: readonly number[], now: number): boolean =>
  renewalTimes.filter((at) => now - at < RENEWAL_WINDOW_MS).length < MAX_RENEWALS;
