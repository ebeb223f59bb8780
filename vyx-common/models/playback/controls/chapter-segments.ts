import type { DescriptorChapter } from "../playback-descriptor";

/** A stretch of the scrubber. Segments follow each other without a gap, from 0 to the duration. */
export interface ChapterSegment {
  index: number;
  /** Empty for what comes before the first chapter. */
  name: string;
  startSec: number;
  endSec: number;
}

export function chapterSegments(
  chapters: readonly DescriptorChapter[] = [],
  durationSec: number,
): ChapterSegment[] {
  if (!Number.isFinite(durationSec) || durationSec <= 0) return [];
  const starts = [...chapters]
    .sort((a, b) => a.startSec - b.startSec)
    .filter(({ startSec }) => startSec >= 0 && startSec < durationSec)
    .filter(({ startSec }, index, sorted) => startSec !== sorted[index - 1]?.startSec);
  if (starts[0]?.startSec !== 0) starts.unshift({ startSec: 0, name: "" });
  return starts.map(({ name, startSec }, index) => ({
    index,
    name,
    startSec,
    endSec: starts[index + 1]?.startSec ?? durationSec,
  }));
}
