/** 19:40 in the guide's zone, today, or some minutes from it. A service that stays there begins and ends no programme. */
export const guideTime = (minutesLater = 0) =>
  new Date(new Date().setUTCHours(15, 40, minutesLater * 60, 0)).toISOString();
