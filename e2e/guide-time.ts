/** 19:40 in the guide's zone, on the day of `now`. */
export const eveningOf = (now: number): number => new Date(now).setUTCHours(15, 40, 0, 0);

/** The moment at which scenarios begin, or some minutes from it. */
export const guideTime = (minutesLater = 0) =>
  new Date(eveningOf(Date.now()) + minutesLater * 60_000).toISOString();
