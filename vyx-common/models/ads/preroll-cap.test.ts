import { expect, it } from "vitest";
import { createFakeClock } from "../memory-ports";
import { createPrerollCap } from "./preroll-cap";

const MINUTE = 60_000;

it("lets an episode that follows by itself open with an ad after ten minutes of content", () => {
  const clock = createFakeClock();
  const cap = createPrerollCap(clock);
  expect(cap.allows(true)).toBe(true);
  cap.watching(true);
  cap.played();
  clock.advance(5 * MINUTE);
  cap.watching(false);
  clock.advance(60 * MINUTE);
  expect([cap.allows(true), cap.allows(false)]).toEqual([false, true]);
  cap.watching(true);
  cap.watching(true);
  clock.advance(5 * MINUTE);
  expect(cap.allows(true)).toBe(true);
});
