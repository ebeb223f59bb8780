import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { beforeAll, expect, it } from "vitest";
import { testService } from "../testing/test-service";
import { readTrack, writeFragment } from "./fragmented-mp4";

const service = testService();

const slice = (text: string) => Buffer.concat([Buffer.from([0, 0, 0, text.length]), Buffer.from(text)]);

/** Four slices: the picture itself, then hours, minutes and seconds. */
const picture = (name: string, parity: number) =>
  Buffer.concat([`${name}${parity}`, `${name}h`, `${name}m`, `${name}s`].map(slice));

const track = (samples: Buffer[]) =>
  Buffer.concat([Buffer.from("init"), writeFragment({ startsAt: 0, sampleDuration: 1, samples })]);

beforeAll(() => {
  const folder = join(service.folder, "streams");
  mkdirSync(folder);
  const names = [...Array.from({ length: 60 }, (_, part) => String(part)), "film", "ad"];
  const pictures = names.flatMap((name) => [picture(name, 0), picture(name, 1)]);
  writeFileSync(join(folder, "pictures.mp4"), track(pictures));
  for (const language of ["ar", "en"]) {
    const samples = Array.from({ length: 1000 }, (_, index) => Buffer.from(`${language}${index}`));
    writeFileSync(join(folder, `sound-${language}.mp4`), track(samples));
  }
  const stream = { audio: ["ar", "en"], subtitles: ["en"], picture: 60 };
  const streams = {
    film: { ...stream, sec: 3670 },
    channel: stream,
    stalls: { ...stream, sec: 60, stallsAtSec: 8 },
    "breaks-off": { ...stream, sec: 60, breaksOffAtSec: 8 },
  };
  const clock = { hours: [1], minutes: [2], seconds: [3] };
  writeFileSync(join(folder, "streams.json"), JSON.stringify({ clock, streams, ads: [61] }));
});

const get = (path: string, init?: RequestInit) => fetch(`${service.urls().mediaUrl}/media/${path}`, init);
const text = async (path: string) => (await get(path)).text();
const samplesOf = async (path: string) => {
  const { samples } = readTrack(Buffer.from(await (await get(path)).arrayBuffer()));
  return samples.map((sample) =>
    sample
      .toString("latin1")
      .replace(/[^\w]+/g, " ")
      .trim(),
  );
};

it("shows the position in every picture of a film", async () => {
  const last = await samplesOf("film/picture/segments/458.m4s");
  expect(last).toEqual([
    "film0 1h 1m 4s",
    "film1 1h 1m 5s",
    "film0 1h 1m 6s",
    "film1 1h 1m 7s",
    "film0 1h 1m 8s",
    "film1 1h 1m 9s",
  ]);
  expect(await text("film/picture/init.mp4")).toBe("init");
  const sound = await samplesOf("film/sound-en/segments/0.m4s");
  expect([sound.length, sound[0]]).toEqual([375, "en375"]);
  expect(await text("film/subtitles-en/segments/450.vtt")).toContain("English subtitles 1:00:00");
});

it("lists a film from its start to its end", async () => {
  const main = await text("film/main.m3u8");
  expect(main.match(/URI="[^"]+"/g)).toEqual([
    'URI="sound-ar/index.m3u8"',
    'URI="sound-en/index.m3u8"',
    'URI="subtitles-en/index.m3u8"',
  ]);
  const lines = (await text("film/picture/index.m3u8")).trim().split("\n");
  expect(lines.slice(-3)).toEqual(["#EXTINF:6,", "segments/458.m4s", "#EXT-X-ENDLIST"]);
  expect((await get("film/picture/segments/459.m4s")).status).toBe(404);
  expect((await get("unknown/main.m3u8")).status).toBe(404);
});

it("inserts ads into a film, which goes on after them", async () => {
  const path = "film~10-4-2";
  const shown = [...(await samplesOf(`${path}/picture/segments/1.m4s`))];
  expect(shown.map((text) => text.replace(/0h 0m /, ""))).toEqual([
    ...["film0 8s", "film1 9s"],
    ...["ad0 2s", "ad1 1s", "ad0 2s", "ad1 1s"],
    ...["film0 10s", "film1 11s"],
  ]);
  expect(await text(`${path}/picture/index.m3u8`)).toContain("#EXTINF:2,\nsegments/459.m4s");
});

it("moves a channel's window with the clock", async () => {
  const span = async () => {
    const names = (await text("channel/picture/index.m3u8")).match(/\d+(?=\.m4s)/g) ?? [];
    return [names.length, Number(names.at(-1))] as const;
  };
  const [length, last] = await span();
  service.pass(16);
  expect(await span()).toEqual([length, last + 2]);
  const [newest] = await samplesOf(`channel/picture/segments/${last}.m4s`);
  expect(newest).toBe("film0 21h 59m 52s");
});

it("keeps a programme that a channel has shown, from its beginning to its end", async () => {
  const began = Date.parse("2026-03-10T04:00:00Z") / 1000;
  const programme = `channel@${began}-${began + 1800}`;
  const playlist = await text(`${programme}/picture/index.m3u8`);
  expect(playlist).toContain("#EXT-X-PROGRAM-DATE-TIME:2026-03-10T04:00:00.000Z");
  expect(playlist).toContain("#EXT-X-ENDLIST");
  expect(playlist.match(/EXTINF/g)).toHaveLength(1800 / 8);
  const [first] = await samplesOf(`${programme}/picture/segments/${began / 8}.m4s`);
  expect(first).toBe("film0 8h 0m 0s");
});

it("stops responding, or has nothing more, where a stream is in trouble", async () => {
  expect((await get("breaks-off/picture/segments/0.m4s")).status).toBe(200);
  expect((await get("breaks-off/picture/segments/1.m4s")).status).toBe(404);
  const signal = AbortSignal.timeout(200);
  await expect(get("stalls/picture/segments/1.m4s", { signal })).rejects.toThrow("timeout");
});
