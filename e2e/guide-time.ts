/** 19:40 in the guide's zone, today. The service stays there, so that no programme begins or ends in between. */
export const guideNow = () => new Date(new Date().setUTCHours(15, 40, 0, 0));
