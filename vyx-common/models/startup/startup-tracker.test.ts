import { expect, test, vi } from "vitest";
import { createFakeClock } from "../memory-ports";
import { createStartupTracker } from "./startup-tracker";

test("milestones keep their first mark and tell listeners once", () => {
  const clock = createFakeClock(1000);
  const tracker = createStartupTracker(clock);
  const listener = vi.fn();
  const unsubscribe = tracker.subscribe(listener);
  const marks = [
    () => tracker.markReady("me"),
    () => tracker.markReady("config"),
    () => tracker.markFontsDone(),
    () => tracker.markInteractive(),
  ];

  tracker.markFirstRender();
  clock.advance(100);
  tracker.markLaunchMount();
  clock.advance(500);
  for (const mark of marks) mark();
  expect(listener).toHaveBeenCalledTimes(4);

  clock.advance(1000);
  tracker.markFirstRender();
  tracker.markLaunchMount();
  for (const mark of marks) mark();
  expect(listener).toHaveBeenCalledTimes(4);
  expect(tracker.markInteractive()).toBe(600);
  expect(tracker.interactiveAfterRenderMs()).toBe(600);
  expect(tracker.launchMountAfterMs()).toBe(100);
  expect(tracker.sinceFirstRenderMs()).toBe(1600);
  expect([...tracker.readySteps()]).toEqual(["me", "config"]);

  unsubscribe();
  tracker.markReady("screen");
  expect(listener).toHaveBeenCalledTimes(4);
});

test("without a first render the interactive mark counts 0 ms after it", () => {
  const clock = createFakeClock();
  const tracker = createStartupTracker(clock);
  clock.advance(50);
  expect(tracker.isLaunchDone()).toBe(false);
  expect(tracker.markInteractive()).toBe(50);
  expect(tracker.interactiveAfterRenderMs()).toBe(0);
  expect(tracker.isLaunchDone()).toBe(true);
});
