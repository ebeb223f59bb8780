import { spawn } from "node:child_process";
import { constants, setPriority } from "node:os";
import { Readable } from "node:stream";
import { pipeline } from "node:stream/promises";
import { path as FFMPEG } from "@ffmpeg-installer/ffmpeg";

export const PICTURE = { width: 1280, height: 720 };

/** Pictures as `encode` takes them, so many a second. */
export const drawnPictures = (perSecond: number) => [
  ...["-f", "rawvideo", "-pix_fmt", "rgba", "-s", `${PICTURE.width}x${PICTURE.height}`],
  ...["-r", String(perSecond), "-i", "pipe:0"],
];

export const H264 = [
  ...["-c:v", "libx264", "-profile:v", "main", "-preset", "veryfast", "-threads", "2"],
  ...["-vf", "scale=out_color_matrix=bt709,format=yuv420p"],
  ...["-colorspace", "bt709", "-color_primaries", "bt709", "-color_trc", "bt709"],
];

export const SOUND_RATE = 48_000;

/** A soft ping every four seconds, by whose pitch one sound is told from another. */
export const pings = (hertz: number, seconds: number) => [
  ...["-f", "lavfi", "-t", String(seconds), "-i"],
  `aevalsrc=0.05*sin(2*PI*${hertz}*t)*exp(-5*mod(t\\,4)):s=${SOUND_RATE}`,
];

export const AAC = ["-c:a", "aac", "-b:a", "48k"];

export type Pictures = Iterable<Buffer> | AsyncIterable<Buffer>;

/** Runs ffmpeg behind everything else that the machine has to do. */
export async function encode(args: readonly string[], pictures: Pictures = []): Promise<void> {
  const child = spawn(FFMPEG, ["-y", "-v", "error", ...args], { stdio: ["pipe", "ignore", "pipe"] });
  if (child.pid) setPriority(child.pid, constants.priority.PRIORITY_BELOW_NORMAL);
  let said = "";
  child.stderr.on("data", (chunk) => {
    said += chunk;
  });
  const ended = new Promise<void>((resolve, reject) => {
    child.on("error", reject);
    child.on("close", (code) => (code === 0 ? resolve() : reject(new Error(`ffmpeg: ${said.trim()}`))));
  });
  // ffmpeg's own message explains more than the broken pipe that it leaves behind.
  await Promise.all([ended, pipeline(Readable.from(pictures), child.stdin).catch(() => {})]);
}
