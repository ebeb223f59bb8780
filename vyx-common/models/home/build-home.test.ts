import "../../brand/pandovira";
import { describe, expect, it } from "vitest";
import { translator } from "../../i18n";
import type { AudienceScreen, GenreItem, PersonalRow, ScreenSection, ShortItem, TitleItem } from "../content";
import { buildHome, type HomeOptions } from "./build-home";
import type { HomeBlock } from "./home-block";

const title = (id: string, genres: readonly string[] = [], more: Partial<TitleItem> = {}): TitleItem => ({
  kind: "title",
  id,
  titleKind: "film",
  name: `Film ${id}`,
  rating: "12",
  maturityRank: 2,
  kidsSafe: false,
  genres,
  artwork: {},
  ...more,
});

const genre = (id: string, name: string): GenreItem => ({ kind: "genre", id, name, count: 1 });

const short = (id: string, linkedTitleId?: string): ShortItem => ({
  kind: "short",
  id,
  name: id,
  durationSec: 65,
  hlsUrl: "",
  artwork: {},
  ...(linkedTitleId !== undefined && { linkedTitleId }),
});

const section = (type: ScreenSection["type"], more: Partial<ScreenSection> = {}): ScreenSection => ({
  id: type,
  type,
  title: `Title of ${type}`,
  personal: false,
  items: [],
  ...more,
});

const hero = section("hero", {
  items: [title("h1", ["drama"], { synopsis: "  " }), title("h2", ["comedy"], { tagline: "New" })],
});
const chips = section("chips", { items: [genre("drama", "Drama"), genre("comedy", "Comedy")] });
const rail = section("rail", { items: [title("a", ["drama"]), title("b", ["comedy"])] });
const mine = section("continue", { personal: true, rowKey: "continue" });

function build(sections: readonly ScreenSection[], more: Partial<HomeOptions & { audience: string }> = {}) {
  const { audience = "adult", ...options } = more;
  const screen = { audience, sections } as AudienceScreen;
  return buildHome({
    screen,
    rows: {},
    genre: null,
    locale: "en",
    t: translator("en"),
    nowMs: 0,
    ...options,
  });
}

const kinds = (blocks: readonly HomeBlock[]) => blocks.map(({ kind }) => kind);
const cards = (block: HomeBlock | undefined) =>
  block?.kind === "rail" ? block.rail.items.map(({ id }) => id) : undefined;

it("opens Arabic screens with their chips", () => {
  expect(kinds(build([hero, chips, rail]))).toEqual(["hero", "chips", "rail"]);
  expect(kinds(build([hero, chips, rail], { locale: "ar" }))).toEqual(["chips", "hero", "rail"]);
});

it("leaves out what the hero lacks", () => {
  const [block] = build([hero]);
  expect(block).toEqual({
    kind: "hero",
    id: "hero",
    hero: {
      title: "Film h1",
      meta: "Film",
      badges: ["12"],
      primary: { label: "Play", target: { name: "Player", params: { titleId: "h1" } } },
      titleTarget: { name: "Title", params: { titleId: "h1" } },
    },
  });
});

