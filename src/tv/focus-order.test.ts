import { beforeEach, expect, test } from "vitest";
import { setDevice } from "../../toolkit-web/device";
import { defineFocusOrder } from "./focus-order";
import type { FocusDeclaration } from "./focus-order-problem";
import type { FocusView } from "./focus-target";
import { TV_SCREENS } from "./screens";

beforeEach(() => setDevice("tv"));

const { TvHome, TvFirstProfile, TvTitle } = TV_SCREENS;

test("targets are named after their screen", () => {
  expect(TvTitle.testID("play")).toBe("tv.TvTitle.play");
  expect(TvTitle.testID("episodeCard", 0)).toBe("tv.TvTitle.episodeCard.0");
  expect(() => TvHome.testID("hero" as "retry")).toThrow(
    'Focus order: TvHome has no focus target "hero"; declare it in src/tv/screens',
  );
});

test("only the initial item of a TV screen asks for focus", () => {
  const isPreferred = (item?: Parameters<typeof TvHome.target>[1]) =>
    "hasTVPreferredFocus" in TvHome.target("railItem", item);
  expect(isPreferred()).toBe(true);
  expect(isPreferred({ index: 2 })).toBe(false);
  expect(isPreferred({ index: 2, initialIndex: 2 })).toBe(true);
  expect(isPreferred({ index: "1.4", initialIndex: "1.4" })).toBe(true);
  expect(TvHome.target("retry")).toEqual({ testID: "tv.TvHome.retry" });

  setDevice("phone");
  expect(TvHome.target("railItem")).toEqual({ testID: "tv.TvHome.railItem" });
});

test("links lead to the views that carry their targets now", () => {
  const views = new Map([["save", {} as FocusView]]);
  const resolve = (id: string) => views.get(id);
  expect(TvFirstProfile.linkTargets("name")).toEqual({ down: { id: "colour", index: 0 } });
  expect(TvFirstProfile.linkTargets("save")).toEqual({});
  expect(TvFirstProfile.linksFor("colour", resolve)).toEqual({ down: views.get("save") });
  expect(TvFirstProfile.entryOf("colour", "down", resolve)).toEqual([views.get("save")]);
  expect(TvFirstProfile.entryOf("colour", "up", resolve)).toBeUndefined();
});

const GOOD: FocusDeclaration = { order: ["name", "colour", "save"], initial: "name" };

test.each([
  ["signIn", {}, 'screen name "signIn" must be PascalCase'],
  ["First", { order: [] }, "First declares no focus order"],
  ["First", { order: ["Play"] }, 'First: focus target "Play" must be camelCase'],
  ["First", { order: [7] }, 'First: focus target "7" must be camelCase'],
  ["First", { order: ["play", "play"] }, 'First: focus target "play" is declared twice'],
  ["First", { initial: "" }, "First declares no initial focus"],
  ["First", { initial: "hero" }, 'First: initial focus "hero" is not in its focus order'],
  ["First", { initialIndex: 1.5 }, "First: initialIndex must be a whole number"],
  ["First", { initialIndex: -1 }, "First: initialIndex must be a whole number"],
  ["First", { links: null }, "First: links must be an object"],
  ["First", { links: { hero: {} } }, 'First: link from "hero", which is not in its focus order'],
  ["First", { links: { save: "up" } }, 'First: links of "save" must be an object'],
  [
    "First",
    { links: { save: { left: "name" } } },
    'First: link "save" left: not a direction (up, down, start, end)',
  ],
  [
    "First",
    { links: { name: { down: "colour.x" } } },
    'First: link "name" down goes to "colour.x", which is not in its focus order',
  ],
  ["First", { links: { colour: { down: "colour.1" } } }, 'First: link "colour" down goes to itself'],
])("a screen %s with %o is refused", (screen, change, problem) => {
  const declaration = { ...GOOD, ...change } as FocusDeclaration;
  expect(() => defineFocusOrder(screen, declaration)).toThrow(`Focus order: ${problem}`);
});
