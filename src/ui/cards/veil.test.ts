import { expect, test } from "vitest";
import { veilRanks } from "./veil";

test("the cells of a veil vanish one by one, scattered", () => {
  const ranks = veilRanks(32);
  expect(ranks.slice(0, 8)).toEqual([7, 20, 1, 14, 27, 8, 21, 2]);
  expect(new Set(ranks).size).toBe(32);
});
