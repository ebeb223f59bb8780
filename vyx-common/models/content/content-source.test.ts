import { describe, expect, it } from "vitest";
import type { Viewer } from "./content-reads";
import { createContentSource } from "./content-source";
import type { ContentRelease } from "./release";
import { artVariant, both, emptyRelease, film } from "./release.fixture";

const NOW = Date.parse("2026-03-02T10:00:00Z");
const at = (minutes: number) => new Date(NOW + minutes * 60_000).toISOString();

const adult: Viewer = { audience: "adult", deviceClass: "tv", platform: "androidtv", lang: "en" };
const kid: Viewer = { ...adult, audience: "kids-5-8" };

const titles = {
  drama: film("Drama", { genres: ["g1", "g2"], year: 2020, art: { poster2x3: "art_1", hero16x9: "gone" } }),
  cartoon: film("Cartoon", { genres: ["g1"], mat: 0, kids: true, year: 2024 }),
  gory: film("Gory", { genres: ["g1", "g2"], mat: 5, year: 2025 }),
  ended: film("Ended", { genres: ["g1"], until: at(0) }),
  series: film("Series", { kind: "series", genres: ["g2", "unnamed"], mat: 1, kids: true }),
};

const slot = (id: string, from: number, to: number, more = {}) => ({
  id,
  start: at(from),
  end: at(to),
  name: both(id),
  live: false,
  startOver: true,
  catchUp: 0,
  ...more,
});

const channel = (num: number, more = {}) => ({
  num,
  name: both(`Channel ${num}`),
  kids: false,
  art: { logo: "art_1", poster2x3: "art_1" },
  restricted: false,
  ...more,
});

const rail = { id: "sec_1", type: "rail", title: both("Rail"), of: "title" } as const;

const release = emptyRelease({
  titles,
  series: {
    series: { seasons: [{ id: "ssn_1", num: 1, name: both("Season 1"), eps: ["e1", "e2", "gone"] }] },
  },
  episodes: {
    e1: {
      series: "series",
      season: 1,
      num: 1,
      name: both("Pilot"),
      sec: 60,
      stream: { hls: "https://a/b", credits: 50 },
    },
    e2: { series: "series", season: 1, num: 2, name: both("Ended"), sec: 60, until: at(-1) },
  },
  genres: { g1: { name: both("First") }, g2: { name: both("Second") }, empty: { name: both("Empty") } },
  channels: {
    sport: channel(1),
    shut: channel(2, { availability: [{ from: at(-60), until: at(0) }] }),
    gore: channel(3),
    idle: channel(4, { kids: true, availability: [{ from: at(0) }] }),
  },
  guide: {
    tz: "Asia/Dubai",
    from: at(-900),
    to: at(3000),
    channels: {
      sport: [
        slot("over", -60, 0, { catchUp: 1 }),
        slot("match", 0, 30, { live: true, title: "drama" }),
        slot("early", 10, 40),
        slot("news", 30, 60),
        slot("for good", -90, -60, { catchUp: 1e10 }),
      ],
      gore: [slot("horror", -10, 10, { title: "gory" }), slot("weather", 10, 20)],
    },
  },
  art: {
    art_1: {
      small: artVariant("https://a/small"),
      original: { ...artVariant("https://a/original"), alt: { en: "Alt" } },
    },
  },
  shorts: {
    clip: { name: both("Clip"), sec: 5, hls: "https://a/c", art: {}, title: "gory" },
    loose: { name: both("Loose"), sec: 5, hls: "https://a/l", art: {} },
  },
  screens: {
    "home|adult|tv": [
      { id: "sec_0", type: "continue", title: both("Continue"), personal: true, row: "continue" },
      {
        ...rail,
        items: ["drama", "ended", "gone", "constructor", "series"],
        itemsAr: ["series"],
        size: "square",
      },
      {
        ...rail,
        type: "top10",
        items: ["ended", "drama", "series"],
        ranks: [1, 2],
        itemsAr: ["series"],
        ranksAr: [7],
      },
      { ...rail, of: "episode", items: ["e1"] },
      { ...rail, of: "genre", type: "chips", items: ["g1", "empty"] },
      { ...rail, of: "channel", type: "live-now", items: ["sport", "shut", "gore", "idle"] },
      { ...rail, of: "channel", type: "channels", items: ["idle"] },
      { ...rail, of: "short", type: "shorts", items: ["clip", "loose"] },
      { ...rail, items: ["ended"] },
    ],
    "kids-home|kids-5-8|tv": [
      { ...rail, items: ["drama", "cartoon", "series"] },
      { ...rail, of: "short", type: "shorts", items: ["loose"] },
    ],
    "live|adult|other": [],
  },
});

