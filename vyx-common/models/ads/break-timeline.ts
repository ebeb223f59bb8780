import type { PlaybackDescriptor, ServerAdBreak } from "../playback/playback-descriptor";
import type { AdState } from "./ad-state";

/** Time reports are this coarse: an end counts as reached a little before, and is looked for a little after. */
const END_REACHED_EARLY_SEC = 0.05;
const END_REACHED_LATE_SEC = 2;
const REWATCH_LEFT_SEC = 0.5;

type Breaks = readonly ServerAdBreak[];

export const breakEnd = ({ startSec, durationSec }: ServerAdBreak): number => startSec + durationSec;

const holds = (adBreak: ServerAdBreak, streamSec: number) =>
  adBreak.startSec <= streamSec && streamSec < breakEnd(adBreak);

/**
 * The breaks of the stream itself. Services also list some that nobody has filled, or that a stream without inserted ads
 * no longer has.
 */
export const breaksOf = ({ ads }: Partial<Pick<PlaybackDescriptor, "ads">>): ServerAdBreak[] =>
  (ads?.mode === "csai" ? [] : (ads?.breaks ?? []))
    .filter(({ durationSec }) => durationSec > 0)
    .map(({ id, startSec, durationSec, adCount, skippable = false, slate = false }) => ({
      id,
      startSec,
      durationSec,
      adCount,
      skippable,
      slate,
    }));

/** The ad or break at a position of the stream, if any. */
export function breakAt(breaks: Breaks, streamSec: number): AdState | null {
  const adBreak = breaks.find((candidate) => holds(candidate, streamSec));
  if (!adBreak) return null;
  const { id: breakId, startSec, durationSec, adCount: count, skippable, slate } = adBreak;
  if (slate || count < 1) {
    return { kind: "slate", breakId, remainingSec: Math.ceil(breakEnd(adBreak) - streamSec) };
  }
  const adSec = durationSec / count;
  const ad = Math.min(count, Math.floor((streamSec - startSec) / adSec) + 1);
  const remainingSec = Math.ceil(startSec + ad * adSec - streamSec);
  return { kind: "ad", breakId, ad, count, remainingSec, skippable };
}

/** Content time, which leaves the breaks out, for a position of the stream. */
export function matchTime(breaks: Breaks, streamSec: number): number {
  const inBreaksSec = breaks
    .map(({ startSec, durationSec }) => Math.min(durationSec, Math.max(0, streamSec - startSec)))
    .reduce((sum, seconds) => sum + seconds, 0);
  return Math.max(0, streamSec - inBreaksSec);
}

/** The position of the stream for a content time. Where a break begins, that is after the break. */
export function streamTime(breaks: Breaks, contentSec: number): number {
  let streamSec = contentSec;
  for (const { startSec, durationSec } of [...breaks].sort((a, b) => a.startSec - b.startSec)) {
    if (startSec > streamSec) break;
    streamSec += durationSec;
  }
  return streamSec;
}

/** The start of the content is the start of the stream, with the break before it. */
export const streamPositionFor = (breaks: Breaks, contentSec: number): number =>
  contentSec > 0 ? streamTime(breaks, contentSec) : 0;

export function contentDuration(
  { durationSec = 0 }: Pick<PlaybackDescriptor, "durationSec">,
  breaks: Breaks,
  engineDurationSec: number,
): number {
  if (Number.isFinite(engineDurationSec) && engineDurationSec > 0)
    return matchTime(breaks, engineDurationSec);
  return durationSec > 0 ? durationSec : 0;
}

/**
 * A seek forward meets the last break on its way that must be watched, and goes on from there. From within such a break
 * it stays where it is, and only what comes after changes.
 */
export function seekPlan(
  breaks: Breaks,
  seenIds: ReadonlySet<string>,
  fromSec: number,
  toSec: number,
): { seekTo: number; then?: number } {
  const unseen = breaks.filter(({ id, skippable }) => !skippable && !seenIds.has(id));
  const startsSec = unseen
    .map(({ startSec }) => startSec)
    .filter((startSec) => fromSec <= startSec && startSec < toSec);
  const isHeld = fromSec < toSec && unseen.some((adBreak) => holds(adBreak, fromSec));
  if (!isHeld && startsSec.length === 0) return { seekTo: toSec };
  // biome-ignore lint/suspicious/noThenProperty: a number, which nothing takes for a promise.
  return { seekTo: isHeld ? fromSec : Math.max(...startsSec), then: toSec };
}

/** The break that has played out between two time reports. */
export const finishedBreak = (
  breaks: Breaks,
  previousSec: number,
  streamSec: number,
): ServerAdBreak | undefined =>
  breaks.find((adBreak) => {
    const sinceEndSec = streamSec - breakEnd(adBreak);
    return (
      holds(adBreak, previousSec) &&
      sinceEndSec >= -END_REACHED_EARLY_SEC &&
      sinceEndSec < END_REACHED_LATE_SEC
    );
  });

/** The break that the viewer has come upon again. */
export const rewatchedBreak = (
  breaks: Breaks,
  seenIds: ReadonlySet<string>,
  streamSec: number,
): ServerAdBreak | undefined =>
  breaks.find(
    (adBreak) =>
      seenIds.has(adBreak.id) &&
      adBreak.startSec <= streamSec &&
      streamSec < breakEnd(adBreak) - REWATCH_LEFT_SEC,
  );
