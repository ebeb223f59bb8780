/*
 * Checks how a native start time becomes wall-clock time, and that the first content record is the
 * one kept. That record lives in the module, so it is cleared after each test.
 */
import { afterEach, expect, test, vi } from "vitest";
import {
  APP_START,
  contentStartupRecord,
  markContentStartup,
  nativeStartAt,
  onStartupChange,
  resetContentStartup,
} from "./startup";

afterEach(resetContentStartup);

/**
 * Puts `APP_START` at about 90 000 on the process clock, which reads 90 500.4 now. A start at 88
 * 000 is 2500.4 ms ago, which gives `APP_START` - 2000.4, rounded to `APP_START` - 2000.
 */
const now = APP_START + 500;
/** A process that began so many ms before `APP_START`, on a clock of its own. */
const startedBefore = (ms: number) => ({ now: () => 90_500.4, rnStartupTiming: { startTime: 90_000 - ms } });

test.each([
  { when: "told", clock: startedBefore(2000), at: APP_START - 2000 },
  { when: "too long ago", clock: startedBefore(60_001), at: APP_START },
  { when: "in the future", clock: startedBefore(-3000), at: APP_START },
  { when: "missing", clock: { now: () => 1 }, at: APP_START },
  { when: "0, as in a page", clock: { now: () => 1, rnStartupTiming: { startTime: 0 } }, at: APP_START },
  {
    when: "unreadable",
    clock: {
      now: () => 1,
      // Here reading the property throws, so the lookup has to stay inside the `try` of
      // `nativeStartAt`.
      get rnStartupTiming(): never {
        throw new Error("no module");
      },
    },
    at: APP_START,
  },
])("a native start that is $when", ({ clock, at }) => {
  expect(nativeStartAt(clock, now)).toBe(at);
});

test("the first content record stays and is told", () => {
  const listener = vi.fn();
  const unsubscribe = onStartupChange(listener);
  const record = { outcome: "fresh", waitedMs: 1, doneAfterMs: 2, nativeMs: 3 };
  markContentStartup(record);
  markContentStartup({ ...record, outcome: "offline" });
  // `toBe` compares identity: the first object itself is kept and the "offline" one dropped.
  expect(contentStartupRecord()).toBe(record);
  expect(listener).toHaveBeenCalledTimes(1);
  unsubscribe();
  // Without the reset the next record would be ignored, and the unchanged count would prove
  // nothing about `unsubscribe`.
  resetContentStartup();
  markContentStartup(record);
  expect(listener).toHaveBeenCalledTimes(1);
});
