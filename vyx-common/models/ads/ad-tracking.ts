export const AD_TRACKING_EVENTS = [
  "impression",
  "start",
  "firstQuartile",
  "midpoint",
  "thirdQuartile",
  "complete",
  "skip",
  "error",
] as const;

export type AdTrackingEvent = (typeof AD_TRACKING_EVENTS)[number];

/** The addresses to request at each event of an ad. */
export type AdTracking = Readonly<Record<AdTrackingEvent, readonly string[]>>;

export const mergeTracking = (...records: readonly Partial<AdTracking>[]): AdTracking =>
  Object.fromEntries(
    AD_TRACKING_EVENTS.map((event) => [event, records.flatMap((record) => record[event] ?? [])]),
  ) as unknown as AdTracking;
