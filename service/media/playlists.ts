import { SEGMENT_SEC, secondsFrom } from "./segments";
import type { Stream } from "./streams";

/** Long enough to start the longest programme over. */
export const LIVE_WINDOW_SEC = 3 * 3600;

/** More than there is, so that players don't fetch half a film ahead. */
const BANDWIDTH = 12_000_000;

const NAMES: Record<string, string> = { en: "English", ar: "العربية" };

const mediaOf = (type: "AUDIO" | "SUBTITLES", kind: string, languages: readonly string[]) =>
  languages.map((language, index) =>
    [
      `#EXT-X-MEDIA:TYPE=${type}`,
      `GROUP-ID="${kind}"`,
      `NAME="${NAMES[language]}"`,
      `LANGUAGE="${language}"`,
      "AUTOSELECT=YES",
      `DEFAULT=${type === "AUDIO" && index === 0 ? "YES" : "NO"}`,
      `URI="${kind}-${language}/index.m3u8"`,
    ].join(),
  );

const text = (lines: readonly string[]) => `${lines.join("\n")}\n`;

export function mainPlaylist({ audio, subtitles }: Stream): string {
  const stream = [
    `#EXT-X-STREAM-INF:BANDWIDTH=${BANDWIDTH}`,
    "RESOLUTION=1280x720",
    'CODECS="avc1.4d401f,mp4a.40.2"',
    'AUDIO="sound"',
    ...(subtitles.length > 0 ? ['SUBTITLES="subtitles"'] : []),
  ];
  return text([
    "#EXTM3U",
    "#EXT-X-VERSION:7",
    "#EXT-X-INDEPENDENT-SEGMENTS",
    ...mediaOf("AUDIO", "sound", audio),
    ...mediaOf("SUBTITLES", "subtitles", subtitles),
    stream.join(),
    "picture/index.m3u8",
  ]);
}

/** The first segment and the one after the last. They count from the start of the stream; a channel began with the epoch. */
function segmentSpan({ sec, recording }: Stream, nowMs: number): [first: number, end: number] {
  if (sec !== undefined) return [0, Math.ceil(sec / SEGMENT_SEC)];
  if (recording) {
    return [Math.floor(recording.sinceSec / SEGMENT_SEC), Math.ceil(recording.untilSec / SEGMENT_SEC)];
  }
  const end = Math.floor(nowMs / 1000 / SEGMENT_SEC);
  return [end - LIVE_WINDOW_SEC / SEGMENT_SEC, end];
}

export function trackPlaylist(stream: Stream, extension: "m4s" | "vtt", nowMs: number): string {
  const isChannel = stream.sec === undefined;
  const hasEnd = !isChannel || stream.recording !== undefined;
  const [first, end] = segmentSpan(stream, nowMs);
  const segments: string[] = [];
  for (let index = first; index < end; index += 1) {
    segments.push(`#EXTINF:${secondsFrom(stream, index * SEGMENT_SEC)},`, `segments/${index}.${extension}`);
  }
  return text([
    "#EXTM3U",
    "#EXT-X-VERSION:7",
    `#EXT-X-TARGETDURATION:${SEGMENT_SEC}`,
    `#EXT-X-MEDIA-SEQUENCE:${first}`,
    ...(hasEnd ? ["#EXT-X-PLAYLIST-TYPE:VOD"] : []),
    ...(isChannel ? [`#EXT-X-PROGRAM-DATE-TIME:${new Date(first * SEGMENT_SEC * 1000).toISOString()}`] : []),
    ...(extension === "m4s" ? ['#EXT-X-MAP:URI="init.mp4"'] : []),
    ...segments,
    ...(hasEnd ? ["#EXT-X-ENDLIST"] : []),
  ]);
}
