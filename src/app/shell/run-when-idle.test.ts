/*
 * Drives `runWhenIdle` on fake timers to show that chores run in order, one to a pause, and that
 * key presses delay them without losing one.
 */
import { afterEach, expect, test, vi } from "vitest";
import { noteRemoteKey } from "../../tv/remote";
import { PAUSE_MS, runWhenIdle } from "./run-when-idle";

afterEach(() => {
  vi.useRealTimers();
});

test("chores are done one at a time, and wait while the viewer presses keys", () => {
  vi.useFakeTimers();
  const done: string[] = [];
  runWhenIdle(["first", "second"].map((chore) => () => done.push(chore)));
  vi.advanceTimersByTime(PAUSE_MS);
  expect(done).toEqual(["first"]);

  // Ten presses 200 ms apart last 2000 ms, five whole pauses, yet each check finds a new key count
  // and starts over.
  for (let press = 0; press < 10; press += 1) {
    noteRemoteKey();
    vi.advanceTimersByTime(PAUSE_MS / 2);
  }
  expect(done).toEqual(["first"]);
  vi.advanceTimersByTime(2 * PAUSE_MS);
  expect(done).toEqual(["first", "second"]);
  expect(vi.getTimerCount()).toBe(0);
});
