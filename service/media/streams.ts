import { existsSync, readFileSync } from "node:fs";
import { join } from "node:path";
import type { ServerAdBreak } from "vyx-common/models/playback";
import { readTrack, type Track } from "./fragmented-mp4";
import type { Recording } from "./recordings";

/** A stream as the generator describes it. One without a length is live. */
export interface Stream {
  sec?: number;
  audio: readonly string[];
  subtitles: readonly string[];
  /** The number of its picture. */
  picture: number;
  /** Ads within it. */
  breaks?: readonly ServerAdBreak[];
  /** Of a channel, only this is there. */
  recording?: Recording;
  /** From here on, requests get no response. */
  stallsAtSec?: number;
  /** From here on, there is nothing. */
  breaksOffAtSec?: number;
}

export interface StreamLibrary {
  streams: Readonly<Record<string, Stream>>;
  /** The numbers of the pictures of ads. */
  ads: readonly number[];
  /** The numbers of the slices that show hours, minutes and seconds in a picture of the clock. */
  clock: Readonly<Record<"hours" | "minutes" | "seconds", readonly number[]>>;
  pictures: {
    init: Buffer;
    /** The slices of each picture, once for even and once for odd seconds. The clock's pictures are the first. */
    slices: readonly (readonly Buffer[])[];
  };
  sound: Readonly<Record<string, Track>>;
}

const LENGTH_BYTES = 4;

/** Each slice of a picture has its length before it, and keeps it. */
function slicesOf(picture: Buffer): Buffer[] {
  const slices: Buffer[] = [];
  for (let at = 0; at < picture.length; ) {
    const end = at + LENGTH_BYTES + picture.readUInt32BE(at);
    slices.push(picture.subarray(at, end));
    at = end;
  }
  return slices;
}

/** Opens a generated folder; null when it doesn't exist. */
export function openStreams(mediaDir: string): StreamLibrary | null {
  const folder = join(mediaDir, "streams");
  const description = join(folder, "streams.json");
  if (!existsSync(description)) return null;
  const read = (name: string) => readTrack(readFileSync(join(folder, `${name}.mp4`)));
  const { init, samples } = read("pictures");
  return {
    ...JSON.parse(readFileSync(description, "utf8")),
    pictures: { init, slices: samples.map(slicesOf) },
    sound: { ar: read("sound-ar"), en: read("sound-en") },
  };
}
