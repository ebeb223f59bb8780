import { describe, expect, it, vi } from "vitest";
import { createAvailability } from "../../availability";
import { both, emptyRelease, film } from "../../content/release.fixture";
import { NO_FILTERS } from "../search-filters";
import type { SearchResults } from "../search-records";
import { createLocalSearch, type LocalSearchOptions } from "./local-search";
import { isPrepared, prepareSearch } from "./release-index";
import { searchLocal } from "./results";
import { suggestLocal } from "./suggestions";
import { trendingLocal } from "./trending";

const reader = { locale: "en", audience: "adult", now: Date.parse("2026-03-02T12:00:00Z") } as const;
const genre = (en: string, ar: string) => ({ name: both(en, ar) });

const release = emptyRelease({
  titles: {
    harbour: film("Harbour", { year: 2019, genres: ["sea"], audio: ["ar"], people: ["lina"] }),
    harbourLights: film("Harbour Lights", { year: 2024, kids: true, mat: 0, audio: ["en"] }),
    tide: film("Tide", { name: both("Tide", "المد"), syn: both("A harbour town waits."), genres: ["sea"] }),
    secret: film("Secret Harbour", { until: "2026-03-01T00:00:00Z" }),
    voyage: film("Voyage", { kind: "series" }),
  },
  series: { voyage: { seasons: [{ id: "s1", num: 1, name: both("Season 1"), eps: ["e1", "gone"] }] } },
  episodes: { e1: { series: "voyage", season: 1, num: 4, name: both("The Harbour Master"), sec: 1800 } },
  channels: {
    news: { num: 7, name: both("Harbour News"), kids: false, art: {}, restricted: false },
  },
  people: { lina: { name: both("Lina Faris"), roles: ["cast"] } },
  genres: { sea: genre("Sea stories", "حكايات البحر") },
  search: { titles: { tide: { en: ["tide", "tidal"], ar: ["مد"] } }, people: {}, genres: {} },
});

const fillers = (length: number) =>
  Object.fromEntries(Array.from({ length }, (_, index) => [`f${index}`, film("Filler")]));

const found = ({ groups }: SearchResults) => groups.flatMap(({ items }) => items.map(({ id }) => id));
const search = (query: string, more = {}) => searchLocal(release, { ...reader, query, ...more });

describe("results", () => {
  it("rank a whole name before its beginning, and both before episodes and synopses", () => {
    const results = search("  harbour ");
    expect(results.groups.map(({ kind, total, items }) => [kind, total, items.map(({ id }) => id)])).toEqual([
      ["film", 3, ["harbour", "harbourLights", "tide"]],
      ["live", 1, ["news"]],
      ["series", 1, ["voyage"]],
    ]);
    const reasons = results.groups.flatMap(({ items }) => items.map(({ matchReason }) => matchReason));
    expect(reasons.find((reason) => reason?.field === "episode")).toEqual({
      field: "episode",
      text: "The Harbour Master",
      highlight: { start: 4, end: 11 },
      episode: { id: "e1", seasonNumber: 1, number: 4 },
    });
  });

  it.each([
    ["a synopsis only from three letters on", "ha", ["harbourLights", "harbour", "news", "voyage"]],
    ["a person, without saying why", "lina", ["harbour"]],
    ["no name by an alias that it doesn't hold", "tidal", []],
    ["a name by an alias that it holds", "tide", ["tide"]],
    ["a genre in the other language", "بحر", ["harbour", "tide"]],
    ["nothing for marks alone", "؟!", []],
  ])("find %s", (_, query, ids) => {
    expect(found(search(query)).sort()).toEqual([...ids].sort());
  });

  it("count each facet under the other filters", () => {
    const { facets, total } = search("harbour", { type: "film", lang: "en" });
    expect(total).toBe(1);
    expect(facets.type).toEqual([
      { value: "film", count: 1 },
      { value: "kids", count: 1 },
    ]);
    expect(facets.originalLanguage).toEqual([
      { value: "ar", count: 1 },
      { value: "en", count: 1 },
    ]);
    expect(search("harbour", { lang: "en" }).facets.genre).toEqual([]);
    expect(search("sea").facets.genre).toEqual([{ value: "sea", count: 2, name: "Sea stories" }]);
  });

  it("come in pages", () => {
    const page = search("harbour", { limit: 2 });
    expect([found(page), page.nextCursor, page.total]).toEqual([["harbour", "harbourLights"], "2", 5]);
    const last = search("harbour", { limit: 3, cursor: "3" });
    expect([found(last).length, last.nextCursor]).toEqual([2, undefined]);
    expect(search("harbour", { cursor: "90" })).toMatchObject({ total: 5, groups: [] });
    expect(found(search("harbour", { cursor: "x" }))).toHaveLength(5);
  });

  it("are the same from a release that is folded ahead", () => {
    const large = { ...release, titles: { ...release.titles, ...fillers(500) } };
    expect([prepareSearch(release), prepareSearch(large)]).toEqual([false, true]);
    expect(searchLocal(large, { ...reader, query: "harbour" })).toEqual(search("harbour"));
  });
});

