import { expect, it } from "vitest";
import { scrubTime, segmentAt, segmentFill } from "./scrub";

it("finds the time under a touch, however far beyond the bar it goes", () => {
  expect([75, -20, 400].map((x) => scrubTime(x, 300, 3600))).toEqual([900, 0, 3600]);
  expect([scrubTime(75, 300, 0), scrubTime(75, 0, 3600)]).toEqual([0, 0]);
});

it("fills a chapter as far as it is watched", () => {
  const segments = [
    { index: 0, name: "", startSec: 0, endSec: 10 },
    { index: 1, name: "One", startSec: 10, endSec: 20 },
  ];
  expect(segments.map((segment) => segmentFill(segment, 15))).toEqual([1, 0.5]);
  expect([segmentAt(segments, 10)?.name, segmentAt(segments, -1)?.name, segmentAt([], 5)]).toEqual([
    "One",
    "",
    undefined,
  ]);
});
