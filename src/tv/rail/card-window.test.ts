import { expect, test } from "vitest";
import { mountedCards, sameCards, stepTowards } from "./card-window";
import { railScrollX } from "./scroll-offset";

const WIDTH = 1920;
const STEP = 424;
const SHOWN = Math.ceil(WIDTH / STEP);
const LONGEST_JUMP = 4;

test("wherever focus is, the cards on screen and those within a jump are mounted", () => {
  for (const count of [1, 4, 12, 60]) {
    for (let col = 0; col < count; col += 1) {
      const { from, to } = mountedCards(col, count, SHOWN);
      const track = { count, itemWidth: 400, gap: 24, padding: 96, viewport: WIDTH };
      const offset = railScrollX({ ...track, col });
      const firstSeen = Math.max(0, Math.floor((offset - 96) / STEP));
      const lastSeen = Math.min(count - 1, Math.floor((offset + WIDTH - 96) / STEP));
      expect(from).toBeLessThanOrEqual(Math.min(firstSeen, Math.max(0, col - LONGEST_JUMP)));
      expect(to).toBeGreaterThan(Math.max(lastSeen, Math.min(count - 1, col + LONGEST_JUMP)));
      expect(to - from).toBeLessThanOrEqual(SHOWN + 4 * LONGEST_JUMP);
    }
  }
});

test("cards come two at a time, and the old ones go at once", () => {
  let now = { from: 0, to: 8 };
  const wanted = { from: 4, to: 13 };
  const steps = [];
  while (!sameCards(now, wanted)) {
    now = stepTowards(now, wanted);
    steps.push([now.from, now.to]);
  }
  expect(steps).toEqual([
    [4, 10],
    [4, 12],
    [4, 13],
  ]);
  expect(stepTowards({ from: 4, to: 8 }, { from: 1, to: 8 })).toEqual({ from: 2, to: 8 });
  expect(stepTowards({ from: 0, to: 8 }, { from: 40, to: 48 })).toEqual({ from: 40, to: 48 });
});
