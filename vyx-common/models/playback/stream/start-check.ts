import { matchTime } from "../../ads";
import type { PlaybackMarkers, ServerAdBreak } from "../playback-descriptor";
import { playableStart } from "../start/start-position";

/** An end that comes sooner after the start or a seek is no end of the film. */
export const EARLY_END_MS = 2000;
const EARLY_END_PLAYED_SEC = 2;
/** Where a title without a credits marker counts as watched. */
export const NO_CREDITS_TAIL_SEC = 30;

const isLength = (seconds: number) => Number.isFinite(seconds) && seconds > 0;

/** Where to start from a stored place: at the beginning when it lies in the credits. */
export function resumeStart(
  resumeSec: number,
  durationSec: number,
  { creditsStart = 0 }: PlaybackMarkers = {},
): number {
  if (!(resumeSec > 0)) return 0;
  if (!isLength(durationSec)) return Math.round(resumeSec);
  const hasCredits = creditsStart > 0 && creditsStart < durationSec;
  const watchedFromSec = hasCredits ? creditsStart : Math.max(0, durationSec - NO_CREDITS_TAIL_SEC);
  if (resumeSec >= watchedFromSec) return 0;
  return Math.round(Math.min(resumeSec, Math.max(0, durationSec - 1)));
}

/** A position fit for keeping. */
export function savedPosition(positionSec: number, durationSec: number): number {
  if (!Number.isFinite(positionSec)) return positionSec;
  const position = Math.max(0, positionSec);
  return isLength(durationSec) ? Math.min(position, durationSec) : position;
}

export type EndKind = "replay" | "ended";

export interface EndOfStream {
  seeking: boolean;
  sinceStartMs: number;
  playedSec: number;
}

export function endKind({ seeking, sinceStartMs, playedSec }: EndOfStream): EndKind {
  if (seeking) return "replay";
  return sinceStartMs < EARLY_END_MS && playedSec < EARLY_END_PLAYED_SEC ? "replay" : "ended";
}

export interface StartCheckOptions {
  markers?: PlaybackMarkers;
  breaks: readonly ServerAdBreak[];
}

/** Checks a start against the stream's length, once that is known. */
export function createStartCheck({ markers, breaks }: StartCheckOptions) {
  let uncheckedSec: number | undefined;
  let isStored = true;
  let startSec = 0;
  let startedAt = 0;
  let contentSec = 0;

  return {
    /** A place that isn't `stored` is where the viewer was a moment ago, and stands, also in the credits. */
    started(positionSec: number, nowMs: number, { stored = true }: { stored?: boolean } = {}) {
      uncheckedSec = positionSec > 0 ? positionSec : undefined;
      isStored = stored;
      startSec = Math.max(0, positionSec);
      startedAt = nowMs;
    },
    /** The start position when the length has changed it. */
    length(durationSec: number): number | undefined {
      if (!isLength(durationSec)) return undefined;
      contentSec = matchTime(breaks, durationSec);
      if (uncheckedSec === undefined) return undefined;
      const resumeSec = uncheckedSec;
      uncheckedSec = undefined;
      const checkedSec = isStored
        ? resumeStart(resumeSec, contentSec, markers)
        : playableStart(resumeSec, contentSec);
      if (checkedSec === resumeSec) return undefined;
      startSec = checkedSec;
      return checkedSec;
    },
    /** Seconds of content; 0 until known. */
    knownDuration: () => contentSec,
    ended: ({ seeking, positionSec, nowMs }: { seeking: boolean; positionSec: number; nowMs: number }) =>
      endKind({ seeking, sinceStartMs: nowMs - startedAt, playedSec: positionSec - startSec }),
  };
}
