import { expect, it } from "vitest";
import { createFakeTimers } from "vyx-common/models/memory-ports";
import { createWatchCount } from "./watch-count";

it("counts for whoever began to watch, while the picture moves", () => {
  const timers = createFakeTimers();
  const counted: [string | null, number][] = [];
  let watcher = "noor";
  const count = createWatchCount({
    timers,
    watcher: () => watcher,
    watched: (profileId, sec) => counted.push([profileId, sec]),
  });
  count(false);
  timers.advance(30_000);
  count(true);
  count(true);
  timers.advance(12_000);
  watcher = "omar";
  count(false);
  timers.advance(30_000);
  expect(counted).toEqual([
    ["noor", 10],
    ["noor", 2],
  ]);
  expect(timers.pending()).toBe(0);
});
