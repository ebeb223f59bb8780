import { beforeEach, expect, test, vi } from "vitest";
import type { CardItem } from "vyx-common/models/home";
import type { FocusView } from "../../../tv/focus-target";
import { focusIndex, type HomeFocusTarget } from "./home-focus-target";
import type { TvHomeLayout, TvRailRow } from "./home-layout";
import { createRailController } from "./rail-controller";

/** Two episodes of each series. */
const episode = (col: number): CardItem => ({
  id: `series-${Math.floor(col / 2)}`,
  title: `Episode ${col}`,
  target: { name: "Player", params: { titleId: `episode-${col}` } },
});

const rail = (id: string, count: number): TvRailRow => ({
  kind: "rail",
  id,
  sectionType: "rail",
  title: id,
  shape: "landscape-240",
  items: Array.from({ length: count }, (_, col) => episode(col)),
  testID: id,
});
const layout: TvHomeLayout = { rows: [rail("top", 10), rail("next", 60)], initial: null };

const card = (row: number, col: number): HomeFocusTarget => ({ target: "railItem", row, col });

function railWithout(col: number): TvRailRow {
  const row = rail("next", 60);
  return { ...row, items: row.items.toSpliced(col, 1) };
}

let nowMs = 0;
let rtl = false;
const page = { scrollTo: vi.fn() };
const track = { scrollTo: vi.fn() };
const focus = vi.fn((_view: FocusView) => true);

function createHome() {
  const controller = createRailController({
    gap: 24,
    padding: 96,
    inset: 64,
    now: () => nowMs,
    rtl: () => rtl,
    focus,
  });
  controller.pageRef(page);
  controller.pageViewport(1080);
  controller.pageContent(3000);
  controller.rowLayout("top", 600, 381);
  controller.rowLayout("next", 1013, 381);
  for (const { id } of layout.rows) {
    controller.trackRef(id, track);
    controller.trackWidth(id, 1920);
  }
  for (let col = 0; col < 60; col += 1)
    controller.nodeRef(card(1, col), null)({ col } as unknown as FocusView);
  return controller;
}

beforeEach(() => {
  vi.clearAllMocks();
  nowMs = 0;
  rtl = false;
});

test("page and rail follow focus", () => {
  const home = createHome();
  home.focused(layout, card(1, 3));
  expect(page.scrollTo.mock.calls).toEqual([[{ y: 378, animated: true }]]);
  expect(track.scrollTo.mock.calls).toEqual([[{ x: 1272, animated: true }]]);
  expect(home.focus()).toEqual(card(1, 3));

  home.focused(layout, { target: "heroPlay" });
  home.focused(layout, { target: "heroMyList" });
  home.focused(layout, card(0, 0));
  expect(page.scrollTo.mock.calls.slice(1)).toEqual([[{ y: 0, animated: true }]]);
});

test("right to left, offsets count from the other end", () => {
  rtl = true;
  createHome().focused(layout, card(0, 3));
  expect(track.scrollTo).toHaveBeenCalledWith({ x: 1216, animated: true });
});

test("a rail waits for its width, a row for its box", () => {
  const home = createRailController({ gap: 24, padding: 96, inset: 64 });
  home.pageRef(page);
  home.trackRef("top", track);
  home.focused(layout, card(0, 1));
  expect(track.scrollTo).not.toHaveBeenCalled();
  home.trackWidth("top", 1920);
  home.focused(layout, card(0, 2));
  expect(track.scrollTo).toHaveBeenCalledOnce();
  expect(page.scrollTo).not.toHaveBeenCalled();
});

test("a row that took focus before the page was measured is shown once it is", () => {
  const home = createRailController({ gap: 24, padding: 96, inset: 64 });
  home.pageRef(page);
  home.sync(layout);
  home.rowLayout("next", 1013, 381);
  home.focused(layout, card(1, 0));
  home.pageViewport(1080);
  expect(page.scrollTo).not.toHaveBeenCalled();
  home.pageContent(3000);
  expect(page.scrollTo.mock.calls).toEqual([[{ y: 378, animated: false }]]);
});

test("a key during a long scroll goes by where the page will come to rest", () => {
  const home = createHome();
  home.focused(layout, card(1, 0));
  home.focused(layout, { target: "heroPlay" });
  home.pageScrolled(378);
  nowMs = 100;
  home.focused(layout, card(1, 0));
  expect(page.scrollTo.mock.calls.map(([{ y }]) => y)).toEqual([378, 0, 378]);

  // What moved it afterwards counts again.
  nowMs = 5000;
  home.pageScrolled(0);
  home.focused(layout, card(1, 1));
  expect(page.scrollTo).toHaveBeenLastCalledWith({ y: 378, animated: true });
  expect(page.scrollTo).toHaveBeenCalledTimes(4);
});

