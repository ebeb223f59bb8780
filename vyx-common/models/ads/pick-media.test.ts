import { expect, it } from "vitest";
import { type MediaPreference, pickMedia } from "./pick-media";

const file = (name: string, mimeType: string, bitrateKbps: number | null, height = 0, vpaid = false) => ({
  url: `https://ads/${name}`,
  mimeType,
  width: height,
  height,
  bitrateKbps,
  vpaid,
});

const FILES = [
  file("program", "video/mp4", 9000, 0, true),
  file("other", "video/webm", 9000),
  { ...file("nowhere", "video/mp4", 9000), url: "film.mp4" },
  file("large", "video/mp4", 3000),
  file("small", "video/mp4", 800, 360),
  file("small-but-sharp", "video/mp4", 800, 720),
  file("stream", "application/vnd.apple.mpegurl", null),
];

it.each<[MediaPreference | undefined, string]>([
  [undefined, "large"],
  [{ maxBitrateKbps: 1000 }, "small-but-sharp"],
  [{ maxBitrateKbps: 500 }, "small"],
  [{ formats: ["hls", "mp4"] }, "stream"],
])("with %j chooses %s", (preference, name) => {
  expect(pickMedia(FILES, preference)?.url).toBe(`https://ads/${name}`);
});

it("chooses nothing that can't be played", () => {
  expect(pickMedia(FILES.slice(0, 3))).toBeNull();
  expect(pickMedia(FILES, { formats: [] })).toBeNull();
});
