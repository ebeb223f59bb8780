import { expect, it } from "vitest";
import { createStartCheck, resumeStart, savedPosition } from "./start-check";

it.each([
  ["in the last half minute", 100, 120, undefined, 0],
  ["in the credits", 100, 120, 80, 0],
  ["before the credits", 70, 120, 80, 70],
  ["with credits beyond the end", 100, 120, 500, 0],
  ["without a length", 200.4, 0, undefined, 200],
  ["at the start", -3, 120, undefined, 0],
])("resumes from a place %s", (_, resumeSec, durationSec, creditsStart, startSec) => {
  expect(resumeStart(resumeSec, durationSec, { creditsStart })).toBe(startSec);
});

it("checks a stored place once, against the content without its breaks", () => {
  const breaks = [{ id: "b", startSec: 10, durationSec: 60, adCount: 2, skippable: false, slate: false }];
  const check = createStartCheck({ breaks });
  check.started(130, 0);
  expect([Number.NaN, 200, 200].map(check.length)).toEqual([undefined, 0, undefined]);
  expect(check.knownDuration()).toBe(140);
});

it("lets a viewer go on in the credits who was there a moment ago", () => {
  const check = createStartCheck({ breaks: [], markers: { creditsStart: 80 } });
  check.started(100, 0, { stored: false });
  expect(check.length(120)).toBeUndefined();
  // The service took the stream for longer than it is.
  check.started(120, 0, { stored: false });
  expect(check.length(120)).toBe(117);
});

it.each([
  [1500, 101, false, "replay"],
  [1500, 103, false, "ended"],
  [2000, 101, false, "ended"],
  [60_000, 500, true, "replay"],
])("takes an end after %d ms at %d s, seeking %s, for %s", (nowMs, positionSec, seeking, end) => {
  const check = createStartCheck({ breaks: [] });
  check.started(100, 0);
  expect(check.ended({ seeking, positionSec, nowMs })).toBe(end);
});

it("saves positions within the title", () => {
  expect([130, -4, 50].map((sec) => savedPosition(sec, 120))).toEqual([120, 0, 50]);
  expect(savedPosition(130, 0)).toBe(130);
});
