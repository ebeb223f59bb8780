import { expect, it } from "vitest";
import { createLiveTimeline } from "./live-timeline";

const SEGMENT_SEC = 6;
const REPORT_SEC = 0.25;

it.each([
  ["with dates", true],
  ["without", false],
])("counts on while the window of a stream %s moves", (_, hasDates) => {
  let windowSec = 0;
  let clockSec = 0;
  let positionSec = 60;
  let isPlaying = true;
  const now = () => ({
    currentTime: positionSec,
    currentLiveTimestamp: hasDates ? (1e6 + windowSec + positionSec) * 1000 : null,
    stepSec: isPlaying ? REPORT_SEC : 0,
  });
  const timeline = createLiveTimeline(now(), () => clockSec * 1000);
  function pass(sec: number) {
    let time = 0;
    for (let passed = REPORT_SEC; passed <= sec; passed += REPORT_SEC) {
      clockSec += REPORT_SEC;
      if (isPlaying) positionSec += REPORT_SEC;
      if (passed % SEGMENT_SEC === 0) {
        windowSec += SEGMENT_SEC;
        positionSec -= SEGMENT_SEC;
      }
      time = timeline.timeAt(now());
      // Each of the player's listeners wants to know it.
      expect(timeline.timeAt(now())).toBe(time);
    }
    return time;
  }
  function seek(sec: number) {
    positionSec = timeline.seekTarget(sec, now());
    return windowSec + positionSec;
  }

  expect(pass(1800)).toBeCloseTo(1860, 0);
  isPlaying = false;
  expect(pass(30)).toBeCloseTo(1860, 0);
  isPlaying = true;
  expect(seek(1890)).toBeCloseTo(1890, 0);
  expect(pass(60)).toBeCloseTo(1950, 0);
  // A headset skips forward, and a voice command leads back.
  positionSec += 15;
  expect(pass(60)).toBeCloseTo(2025, 0);
  positionSec -= 600;
  expect(Math.abs(pass(60) - 1485)).toBeLessThan(15);
  // What has left the window can't be played any more.
  expect(seek(10)).toBe(windowSec);
});
