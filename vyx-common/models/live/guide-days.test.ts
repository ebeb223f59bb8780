import { expect, test } from "vitest";
import "../../brand/pandovira";
import { guideDay } from "./guide.fixture";
import { dayAfter, dayBefore, dayChips, relativeDay } from "./guide-days";

const DUBAI = "Asia/Dubai";

test.each([
  [DUBAI, "2026-03-09T20:00:00.000Z", "2026-03-08T20:00:00.000Z"],
  // Clocks go forward in the night to the 29th: that day has 23 hours.
  ["Europe/Paris", "2026-03-29T22:00:00.000Z", "2026-03-28T23:00:00.000Z"],
  ["Europe/Paris", "2026-10-25T23:00:00.000Z", "2026-10-24T22:00:00.000Z"],
])("in %s the midnight before %s is %s", (zone, midnight, before) => {
  expect(dayBefore(midnight, zone)).toBe(before);
  expect(dayAfter(before, zone)).toBe(midnight);
});

test("a time that can't be read belongs to no day", () => {
  expect(dayBefore("soon", DUBAI)).toBe("soon");
  expect(relativeDay("soon", "2026-03-09T20:00:00Z", DUBAI)).toBeNull();
  expect(relativeDay("2026-03-09T20:00:00Z", "soon", DUBAI)).toBeNull();
});

test.each([
  ["2026-03-08T19:59:00Z", null],
  ["2026-03-08T20:00:00Z", "yesterday"],
  ["2026-03-09T20:00:00Z", "today"],
  ["2026-03-10T20:00:00Z", "tomorrow"],
  ["2026-03-11T20:00:00Z", null],
])("%s is %s", (time, day) => {
  expect(relativeDay(time, "2026-03-09T20:00:00Z", DUBAI)).toBe(day);
});

test("there are at most five days to choose from, and yesterday", () => {
  const days = Array.from({ length: 7 }, (_, index) => guideDay("00:00", "12:00", `day ${index}`));
  const chips = dayChips(days, guideDay("00:00", "12:00", "day -1"));
  expect(chips.map(({ key, kind }) => `${key} ${kind}`)).toEqual([
    "day -1 yesterday",
    "day 0 today",
    "day 1 tomorrow",
    "day 2 later",
    "day 3 later",
    "day 4 later",
  ]);
  expect(dayChips([], null)).toEqual([]);
});
