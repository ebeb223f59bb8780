import { expect, it, vi } from "vitest";
import { createFakeTimers } from "vyx-common/models/memory-ports";
import { createListeners } from "vyx-common/models/ports";
import { createLandscapeLock } from "./landscape-lock";
import { createPortraitExit, PORTRAIT_WAIT_MS } from "./portrait-exit";

it("turns the window once with the first picture, and back once", () => {
  const [lock, restore] = [vi.fn(), vi.fn()];
  const window = createLandscapeLock(lock, restore);
  for (const status of ["loading", "vod", "failed", "loading", "live"]) window.onLoad(status);
  window.onLeave();
  window.onLeave();
  window.onLoad("vod");
  expect([lock.mock.calls.length, restore.mock.calls.length]).toEqual([1, 1]);

  const nextEpisodes = createLandscapeLock(lock, restore);
  nextEpisodes.handOver();
  nextEpisodes.onLeave();
  expect(restore).toHaveBeenCalledOnce();
});

it("leaves once the window stands upright, or after a moment", () => {
  const timers = createFakeTimers();
  const turns = createListeners();
  const go = vi.fn();
  let isPortrait = true;
  const exit = createPortraitExit({ isPortrait: () => isPortrait, onPortrait: turns.add }, timers);
  exit.hold(go);
  expect(go).toHaveBeenCalledTimes(1);

  isPortrait = false;
  exit.hold(go);
  exit.hold(go);
  expect([exit.waiting(), go.mock.calls.length]).toEqual([true, 1]);
  turns.emit();
  timers.advance(PORTRAIT_WAIT_MS);
  expect([exit.waiting(), go.mock.calls.length]).toEqual([false, 2]);

  exit.hold(go);
  timers.advance(PORTRAIT_WAIT_MS);
  exit.hold(go);
  exit.cancel();
  turns.emit();
  timers.advance(PORTRAIT_WAIT_MS);
  expect([go.mock.calls.length, timers.pending()]).toEqual([3, 0]);
});