describe("suggestions", () => {
  it("name titles, then channels, then genres that a visible title has", () => {
    const { items } = suggestLocal(release, { ...reader, query: "harb" });
    expect(items.map(({ kind, text }) => [kind, text])).toEqual([
      ["title", "Harbour Lights"],
      ["title", "Harbour"],
      ["channel", "Harbour News"],
    ]);
    expect(suggestLocal(release, { ...reader, query: "sea" }).items).toMatchObject([
      { kind: "genre", id: "sea" },
    ]);
  });
});

describe("the trending list", () => {
  it("begins with the home's chart and goes on with the newest titles", () => {
    const chart = { id: "top", title: both("Top 10"), type: "top10", of: "title" } as const;
    const withChart = {
      ...release,
      screens: { "home|adult|other": [{ ...chart, items: ["tide", "secret"], itemsAr: ["voyage"] }] },
    };
    const ids = (locale: "en" | "ar") =>
      trendingLocal(withChart, { ...reader, locale }).items.map(({ id, rank }) => `${rank} ${id}`);
    expect(ids("en")).toEqual(["1 tide", "2 harbourLights", "3 harbour", "4 voyage"]);
    expect(ids("ar")[0]).toBe("1 voyage");
  });
});

describe("the device's search", () => {
  const createSearch = (active?: typeof release, more: Partial<LocalSearchOptions> = {}) =>
    createLocalSearch({
      content: { active: () => active },
      viewer: () => ({ audience: "adult", deviceClass: "tv", platform: "androidtv", lang: "en" }),
      clock: { now: () => reader.now },
      availability: createAvailability({}),
      ...more,
    });

  it("indexes a large release in slices between keys, and is ready after the last", async () => {
    const large = { ...release, titles: { ...release.titles, ...fillers(500) } };
    const waiting: (() => void)[] = [];
    let nowMs = reader.now;
    // Each look at the clock takes a millisecond.
    const clock = { now: () => nowMs++ };
    const local = createSearch(large, { clock, whenIdle: (work) => void waiting.push(work) });
    const isReady = vi.fn();
    void local.ready().then(isReady);
    let slices = 0;
    for (; waiting.length > 0; slices++) {
      expect(isReady).not.toHaveBeenCalled();
      const startMs = nowMs;
      waiting.shift()?.();
      expect(nowMs - startMs).toBeLessThan(8);
      await Promise.resolve();
    }
    await vi.waitFor(() => expect(isReady).toHaveBeenCalled());
    expect(slices).toBeGreaterThan(50);
    expect(local.results("harbour", NO_FILTERS)).toMatchObject({ total: 5 });
  });

  it("has indexed a large release from the start where nobody says when the device is idle", () => {
    const large = { ...release, titles: { ...release.titles, ...fillers(500) } };
    createSearch(large);
    expect(isPrepared(large)).toBe(true);
  });

  it("marks its cursors and reads them back", () => {
    const local = createSearch(release);
    const first = local.results("harbour", NO_FILTERS, undefined, 4);
    expect(first?.nextCursor).toBe("device:4");
    const next = local.results("harbour", NO_FILTERS, first?.nextCursor, 4);
    expect(next && found(next)).toEqual(["tide"]);
    expect(local.results("harbour", { type: "kids", lang: "any" })?.total).toBe(1);
  });

  it("has no answer without a release", () => {
    const local = createSearch();
    expect([local.results("a", NO_FILTERS), local.suggest("a"), local.trending()]).toEqual([
      undefined,
      undefined,
      undefined,
    ]);
  });
});
