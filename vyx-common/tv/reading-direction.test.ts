import { expect, test } from "vitest";
import { inlineStep, mirrorAction, moveAlong, nativeScrollX, onScreenOrder } from "./reading-direction";

test.each([
  ["to the next", [3, 1, "focusRight", "ltr"], 2],
  ["mirrored", [3, 1, "focusRight", "rtl"], 0],
  ["not mirrored on a time line", [3, 1, "focusRight", "rtl", "ltr"], 2],
  ["not beyond the last", [3, 2, "focusRight", "ltr"], null],
  ["not before the first", [3, 0, "focusLeft", "ltr"], null],
  ["not by another key", [3, 1, "focusDown", "ltr"], null],
  ["not from outside", [3, 3, "focusLeft", "ltr"], null],
  ["not in an empty row", [0, 0, "focusRight", "ltr"], null],
  ["by several, held at the end", [10, 8, "focusRight", "ltr", "reading", 4], 9],
  ["by one at least", [10, 8, "focusLeft", "ltr", "reading", 0], 7],
] as const)("moves %s", (_, [length, index, action, direction, order, step], target) => {
  expect(moveAlong(length, index, action, direction, order, step)).toBe(target);
});

test.each([
  [120, 500, 380, 120],
  [600, 500, 0, 500],
  [120, -40, 0, 0],
])("offset %i of %i", (offset, largest, fromLeft, fromStart) => {
  expect(nativeScrollX(offset, largest, "rtl", "left")).toBe(fromLeft);
  expect(nativeScrollX(offset, largest, "rtl", "start")).toBe(fromStart);
  expect(nativeScrollX(offset, largest, "ltr", "left")).toBe(fromStart);
});

test("keys and items are mirrored right to left", () => {
  expect([mirrorAction("focusLeft"), mirrorAction("focusRight"), mirrorAction("back")]).toEqual([
    "focusRight",
    "focusLeft",
    "back",
  ]);
  expect([inlineStep("focusLeft", "rtl"), inlineStep("focusLeft", "rtl", "ltr")]).toEqual([1, -1]);
  expect([onScreenOrder([1, 2], "rtl"), onScreenOrder([1, 2], "rtl", "ltr")]).toEqual([
    [2, 1],
    [1, 2],
  ]);
});
