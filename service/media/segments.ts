import { breakAt, matchTime } from "vyx-common/models/ads";
import { type Track, writeFragment } from "./fragmented-mp4";
import type { Stream, StreamLibrary } from "./streams";
import { subtitleText } from "./subtitles";

export const SEGMENT_SEC = 8;

const PICTURE_UNITS = 1000;
const SOUND_UNITS = 48_000;
const SOUND_SAMPLE = 1024;
/** The sound repeats itself, and a segment takes exactly so many samples of it. */
const SOUND_SAMPLES = (SEGMENT_SEC * SOUND_UNITS) / SOUND_SAMPLE;

/** Live streams show the time of day in the guide's zone. */
const ZONE_SEC = 4 * 3600;

/** Picture and time display for a second of a stream: content time, or what remains of an ad. */
function shownAt({ ads }: StreamLibrary, { picture, sec, breaks = [] }: Stream, second: number) {
  const ad = breakAt(breaks, second);
  if (!ad) return { picture, clockSec: sec === undefined ? second + ZONE_SEC : matchTime(breaks, second) };
  return {
    picture: (ad.kind === "ad" && ads[(ad.ad - 1) % ads.length]) || picture,
    clockSec: ad.remainingSec,
  };
}

function pictureAt(library: StreamLibrary, stream: Stream, second: number): Buffer {
  const { pictures, clock } = library;
  const { picture, clockSec } = shownAt(library, stream, second);
  // Two pictures that follow each other must not bear the same number.
  const slices = (index: number) => pictures.slices[index * 2 + (second % 2)] ?? [];
  const time = {
    hours: Math.floor(clockSec / 3600) % 24,
    minutes: Math.floor(clockSec / 60) % 60,
    seconds: clockSec % 60,
  };
  const result = [...slices(picture)];
  for (const unit of ["hours", "minutes", "seconds"] as const) {
    const digits = slices(time[unit]);
    for (const slice of clock[unit]) result[slice] = digits[slice] ?? Buffer.alloc(0);
  }
  return Buffer.concat(result);
}

export const secondsFrom = ({ sec = Number.POSITIVE_INFINITY }: Stream, startSec: number): number =>
  Math.min(SEGMENT_SEC, sec - startSec);

/** One of a stream's tracks, named as in its playlist: "picture", "sound-en", "subtitles-ar". */
export interface TrackSource {
  extension: "m4s" | "vtt";
  init?: Buffer;
  segment(startSec: number): Buffer | string;
}

function pictureSource(library: StreamLibrary, stream: Stream): TrackSource {
  return {
    extension: "m4s",
    init: library.pictures.init,
    segment(startSec) {
      const samples = Array.from({ length: secondsFrom(stream, startSec) }, (_, index) =>
        pictureAt(library, stream, startSec + index),
      );
      return writeFragment({ startsAt: startSec * PICTURE_UNITS, sampleDuration: PICTURE_UNITS, samples });
    },
  };
}

function soundSource({ init, samples }: Track, stream: Stream): TrackSource {
  return {
    extension: "m4s",
    init,
    segment(startSec) {
      const count = Math.floor((secondsFrom(stream, startSec) * SOUND_UNITS) / SOUND_SAMPLE);
      return writeFragment({
        startsAt: startSec * SOUND_UNITS,
        sampleDuration: SOUND_SAMPLE,
        samples: samples.slice(SOUND_SAMPLES, SOUND_SAMPLES + count),
      });
    },
  };
}

export function trackSource(library: StreamLibrary, stream: Stream, name: string): TrackSource | null {
  const [kind, language = ""] = name.split("-");
  const sound = library.sound[language];
  if (kind === "picture") return pictureSource(library, stream);
  if (kind === "sound" && sound) return soundSource(sound, stream);
  if (kind !== "subtitles") return null;
  return { extension: "vtt", segment: (startSec) => subtitleText(language, startSec, SEGMENT_SEC) };
}
