import { expect, test } from "vitest";
import { revealOffset } from "./reveal-offset";

const page = { boxY: 0, boxH: 800, pageY: 1000, pageH: 800, gap: 16, covered: 0 };

test.each([
  ["a card in view stays", { cardY: 500, cardH: 200 }, null],
  ["a card that ends at the gap stays", { cardY: 584, cardH: 200 }, null],
  ["a card below moves up just far enough", { cardY: 700, cardH: 200 }, 1116],
  ["a card longer than the page keeps its top", { cardY: 100, cardH: 900 }, 1084],
  ["what covers the page's end counts", { cardY: 500, cardH: 200, covered: 100 }, 1016],
  ["a page without a height is as high as the screen", { cardY: 700, cardH: 200, pageH: 0 }, 1116],
])("%s", (_, more, offset) => {
  expect(revealOffset({ ...page, ...more })).toBe(offset);
});
