import "../../brand/pandovira";
import { describe, expect, it } from "vitest";
import { translator } from "../../i18n";
import type { ChannelItem, PersonalRowItem } from "../content";
import { channelItem, shortItem, titleItem } from "./build-cards";
import { titleMeta } from "./card-labels";

const t = translator("en");
const genreNames = { drama: "Drama", unnamed: "" };
const image = (name: string) => ({ url: `https://m.test/${name}.webp` });

const film: PersonalRowItem = {
  kind: "title",
  id: "film",
  titleKind: "film",
  name: "The Harbour",
  rating: "12",
  maturityRank: 2,
  kidsSafe: false,
  runtimeMin: 45,
  genres: [],
  artwork: { hero16x9: image("wide"), poster2x3: image("poster") },
};

it.each([
  ["Film · 45 min · 12", film],
  ["Film · 2h 0m · 12", { ...film, runtimeMin: 120 }],
  ["Film · 12", { ...film, runtimeMin: 0 }],
  ["Series · Drama", { ...film, titleKind: "series", genres: ["gone", "unnamed", "drama"] }],
] as const)("describes a title as %s", (meta, title) => {
  expect(titleMeta(title, genreNames, t)).toBe(meta);
});

it("draws a title in its card's proportions, else in the others", () => {
  const pictures = (["landscape-240", "portrait-128", "square", "vertical-132"] as const).map(
    (shape) => titleItem(film, "rail", shape, { t, genreNames }).image?.url,
  );
  expect(pictures).toEqual(["wide", "poster", "wide", "poster"].map((name) => image(name).url));
  expect(titleItem({ ...film, artwork: {} }, "rail", "square", { t, genreNames })).not.toHaveProperty(
    "image",
  );
});

describe("a title that was left off", () => {
  const stopped = (positionSec: number, durationSec: number) =>
    titleItem({ ...film, progress: { positionSec, durationSec } }, "continue", "landscape-240", {
      t,
      genreNames,
    });

  it.each([
    [3590, 3600, "1 min left", 100],
    [0, 61 * 60, "1h 1m left", 0],
    [40, 0, "1 min left", 0],
  ])("at %i s of %i s has %s", (position, duration, meta, progress) => {
    expect(stopped(position, duration)).toMatchObject({ meta, progress });
  });

  it("goes on with its episode where the viewer stopped", () => {
    const episode = { id: "ep7", seasonNumber: 2, number: 7, name: "Low Tide" };
    const item = { ...film, episode, progress: { positionSec: 600, durationSec: 1800 } };
    expect(titleItem(item, "continue", "landscape-240", { t, genreNames })).toMatchObject({
      meta: "S2 E7 · Low Tide · 20 min left",
      target: { name: "Player", params: { titleId: "ep7" }, extra: { startSec: 600 } },
    });
    expect(titleItem(item, "rail", "portrait-128", { t, genreNames }).target).toEqual({
      name: "Title",
      params: { titleId: "film" },
    });
  });
});

describe("a channel", () => {
  const channel: ChannelItem = {
    kind: "channel",
    id: "ch1",
    name: "Sahil",
    number: 4,
    kidsSafe: true,
    live: true,
    artwork: { logo: { url: "" } },
    onNow: { id: "p", name: "News", start: "2026-03-01T07:00:00Z", end: "2026-03-01T08:00:00Z", live: true },
  };
  const context = { t, locale: "en", nowMs: Date.parse("2026-03-01T07:15:00Z") } as const;
  const target = { name: "Player", params: { titleId: "ch1" }, extra: { live: 1 } };

  it("tells what is on and how far it is", () => {
    expect(channelItem(channel, "live-now", context)).toEqual({
      id: "ch1",
      live: true,
      target,
      title: "News",
      subtitle: "Sahil",
      meta: expect.stringMatching(/^\d\d:00 – \d\d:00$/),
      progress: 25,
      label: "News, Sahil",
    });
    const onNow = {
      id: "p",
      name: "News",
      live: true,
      start: "2026-03-01T08:00:00Z",
      end: "2026-03-01T07:00:00Z",
    };
    expect(channelItem({ ...channel, onNow }, "live-now", context).progress).toBe(0);
  });

  it("has its number in a list of channels, or when nothing is on", () => {
    const plain = { id: "ch1", live: true, target, title: "Sahil", meta: "Channel 4" };
    expect(channelItem(channel, "channels", context)).toEqual(plain);
    expect(channelItem({ ...channel, onNow: undefined }, "live-now", context)).toEqual(plain);
  });
});

it("names the title that a short belongs to", () => {
  const short = { kind: "short", id: "s", name: "Clip", durationSec: 65, hlsUrl: "", artwork: {} } as const;
  expect(shortItem({ ...short, linkedTitleId: "film" }, { titles: { film } })).toMatchObject({
    duration: "1:05",
    meta: "The Harbour",
  });
  expect(shortItem({ ...short, linkedTitleId: "gone" }, { titles: { film } })).not.toHaveProperty("meta");
});
