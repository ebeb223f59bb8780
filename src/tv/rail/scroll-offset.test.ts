import { expect, test } from "vitest";
import { pageScrollY, railContentWidth, railScrollX } from "./scroll-offset";

const TRACK = { count: 10, itemWidth: 400, gap: 24, padding: 96 };

test("a rail scrolls its focused card to the start, and no further than its end", () => {
  expect([10, 3, 0].map((count) => railContentWidth({ ...TRACK, count }))).toEqual([4408, 1440, 192]);
  const offsets = (count: number, cols: number[]) =>
    cols.map((col) => railScrollX({ ...TRACK, count, col, viewport: 1920 }));
  expect(offsets(10, [-1, 0, 3, 9, 12])).toEqual([0, 0, 1272, 2488, 2488]);
  expect(offsets(3, [0, 2])).toEqual([0, 0]);
  expect(offsets(0, [0])).toEqual([0]);
});

const PAGE = { current: 0, viewport: 1080, content: 5000, inset: 64 };

test.each([
  ["the first row with the header", { first: true, current: 900, top: 600, height: 381 }, 0],
  ["a low first row", { first: true, top: 700, height: 500, content: 3000 }, 636],
  ["a row below, as little as it takes", { top: 1013, height: 381 }, 378],
  ["a row in view, not at all", { top: 1013, height: 381, current: 500 }, 500],
  ["a row above, as little as it takes", { top: 1013, height: 381, current: 1000 }, 949],
  ["a row too high for the window, by its top", { top: 2000, height: 1000 }, 1936],
  ["not beyond the end", { top: 2000, height: 1000, content: 2500 }, 1420],
  ["a short page never", { top: 500, height: 300, content: 900 }, 0],
])("the page shows %s", (_, place, offset) => {
  expect(pageScrollY({ ...PAGE, ...place })).toBe(offset);
});
