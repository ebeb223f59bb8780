import { expect, test } from "vitest";
import { createHoldTracker, holdStep } from "./hold-tracker";

test("a hold covers more cards the longer it lasts", () => {
  expect([999, 1000, 2499, 2500].map((ms) => holdStep(ms))).toEqual([1, 2, 2, 4]);
  expect(holdStep(5, [{ afterMs: 0, step: 0 }])).toBe(1);
  const { move } = createHoldTracker();
  const steps = Array.from({ length: 27 }, (_, repeat) => move("end", 100 * repeat).step);
  expect([steps.indexOf(2), steps.indexOf(4)]).toEqual([10, 25]);
});

test("a pause, a turn, a reset or a clock set back ends a hold", () => {
  const hold = createHoldTracker();
  const held = (direction: string, at: number) => hold.move(direction, at).held;
  expect([held("end", 0), held("end", 150), held("end", 301)]).toEqual([false, true, false]);
  expect([held("start", 310), held("start", 320), held("start", 315)]).toEqual([false, true, false]);
  hold.reset();
  expect(held("start", 320)).toBe(false);
});
