/*
 * Checks that repeated turns collapse into one, that listeners hear only real changes, and that
 * the list stays within its limit.
 */
import { beforeEach, expect, test, vi } from "vitest";
import {
  lockRecord,
  onOrientationRecord,
  recordTurn,
  resetOrientationRecord,
  turnOf,
  turnRecord,
} from "./orientation-record";

beforeEach(resetOrientationRecord);

test("keeps each turn once, the last forty of them", () => {
  const listener = vi.fn();
  const stop = onOrientationRecord(listener);
  const sizes = [
    { width: 390, height: 844 },
    { width: 400, height: 400 },
    { width: 844, height: 390 },
    { width: 390, height: 844 },
  ];
  for (const size of sizes) recordTurn(turnOf(size));
  // The square counts as portrait and so repeats the entry before it. Four sizes give three turns
  // and three notifications.
  expect(turnRecord()).toBe("portrait landscape portrait");
  expect(listener).toHaveBeenCalledTimes(3);
  stop();

  // Starts with landscape because the last entry is portrait, so all 41 are recorded. With the
  // three before, 44 entries are cut to 40.
  for (let turn = 0; turn < 41; turn += 1) recordTurn(turn % 2 === 0 ? "landscape" : "portrait");
  expect(turnRecord().split(" ")).toHaveLength(40);
  expect(lockRecord()).toBe("none");
});
