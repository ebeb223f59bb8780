/*
 * Checks that time since the answer is added to the service's time, and that an unreadable answer
 * gives the local time.
 */
import { expect, test } from "vitest";
import { serverClock } from "./server-clock";

test("the service's clock goes on from its answer, and never back", () => {
  const answered = Date.parse("2026-03-10T10:00:00Z");
  expect(serverClock("2026-03-10T10:00:00Z", 5000, 8000)).toBe(answered + 3000);
  expect(serverClock("2026-03-10T10:00:00Z", 5000, 1000)).toBe(answered);
  expect(serverClock("soon", 5000, 8000)).toBe(8000);
});
