/** What a channel has shown between two seconds of the epoch. */
export interface Recording {
  sinceSec: number;
  untilSec: number;
}

const SPAN = /@(\d+)-(\d+)$/;

const secondOf = (time: string) => Date.parse(time) / 1000;

/** The address of a programme from a channel's stream, as "live-news@1767225600-1767229200". */
export const recordedStream = (streamUrl: string, { start, end }: { start: string; end: string }): string =>
  streamUrl.replace("/main.m3u8", `@${secondOf(start)}-${secondOf(end)}/main.m3u8`);

export function recordingOfName(name: string): { id: string; recording?: Recording } {
  const [suffix, sinceSec, untilSec] = SPAN.exec(name) ?? [];
  if (!suffix) return { id: name };
  return {
    id: name.slice(0, -suffix.length),
    recording: { sinceSec: Number(sinceSec), untilSec: Number(untilSec) },
  };
}
