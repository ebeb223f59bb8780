import { expect, test } from "vitest";
import { focusReach } from "../../../tv/focus-reach";
import "vyx-common/brand/pandovira";
import { rowsForDay } from "vyx-common/models/live";
import { guideChannel, guideDay, msAt, programme } from "../../../../vyx-common/models/live/guide.fixture";
import { cellBox, guideScrollX, guideWidth, nowX, rulerTicks, timeX } from "./grid-geometry";
import { liveContentWidth, liveLayout, visibleMinutes } from "./live-layout";

const day = guideDay();
const tomorrow = "2026-03-11T00:00:00.000Z";
const hd = liveLayout({ width: 1920, height: 1080 });

test.each([
  [
    1920,
    1080,
    { scale: 1, cell: 88, channelCell: 320, ruler: 32, nowLine: 3, pxPerMin: 9, nowInset: 270, insetY: 64 },
  ],
  [
    1280,
    720,
    { cell: 59, channelCell: 213, rowGap: 8, blockGap: 5, nowLine: 2, pxPerMin: 6, insetX: 96, insetY: 43 },
  ],
  [
    960,
    540,
    { scale: 0.5, cell: 44, rowGap: 6, blockGap: 4, nowLine: 2, pxPerMin: 4.5, nowInset: 135, insetY: 32 },
  ],
  [3840, 2160, { scale: 1, cell: 88, pxPerMin: 9, insetY: 128 }],
])("at %i x %i", (width, height, measures) => {
  expect(liveLayout({ width, height })).toMatchObject(measures);
});

test("what fits beside the side navigation and the channels", () => {
  const window = { width: 1920, height: 1080 };
  expect(liveContentWidth(window)).toBe(1608);
  expect(visibleMinutes(window)).toBeCloseTo(141.8, 1);
  expect([focusReach(88), focusReach(176)]).toEqual([8, 11]);
});

test.each([
  ["an hour", programme("10:00", "11:00"), { x: 5400, width: 532 }],
  ["a minute", programme("10:00", "10:01"), { x: 5400, width: 1 }],
  ["from yesterday", programme("2026-03-09T23:00:00Z", "01:00"), { x: 0, width: 532 }],
  ["until midnight", programme("2026-03-09T23:00:00Z", "00:00"), null],
])("the cell of a programme: %s", (_, shown, box) => {
  expect(cellBox(shown, day, hd)).toEqual(box);
});

test("a day of 23 hours", () => {
  const short = guideDay("00:00", "23:00");
  expect(guideWidth(short, hd)).toBe(12_420);
  expect(rulerTicks(short, hd)).toHaveLength(46);
  expect(timeX(msAt("23:30"), short, hd)).toBe(12_420);
  expect(nowX(short, msAt("23:00"), hd)).toBeNull();
});

test.each([
  ["today, half an hour before now", "10:00", 5130],
  ["today, at its start", "00:00", 0],
  ["a day ahead, before its first programme", "2026-03-09T12:00:00Z", 4590],
  ["a day that is over, before what can be caught up with", tomorrow, 6390],
  ["a day that nothing is left of", "2026-03-20T00:00:00Z", 0],
])("opens %s", (_, now, x) => {
  const caughtUp = programme("12:00", "13:00", { catchUpUntil: "2026-03-12T00:00:00Z" });
  const rows = rowsForDay([guideChannel("a", [programme("08:40", "09:00"), caughtUp])], day);
  expect(guideScrollX(rows, day, msAt(now), hd)).toBe(x);
});
