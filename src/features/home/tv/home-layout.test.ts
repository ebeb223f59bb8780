import { expect, test, vi } from "vitest";
import type { HomeBlock, HomeHero } from "vyx-common/models/home";
import type { FocusView } from "../../../tv/focus-target";
import { heroRefCallbacks, heroUpLink, NO_HERO_NODES } from "./hero-nodes";
import { focusIndex, type HomeFocusTarget, sameFocus } from "./home-focus-target";
import { rowFocusables, tvHomeLayout } from "./home-layout";

const to = { name: "Title", params: { titleId: "t" } } as const;

const heroOf = (title: string, more: Partial<HomeHero> = {}): HomeBlock => ({
  kind: "hero",
  id: title,
  hero: { title, meta: "", badges: [], titleTarget: to, ...more },
});
const primary = { label: "Play", target: to };
const chips: HomeBlock = {
  kind: "chips",
  id: "chips",
  label: "Filter",
  chips: [{ id: null, label: "All", selected: true }],
};
const railOf = (count: number): HomeBlock => ({
  kind: "rail",
  id: "new",
  sectionType: "rail",
  guide: false,
  rail: {
    id: "new",
    title: "New",
    shape: "portrait-128",
    items: Array.from({ length: count }, (_, index) => ({ id: `${index}`, title: "", target: to })),
  },
});
const state = { id: "mine", sectionType: "continue", title: "Mine", shape: "landscape-240" } as const;
const loading: HomeBlock = { kind: "row-loading", ...state };
const failed: HomeBlock = { kind: "row-error", rowKey: "continue", ...state };
const empty: HomeBlock = { kind: "filter-empty", id: "filter-empty", genre: "Drama" };

const play = { target: "heroPlay" };

test.each<[string, HomeBlock[], Parameters<typeof tvHomeLayout>[1], unknown]>([
  ["nothing", [], {}, null],
  ["the pill, alone", [], { livePill: true }, { target: "livePill" }],
  ["the first card, not the chips above it", [chips, railOf(3)], {}, { target: "railItem", row: 1, col: 0 }],
  ["a row's tile until the row is there", [loading, railOf(3)], {}, { target: "rowState", row: 0 }],
  ["past a rail without cards", [railOf(0), failed], {}, { target: "rowState", row: 1 }],
  ["a chip when there are no cards", [chips, empty], {}, { target: "chip", row: 0, col: 0 }],
  ["the way out of an empty filter", [empty], {}, { target: "filterAll" }],
  ["Play when there are no rows", [heroOf("A", { primary })], { livePill: true }, play],
  ["Play when the hero comes first", [heroOf("A", { primary }), railOf(3)], { heroFirst: true }, play],
  [
    "a card when that hero can't play",
    [heroOf("A"), railOf(3)],
    { heroFirst: true },
    { target: "railItem", row: 0, col: 0 },
  ],
])("initial focus: %s", (_, blocks, options, initial) => {
  expect(tvHomeLayout(blocks, options).initial).toEqual(initial);
});

test("the first hero is the home's, and no hero is a row", () => {
  const { hero, rows, livePill } = tvHomeLayout([heroOf("A"), chips, heroOf("B"), railOf(2), failed]);
  expect(hero?.title).toBe("A");
  expect(livePill).toBeUndefined();
  expect(rows.map(({ kind }) => kind)).toEqual(["chips", "rail", "unavailable"]);
  expect(rows[1]).toMatchObject({ title: "New", testID: "section-rail" });
  expect(rows[2]).toMatchObject({ state: "error", rowKey: "continue" });
  expect(rows.flatMap(rowFocusables).map(focusIndex)).toEqual(["0.0", "1.0", "1.1", 2]);
});

test("targets are the same by name and place", () => {
  const card: HomeFocusTarget = { target: "railItem", row: 1, col: 2 };
  expect(sameFocus(card, { ...card })).toBe(true);
  expect(sameFocus(card, { ...card, target: "chip" })).toBe(false);
  expect(sameFocus({ target: "heroPlay" }, { target: "heroPlay" })).toBe(true);
  expect(sameFocus(null, null)).toBe(false);
});

test("the hero's buttons are recorded once and keep focus on Up when nothing is above", () => {
  const view = {} as FocusView;
  const outer = vi.fn();
  let nodes = NO_HERO_NODES;
  const refs = heroRefCallbacks({ play: outer }, (update) => {
    nodes = update(nodes);
  });
  refs.play(view);
  const recorded = nodes;
  refs.play(view);
  expect(nodes).toBe(recorded);
  expect(nodes).toEqual({ play: view, myList: null, secondary: null });
  expect(outer).toHaveBeenCalledTimes(2);
  expect(heroUpLink(false, view)).toEqual({ up: { current: view } });
  expect(heroUpLink(true, view)).toBeUndefined();
  expect(heroUpLink(false, null)).toBeUndefined();
});
