import type { ChapterSegment } from "vyx-common/models/playback";
import { clamp } from "vyx-common/models/values";

const fraction = (value: number) => clamp(value, 0, 1);

/** The time under a touch, `x` from the bar's left edge. */
export const scrubTime = (x: number, width: number, durationSec: number): number =>
  width > 0 && durationSec > 0 ? Math.round(fraction(x / width) * durationSec) : 0;

/** How much of the bar lies behind a time. */
export const scrubFraction = (sec: number, durationSec: number): number =>
  durationSec > 0 ? fraction(sec / durationSec) : 0;

export const segmentFill = ({ startSec, endSec }: ChapterSegment, sec: number): number =>
  endSec > startSec ? fraction((sec - startSec) / (endSec - startSec)) : 0;

export const segmentAt = (segments: readonly ChapterSegment[], sec: number): ChapterSegment | undefined =>
  segments.findLast(({ startSec }) => startSec <= sec) ?? segments[0];