describe("a chosen genre", () => {
  it("filters the hero, the rails and the personal rows", () => {
    const rows = {
      continue: { status: "ready", row: { items: rail.items as TitleItem[], total: 2 } },
    } as const;
    const blocks = build([hero, chips, rail, mine], { genre: "comedy", rows });
    expect(blocks[0]).toMatchObject({ hero: { eyebrow: "New", title: "Film h2" } });
    expect(blocks[1]).toMatchObject({
      chips: [{ selected: false }, { selected: false }, { selected: true }],
    });
    expect(blocks.slice(2).map(cards)).toEqual([["b"], ["b"]]);
  });

  it("hides what has no titles yet and says when nothing is left", () => {
    const down = section("top10", { unavailable: true });
    const channels = section("channels", { items: [] });
    expect(kinds(build([mine, down, chips, channels]))).toEqual([
      "row-loading",
      "section-unavailable",
      "chips",
    ]);
    const blocks = build([mine, down, chips, rail], { genre: "war" });
    expect(kinds(blocks)).toEqual(["chips", "filter-empty"]);
    expect(blocks[1]).toMatchObject({ genre: "war" });
    expect(build([chips], { genre: "drama" })[1]).toMatchObject({ genre: "Drama" });
  });

  it("isn't answered by shorts alone", () => {
    const shorts = section("shorts", { items: [short("s1", "a"), short("s2"), short("s3", "gone")] });
    const titles = section("chips", { items: [genre("drama", "Drama"), title("a", ["drama"])] });
    const blocks = build([titles, shorts], { genre: "drama" });
    expect(kinds(blocks)).toEqual(["chips", "rail", "filter-empty"]);
    expect(cards(blocks[1])).toEqual(["s1"]);
    expect(kinds(build([shorts], { shortsOn: false }))).toEqual([]);
  });
});

it("builds sections without items, as personal ones are", () => {
  const bare = ({ type, personal, rowKey }: ScreenSection) =>
    ({ id: type, type, title: "", personal, rowKey }) as ScreenSection;
  const row = { items: [title("m1")], total: 1 } as PersonalRow;
  const rows = { continue: { status: "ready", row } } as const;
  const blocks = build([hero, chips, rail, bare(mine)], { rows });
  expect(kinds(blocks)).toEqual(["hero", "chips", "rail", "rail"]);
  expect(cards(blocks[3])).toEqual(["m1"]);
  const others = ["hero", "chips", "rail", "top10", "shorts", "live-now", "channels", "newer"];
  expect(build(others.map((type) => bare(section(type))))).toEqual([]);
});

describe("a personal row", () => {
  const row = { items: [title("a")], total: 1, basedOn: { name: "Nour" } };
  const because = section("because", { personal: true, rowKey: "because" });

  it.each([
    ["keeps its place while it loads", undefined, { kind: "row-loading", shape: "landscape-240" }],
    ["offers another try", { status: "error" }, { kind: "row-error", rowKey: "because" }],
    [
      "says what it follows from",
      { status: "ready", row },
      { kind: "rail", rail: { title: "Because you watched Nour" } },
    ],
    ["goes when it is empty", { status: "ready", row: { ...row, items: [] } }, undefined],
  ] as const)("%s", (_, state, expected) => {
    const [block] = build([because], { rows: { because: state } });
    if (expected) expect(block).toMatchObject(expected);
    else expect(block).toBeUndefined();
  });

  it("is none of a guest's", () => {
    expect(build([because, section("rail", { personal: true })], { audience: "signed-out" })).toEqual([]);
  });
});

it("keeps from a child what their newest rules do", () => {
  const row = { rowKey: "continue", total: 2, items: [title("a"), title("b")] };
  const shorts = section("shorts", { items: [short("s1", "gone"), short("s2", "b"), short("s3")] });
  const blocks = build([hero, rail, mine, shorts], {
    rows: { continue: { status: "ready", row } },
    isKeptBack: (id) => ["h1", "a", "gone"].includes(id),
  });
  expect(blocks[0]).toMatchObject({ hero: { title: "Film h2" } });
  expect(blocks.slice(1).map(cards)).toEqual([["b"], ["b"], ["s2", "s3"]]);
});

it("orders the top ten by rank, under its own name", () => {
  const items = [
    title("third", [], { rank: 3 }),
    title("first", [], { rank: 1 }),
    title("second", [], { rank: 2 }),
  ];
  const [block] = build([section("top10", { items, cardSize: "square" })]);
  expect(block).toMatchObject({ rail: { title: "Top 10", shape: "top10", testID: "section-top10" } });
  expect(cards(block)).toEqual(["first", "second", "third"]);
});
