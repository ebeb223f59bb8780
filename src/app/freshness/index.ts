export { isInForeground, type Moment, noteScreen, onMoment, startMoments } from "./moments";
export { type Occasion, useReading } from "./use-reading";
