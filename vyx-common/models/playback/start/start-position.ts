/** A place so near to the end counts as the end. */
const WATCHED_TAIL_SEC = 10;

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
  return isWatched ? 0 : Math.round(wantedSec);
}
