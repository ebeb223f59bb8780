import { expect, it } from "vitest";
import { startPosition } from "./start-position";

it("starts where it is asked to, else where the title was left", () => {
  expect(startPosition(0, 300, 1000)).toBe(0);
  expect(startPosition(undefined, 300.4, 1000)).toBe(300);
  expect(startPosition(undefined, undefined, 0)).toBe(0);
  expect(startPosition(500, 300, 0)).toBe(500);
});

it("starts over from a stored place at the end, but not from where the viewer just was", () => {
  expect(startPosition(990, undefined, 1000)).toBe(0);
  expect(startPosition(989, undefined, 1000)).toBe(989);
  expect(startPosition(995, undefined, 1000, { stored: false })).toBe(995);
  // Its end still has to be played to be noticed.
  expect(startPosition(1000, undefined, 1000, { stored: false })).toBe(997);
});
