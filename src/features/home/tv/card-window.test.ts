import { expect, it } from "vitest";
import { anchorOf, cardWindow } from "./card-window";

const COUNT = 60;
const IN_VIEW = 8;

it("always draws what is in view and the way on, wherever focus is", () => {
  for (let col = 0; col < COUNT; col += 1) {
    const { from, to } = cardWindow(COUNT, anchorOf(col), IN_VIEW);
    const firstInView = Math.min(col, COUNT - IN_VIEW);
    expect(from, `card ${col}`).toBeLessThanOrEqual(Math.max(0, firstInView - 1));
    // A held key leaps up to four cards on.
    expect(to, `card ${col}`).toBeGreaterThanOrEqual(Math.min(COUNT, firstInView + IN_VIEW + 4));
    expect(to - from).toBeLessThanOrEqual(IN_VIEW + 16);
  }
});

it("draws short rails whole", () => {
  expect(cardWindow(5, 0, IN_VIEW)).toEqual({ from: 0, to: 5 });
  expect(cardWindow(0, 0, IN_VIEW)).toEqual({ from: 0, to: 0 });
});