const sourceFor = (viewer: Viewer, held: ContentRelease | null = release) =>
  createContentSource({ release: () => held ?? undefined, viewer: () => viewer, clock: { now: () => NOW } });

const names = (items: readonly { name: string }[]) => items.map(({ name }) => name);

describe("a screen", () => {
  it("holds what the viewer may see, section by section", async () => {
    const screen = await sourceFor({ ...adult, maxMaturityRank: 4 }).getScreen("home", {});
    expect(screen).toMatchObject({
      key: "home",
      audience: "adult",
      dir: "ltr",
      contentVersion: 7,
      generatedAt: at(0),
    });
    expect(screen.sections.map(({ type, items }) => [type, names(items)])).toEqual([
      ["rail", ["Drama", "Series"]],
      ["top10", ["Drama", "Series"]],
      ["rail", ["Series"]],
      ["chips", ["First"]],
      ["live-now", ["Channel 1"]],
      ["channels", ["Channel 4"]],
      ["shorts", ["Loose"]],
    ]);
    const [first, top10, episodes, chips, live] = screen.sections;
    expect(first?.cardSize).toBe("square");
    expect(first?.items[0]).toMatchObject({
      artwork: { poster2x3: { url: "https://a/original", alt: "Alt" } },
    });
    expect(top10?.items).toMatchObject([
      { rank: 2 },
      expect.not.objectContaining({ rank: expect.anything() }),
    ]);
    expect(episodes?.items[0]).toMatchObject({
      id: "series",
      episode: { id: "e1", number: 1, creditsStart: 50 },
    });
    expect(chips?.items[0]).toEqual({ kind: "genre", id: "g1", name: "First", count: 2 });
    expect(live?.items[0]).toMatchObject({
      live: true,
      onNow: { id: "match", titleId: "drama" },
      artwork: { logo: { url: "https://a/original" } },
    });
  });

  it("has the items, ranks and direction of its language", async () => {
    const { dir, sections } = await sourceFor({ ...adult, lang: "ar" }).getScreen("home", {});
    expect(dir).toBe("rtl");
    expect(names(sections[0]?.items ?? [])).toEqual(["ع Series"]);
    expect(sections[1]?.items).toMatchObject([{ rank: 7 }]);
  });

  it("is a home of their own for kids, and nobody else's", async () => {
    const screen = await sourceFor(kid).getScreen("home", {});
    expect(screen.key).toBe("kids-home");
    expect(screen.sections.map(({ items }) => names(items))).toEqual([["Cartoon", "Series"]]);
    await expect(sourceFor(adult).getScreen("kids-home", {})).rejects.toMatchObject({ status: 404 });
  });

  it("follows the query, and leaves the reader's own limits to the reader's own audience", async () => {
    const reader: Viewer = { ...kid, maxMaturityRank: 0, blocked: ["drama"] };
    const { sections } = await sourceFor(reader).getScreen("home", {
      audience: "adult",
      platform: "androidtv",
    });
    expect(names(sections[0]?.items ?? [])).toEqual(["Drama", "Series"]);
    const own = await sourceFor({ ...kid, blocked: ["cartoon"] }).getScreen("home", { maxMaturityRank: 1 });
    expect(names(own.sections[0]?.items ?? [])).toEqual(["Series"]);
    expect((await sourceFor(adult).getScreen("live", { platform: "android" })).sections).toEqual([]);
  });
});

