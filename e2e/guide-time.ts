/** The moment at which scenarios begin, or some minutes from it. */
export const guideTime = (minutesLater = 0) =>
  new Date(new Date().setUTCHours(15, 40, minutesLater * 60, 0)).toISOString();
