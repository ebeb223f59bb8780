import "../../../brand/pandovira";
import { describe, expect, it } from "vitest";
import { translator } from "../../../i18n";
import type { ChannelItem, ScreenSection, TitleItem } from "../../content";
import type { MatchReason, SearchFacets } from "../search-records";
import { browseTiles } from "./browse-tiles";
import { langOptions, typeOptions } from "./filter-options";
import { reasonLine, reasonText, snippet, splitHighlight } from "./reason-line";
import { withoutRecent } from "./recent-searches";
import { countLine } from "./result-count";
import { resultRow } from "./search-row";
import { trendingRows } from "./trending-rows";

const t = translator("en");

const film: TitleItem = {
  kind: "title",
  id: "f1",
  titleKind: "film",
  name: "Café",
  rating: "12",
  maturityRank: 2,
  kidsSafe: false,
  runtimeMin: 95,
  genres: ["drama"],
  artwork: {},
};
const channel: ChannelItem = {
  kind: "channel",
  id: "c1",
  name: "News",
  number: 7,
  kidsSafe: false,
  live: true,
  artwork: {},
};
const matched = (
  field: MatchReason["field"],
  text: string,
  more: Partial<MatchReason> = {},
): MatchReason => ({
  field,
  text,
  highlight: { start: 0, end: 4 },
  ...more,
});

describe("a row", () => {
  it("says and marks what matched", () => {
    const row = resultRow({ ...film, matchReason: matched("name", "Café") }, {}, t);
    expect(row).toMatchObject({ titleHighlight: { start: 0, end: 4 }, target: { name: "Title" } });
    expect(row.label).toBe(`Café, ${row.meta}, Matches the title`);
    const live = resultRow({ ...channel, matchReason: matched("programme", "Morning") }, {}, t);
    expect(live.label).toBe("News, Live, Channel 7, On now · Morning");
    expect(live.target).toEqual({ name: "LivePlayer", params: { channelId: "c1" } });
  });

  it.each([
    [matched("name", "مقهى"), "Title · مقهى"],
    [
      matched("episode", "Rain", { episode: { id: "e", seasonNumber: 2, number: 5 } }),
      "Episode · S2 E5 · Rain",
    ],
    [matched("episode", "Rain"), "Episode · S1 E1 · Rain"],
  ])("of %o reads %s", (reason, line) => expect(reasonText(reasonLine(reason, "Café", t))).toBe(line));

  it("of the trending list begins with its rank", () => {
    const rows = trendingRows({ items: [{ ...film, rank: 4 }, channel as never] }, t);
    expect(rows.map(({ rank, label }) => [rank, label.split(",")[0]])).toEqual([
      [4, "4. Café"],
      [2, "2. News"],
    ]);
  });
});

it.each([
  ["lorem ipsum ".repeat(8), /^…(lorem|ipsum) .*…$/],
  ["Hind restores old ", /^Hind restores old harbour .*…$/],
])("shows a long text around what matched, from a word on: %s", (before, shown) => {
  const text = `${before}harbour ${"dolor sit ".repeat(8)}`;
  const start = before.length;
  const cut = snippet(text, { start, end: start + 7 });
  expect(cut.text).toMatch(shown);
  expect(splitHighlight(cut.text, cut.highlight)[1]).toBe("harbour");
});

it("shows a text whole whose highlight lies outside", () => {
  expect(splitHighlight("short", { start: 2, end: 9 })).toEqual(["short", "", ""]);
});

it.each([
  ["en", 1, "1 result"],
  ["en", 2, "2 results"],
  ["ar", 2, "نتيجتان"],
  ["ar", 103, "103 نتائج"],
  ["ar", 11, "11 نتيجة"],
] as const)("counts in %s: %i", (locale, total, count) => {
  expect(countLine(total, { type: "all", lang: "any" }, locale, translator(locale))).toEqual({ count });
});

it("offers filters for what there is", () => {
  const facets: SearchFacets = {
    type: [{ value: "special", count: 1 }],
    genre: [],
    year: [],
    originalLanguage: [{ value: "de", count: 1 }],
  };
  const types = (given?: SearchFacets) => typeOptions(given, { type: "all" }, t).map(({ value }) => value);
  expect([types().includes("special"), types(facets).includes("special")]).toEqual([false, true]);
  const labels = langOptions(facets, { lang: "fr" }, t).map(({ label }) => label);
  expect(labels).toEqual(["Any", "Arabic", "English", "DE", "French"]);
});

it("makes tiles of genres and of titled sections with titles", () => {
  const section = (more: Partial<ScreenSection>): ScreenSection => ({
    id: "s",
    type: "rail",
    title: "Short",
    personal: false,
    items: [film],
    ...more,
  });
  const genre = { kind: "genre", id: "drama", name: "Drama", count: 3 } as const;
  const sections = [
    section({
      type: "chips",
      items: [genre, { ...genre, id: "crime", artwork: { hero16x9: { url: "u" } } }],
    }),
    section({}),
    section({ id: "own", personal: true }),
    section({ id: "untitled", title: "" }),
    section({ id: "channels", items: [channel] }),
  ];
  expect(browseTiles({ sections })).toEqual([
    { id: "drama", label: "Drama", query: "Drama" },
    { id: "crime", label: "Drama", query: "Drama", image: { url: "u" }, nameOverImage: true },
    { id: "s", label: "Short", titles: [film] },
  ]);
});

it("takes out a recent search however it was written", () => {
  const items = [
    { query: "Star  Wars ", at: "" },
    { query: "rain", at: "" },
  ];
  expect(withoutRecent(items, "star wars")).toEqual([items[1]]);
});