it("answers hero slides that are due, visible and illustrated, five at most", () => {
  const slide = { titleId: "drama", image: "art_1" };
  const slides = [
    { ...slide, from: at(1) },
    { ...slide, until: at(0) },
    { ...slide, image: "gone" },
    { ...slide, titleId: "ended" },
    { ...slide, platforms: ["ios" as const] },
    { ...slide, badge: "New", platforms: [] },
    ...Array(5).fill(slide),
  ];
  const screens = { "home|adult|tv": [{ ...rail, type: "hero" as const, items: [], slides }] };
  const held = { ...release, screens };
  const shown = sourceFor(adult, held).heroSlides("home", "android_tv");
  expect(shown).toHaveLength(5);
  expect(shown[0]).toMatchObject({
    card: { id: "drama" },
    badge: "New",
    fade: 0.7,
    genreNames: { g1: "First", g2: "Second" },
  });
  expect(sourceFor({ ...adult, lang: "ar" }, held).heroSlides("home")).toEqual([]);
});

describe("a title", () => {
  it("names its genres and counts the episodes that are left", async () => {
    expect(await sourceFor(adult).getTitle("series")).toMatchObject({
      genreNames: ["Second", "unnamed"],
      audioTracks: [],
      seasons: [{ id: "ssn_1", number: 1, name: "Season 1", episodeCount: 1 }],
    });
    const { episodes } = await sourceFor(adult).getSeasonEpisodes("series", 1);
    expect(episodes).toEqual([
      {
        id: "e1",
        number: 1,
        name: "Pilot",
        durationSec: 60,
        artwork: {},
        available: true,
        creditsStart: 50,
        state: "unwatched",
      },
    ]);
  });

  it.each(["gory", "ended", "gone", "constructor"])("is not found when it is %s", async (id) => {
    const source = sourceFor({ ...adult, maxMaturityRank: 4 });
    const missing = { status: 404, code: "NOT_FOUND" };
    await expect(source.getTitle(id)).rejects.toMatchObject(missing);
    await expect(source.getRelatedTitles(id)).rejects.toMatchObject(missing);
  });

  it("is related by shared genres, then by year, then by the release's order", async () => {
    const related = await sourceFor(adult).getRelatedTitles("drama");
    expect(names(related.items)).toEqual(["Gory", "Cartoon", "Series"]);
  });
});

describe("live and guide", () => {
  it("tells what is on and what follows it", async () => {
    const { channels } = await sourceFor({ ...adult, maxMaturityRank: 4 }).getLive();
    expect(channels.map(({ id, live, onNow, next }) => [id, live, onNow?.id, next?.id])).toEqual([
      ["sport", true, "match", "news"],
      ["idle", false, undefined, undefined],
    ]);
  });

  it("keeps a channel in the guide whose programme is hidden", async () => {
    const guide = await sourceFor({ ...adult, maxMaturityRank: 4 }).getGuide({ days: 2 });
    expect(guide.channels.map(({ id, programmes }) => [id, programmes.map((p) => p.id)])).toEqual([
      ["sport", ["over", "match", "early", "news", "for good"]],
      ["gore", ["weather"]],
      ["idle", []],
    ]);
    expect(guide.channels[0]?.programmes[0]).toMatchObject({
      state: "past",
      catchUp: true,
      catchUpUntil: at(60),
    });
    expect(guide.channels[0]?.programmes[1]).toMatchObject({ state: "now", catchUp: false });
    expect(guide.days.map(({ date }) => date)).toEqual(["2026-03-02", "2026-03-03"]);
    expect(guide.needsApi).toEqual([]);
    expect((await sourceFor(adult).getGuide()).needsApi).toEqual(["2026-03-04", "2026-03-05", "2026-03-06"]);
  });
});

it("fails like an unreachable service without a release, and knows no personal rows", async () => {
  const source = sourceFor(adult, null);
  await expect(source.getLive()).rejects.toMatchObject({ status: 0, code: "NETWORK" });
  expect(() => source.heroSlides("home")).toThrow("0 NETWORK");
  await expect(sourceFor(adult).getPersonalRow("because-1")).rejects.toMatchObject({ status: 404 });
});
