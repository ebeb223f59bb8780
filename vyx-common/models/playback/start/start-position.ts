/** A place so near to the end counts as the end. */
const WATCHED_TAIL_SEC = 10;
/** From later on, a stream would be at its end before it had begun to play, and not report that. */
const LAST_START_BEFORE_END_SEC = 3;

/** The place itself, or one before it from where the end can still be played. */
export const playableStart = (sec: number, durationSec: number): number =>
  Math.min(sec, Math.max(0, durationSec - LAST_START_BEFORE_END_SEC));

/**
 * Where playback starts: at the requested place, else at the one that the response remembers. `stored` says that the
 * place was kept from an earlier time; where a viewer was a moment ago, they go on whatever is left of the title.
 */
export function startPosition(
  startSec: number | undefined,
  resumeSec: number | undefined,
  durationSec: number,
  { stored = true }: { stored?: boolean } = {},
): number {
  const wantedSec = startSec ?? resumeSec ?? 0;
  if (!(wantedSec > 0)) return 0;
  const isWatched = stored && durationSec > 0 && wantedSec >= durationSec - WATCHED_TAIL_SEC;
  if (isWatched) return 0;
  return Math.round(durationSec > 0 ? playableStart(wantedSec, durationSec) : wantedSec);
}
