import { expect, test } from "vitest";
import { columnsWithin } from "./columns-within";

const boxes = (...spans: [from: number, to: number][]) => spans.map(([x, to]) => ({ x, width: to - x }));

test.each([
  [
    "the cells that show, and one more on each side",
    boxes([0, 9], [10, 19], [20, 29], [30, 39], [40, 49]),
    20,
    30,
    [1, 4],
  ],
  ["the nearest cells around a gap", boxes([0, 9], [10, 19], [80, 89], [90, 99]), 30, 60, [1, 3]],
  ["the last cell before a gap until the end", boxes([0, 9], [10, 19]), 30, 60, [1, 2]],
  ["the first cell after a gap from the start", boxes([80, 89], [90, 99]), 0, 20, [0, 1]],
  ["a long cell and those above it", boxes([0, 90], [10, 11], [40, 50], [95, 99]), 30, 60, [0, 4]],
  ["nothing", [], 0, 10, [0, 0]],
])("finds %s", (_, row, from, to, columns) => {
  const found = columnsWithin(row, from, to);
  expect([found.from, found.to]).toEqual(columns);
});
