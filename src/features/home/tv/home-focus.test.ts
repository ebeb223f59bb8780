import { expect, test, vi } from "vitest";
import type { HomeHero } from "vyx-common/models/home";
import { createInitialFocus, walksSideNav } from "../../../tv/initial-focus";
import { homeBackHandler } from "./home-back";
import type { HomeFocusTarget } from "./home-focus-target";

const card: HomeFocusTarget = { target: "railItem", row: 0, col: 4 };
const to = { label: "", target: { name: "Title" } } as const;
const playable = { primary: to } as unknown as HomeHero;

function pressBack(hero: HomeHero | undefined, focused: HomeFocusTarget | null, navOpen = false) {
  const focusTo = vi.fn((_to: HomeFocusTarget) => true);
  const focusNav = vi.fn(() => true);
  const handler = homeBackHandler({
    layout: () => ({ hero, rows: [], initial: null }),
    current: () => focused,
    focusTo,
    focusNav,
    navOpen: () => navOpen,
  });
  expect(handler("select")).toBe(false);
  if (!handler("back")) return "not taken";
  return focusNav.mock.calls.length > 0 ? "navigation" : focusTo.mock.calls[0]?.[0].target;
}

test.each([
  ["a card", playable, card, "heroPlay"],
  ["nothing yet", playable, null, "heroPlay"],
  ["a card below a hero without Play", {} as HomeHero, card, "heroMyList"],
  ["a card without a hero", undefined, card, "navigation"],
  ["Play", playable, { target: "heroPlay" } as const, "navigation"],
  ["the pill", playable, { target: "livePill" } as const, "navigation"],
])("Back from %s", (_, hero, focused, leadsTo) => {
  expect(pressBack(hero, focused)).toBe(leadsTo);
  expect(pressBack(hero, focused, true)).toBe("not taken");
});

test("initial focus is asked for until it is reached or the viewer takes over", () => {
  let keys = 5;
  const guard = createInitialFocus(() => keys);
  keys += 1;
  expect([guard.held, guard.shouldAsk("a"), guard.done("a")]).toEqual([false, true, false]);
  guard.focused("a");
  expect([guard.shouldAsk("a"), guard.done("a"), guard.shouldAsk("b")]).toEqual([false, true, true]);
  keys += 1;
  expect([guard.held, guard.shouldAsk("b"), guard.done("b")]).toEqual([true, false, true]);

  const acted = createInitialFocus(() => keys);
  acted.viewerActed();
  expect([acted.held, acted.shouldAsk("a")]).toEqual([true, false]);
});

test.each([
  { isOpen: false, isRtl: false, walks: ["focusLeft", "back"] },
  { isOpen: false, isRtl: true, walks: ["focusRight", "back"] },
  { isOpen: true, isRtl: false, walks: ["focusUp", "focusDown", "focusLeft", "back"] },
])("$walks walk the side navigation", ({ walks, ...sideNav }) => {
  const keys = ["focusUp", "focusDown", "focusLeft", "focusRight", "select", "playPause", "back"] as const;
  expect(keys.filter((key) => walksSideNav(key, sideNav))).toEqual(walks);
});
