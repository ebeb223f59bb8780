/** What Android's player reports of its position in a live stream. */
export interface WindowPosition {
  /** Seconds from the start of the stream's window, which moves on with every segment. */
  currentTime: number;
  /** When this was broadcast, in milliseconds; null in a stream without dates. */
  currentLiveTimestamp: number | null;
  /** How far playback goes on until the next report. */
  stepSec: number;
}

/** Longer than playback goes on between two reports, and shorter than a segment. */
const JUMP_SEC = 1;
/** The window moves on no faster than time passes, but may do so by a segment at once. */
const SEGMENT_SEC = 10;

/** Counts a live stream on from the start of the window in which it was opened. */
export function createLiveTimeline(opened: WindowPosition, nowMs: () => number) {
  const openedAtMs = nowMs();
  let positionSec = opened.currentTime;
  let timeSec = positionSec;

  function timeAt({ currentTime, currentLiveTimestamp, stepSec }: WindowPosition): number {
    const movedSec = currentTime - positionSec;
    positionSec = currentTime;
    if (currentLiveTimestamp !== null && opened.currentLiveTimestamp !== null) {
      timeSec = opened.currentTime + (currentLiveTimestamp - opened.currentLiveTimestamp) / 1000;
      return timeSec;
    }
    // In a jump back, the window has moved, and playback has gone on as before. If that can't be, the viewer has moved.
    const playedSec = movedSec > -JUMP_SEC ? movedSec : stepSec;
    const windowSec = (nowMs() - openedAtMs) / 1000 + SEGMENT_SEC;
    timeSec = Math.min(timeSec + playedSec, windowSec + currentTime);
    return timeSec;
  }

  return {
    timeAt,
    /** The position in the window that a seek to `sec` leads to. */
    seekTarget(sec: number, now: WindowPosition): number {
      const windowSec = timeAt(now) - now.currentTime;
      const targetSec = Math.max(0, sec - windowSec);
      positionSec = targetSec;
      timeSec = windowSec + targetSec;
      return targetSec;
    },
  };
}
