import { expect, test } from "vitest";
import { sideNavItems } from "./side-nav-items";
import { sideNavLayout, tabShift } from "./side-nav-layout";

test.each([
  {
    width: 1920,
    collapsed: 184,
    expanded: 420,
    item: 64,
    icon: 32,
    itemPad: 16,
    contentOffset: 120,
    home: -64,
  },
  {
    width: 1280,
    collapsed: 123,
    expanded: 280,
    item: 43,
    icon: 21,
    itemPad: 11,
    contentOffset: 48,
    home: -75,
  },
  { width: 960, collapsed: 92, expanded: 210, item: 32, icon: 16, itemPad: 8, contentOffset: 12, home: -80 },
])("at $width the rail is $collapsed wide and Home begins $home from it", ({ width, home, ...measures }) => {
  const layout = sideNavLayout({ width });
  expect(layout).toMatchObject(measures);
  expect(tabShift("Home", layout)).toBe(home);
  expect(tabShift("Search", layout)).toBe(8);
});

test("a window without a width or wider than the board has the board's measures", () => {
  expect(sideNavLayout({ width: 0 })).toEqual(sideNavLayout({ width: 1920 }));
  expect(sideNavLayout({ width: 3840 })).toEqual(sideNavLayout({ width: 1920 }));
});

test("items keep their places when others are left out", () => {
  const places = sideNavItems(["Home", "Live", "Downloads", "Account"]).map(({ id, index }) => [id, index]);
  expect(places).toEqual([
    ["profile", 0],
    ["home", 2],
    ["live", 3],
  ]);
});