test("a card that comes to another place keeps focus, and is shown there", () => {
  const home = createHome();
  home.sync(layout);
  home.focused(layout, card(1, 40));
  const [top, next] = [rail("top", 10), rail("next", 60)];
  const items = [40, 0, 1, 2].map((col) => next.items[col] as CardItem);
  expect(home.focusedCol("next", items)).toBe(0);
  expect(home.focusedCol("top", top.items)).toBeUndefined();

  home.sync({ ...layout, rows: [top, rail("new", 5), next] });
  home.sync({ ...layout, rows: [top, rail("new", 5), { ...next, items }] });
  expect(home.focus()).toEqual(card(2, 0));
  expect(track.scrollTo).toHaveBeenLastCalledWith({ x: 0, animated: false });
});

test.each([
  ["a card", card(1, 3), [layout.rows[0], railWithout(3)], card(1, 3)],
  ["the last card", card(1, 59), [layout.rows[0], railWithout(59)], card(1, 58)],
  ["a row", card(0, 3), [layout.rows[1]], card(0, 0)],
])("%s that goes away leaves focus to what takes its place", (_, gone, rows, next) => {
  const home = createHome();
  home.sync(layout);
  home.focused(layout, gone);
  const heir = {} as FocusView;
  home.nodeRef(next, null)(heir);
  const changed = { ...layout, rows: rows as TvRailRow[] };
  expect(home.sync(changed)).toBe(heir);
  expect(home.focus()).toEqual(next);
  expect(home.sync({ ...changed })).toBeUndefined();
});

type Home = ReturnType<typeof createHome>;

/** Holds Right: the engine moves by one card at each repeat. Returns where focus rests after each. */
function holdRight(home: Home, untilMs: number) {
  const rests: number[] = [];
  let col = 0;
  const take = (next: number) => {
    col = next;
    home.focused(layout, card(1, col));
  };
  focus.mockImplementation((view) => {
    take((view as unknown as { col: number }).col);
    return true;
  });
  take(0);
  for (; nowMs <= untilMs; nowMs += 100) {
    if (col < 59) take(col + 1);
    rests.push(col);
  }
  return rests;
}

test("a held key hurries along the rail without animation, and stops at its end", () => {
  const rests = holdRight(createHome(), 4000);
  expect(rests.slice(8, 13)).toEqual([9, 10, 12, 14, 16]);
  expect(rests.slice(23, 28)).toEqual([38, 40, 44, 48, 52]);
  expect(rests.at(-1)).toBe(59);
  const animated = track.scrollTo.mock.calls.map(([to]) => to.animated);
  expect(animated.slice(0, 3)).toEqual([true, true, false]);
  expect(animated.slice(3)).not.toContain(true);
});

function waitAMoment() {
  nowMs += 200;
}

test.each([
  ["a pause", waitAMoment],
  ["another row", (home: Home) => home.focused(layout, card(0, 0))],
])("%s ends the hold", (_, pause) => {
  const home = createHome();
  holdRight(home, 1500);
  pause(home);
  focus.mockClear();
  home.focused(layout, card(1, 30));
  home.focused(layout, card(1, 31));
  expect(focus).not.toHaveBeenCalled();
});

test("a jump that fails leaves focus where it is", () => {
  const home = createHome();
  focus.mockReturnValue(false);
  home.focused(layout, card(1, 0));
  for (let col = 1; col <= 12; col += 1, nowMs += 100) home.focused(layout, card(1, col));
  expect(focus).toHaveBeenCalled();
  expect(home.focus()).toEqual(card(1, 12));
});

test("an element keeps its callback, and its view is found when it is asked for", () => {
  const home = createHome();
  const onInitial = vi.fn();
  const [first, second] = [card(1, 0), card(1, 1)];
  expect(home.nodeRef(first, null)).toBe(home.nodeRef(first, null));
  expect(home.nodeRef(first, first, onInitial)).toBe(home.nodeRef(first, first, onInitial));
  expect(home.nodeRef(first, first, onInitial)).not.toBe(home.nodeRef(first, second, onInitial));

  const view = {} as FocusView;
  const reference = home.targetOf(second);
  home.nodeRef(second, second, onInitial)(view);
  expect([reference.current, onInitial.mock.calls]).toEqual([view, [[view]]]);
  home.nodeRef(second, second, onInitial)(null);
  expect(reference.current).toBeNull();
  expect(focusIndex(second)).toBe("1.1");
});
