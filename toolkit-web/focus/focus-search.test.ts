/*
 * Checks searchFocus and nearest on plain boxes, without a page. Expected values are indexes into
 * the candidates, −1 where none qualifies.
 */
import { expect, test } from "vitest";
import { type Box, type Direction, nearest, searchFocus } from "./focus-search";

const box = (left: number, top: number, width = 100, height = 100): Box => ({
  left,
  top,
  right: left + width,
  bottom: top + height,
});

const from = box(500, 500);

test.each<[name: string, direction: Direction, expected: number, candidates: Box[]]>([
  ["the nearest ahead", "right", 1, [box(900, 500), box(700, 500), box(300, 500)]],
  ["nothing behind or beside", "up", -1, [box(500, 700), box(700, 500), from]],
  ["sideways, what lies in the beam before what is closer", "left", 0, [box(0, 500), box(380, 390)]],
  ["what overlaps but reaches farther", "down", 0, [box(480, 560)]],
  ["up and down, the next row though it is shorter", "down", 0, [box(0, 620), box(500, 1100)]],
  ["up and down, the beam before a closer control in the same row", "up", 1, [box(610, 380), box(500, 370)]],
  ["nothing that isn't shown", "left", 1, [box(0, 0, 0, 0), box(0, 0)]],
])("finds %s", (_, direction, expected, candidates) => {
  expect(searchFocus(direction, from, candidates)).toBe(expected);
});

// The wide box is 20 away but its middle 910 aside: 13 · 20² + 910² = 833300. The other is 200
// away and straight below: 13 · 200² = 520000, so it wins. Both lie in the beam, which therefore
// decides nothing.
test("a wide zone is as far to the side as its middle", () => {
  expect(searchFocus("down", box(0, 500), [box(0, 620, 1920), box(0, 800)])).toBe(1);
});

test("the nearest control may lie in any direction", () => {
  // The gaps are 400, 20 and 50, measured between edges.
  expect(nearest(from, [box(0, 500), box(620, 500), box(500, 650)])).toBe(1);
  expect(nearest(from, [])).toBe(-1);
});
