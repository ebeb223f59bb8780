import { expect, it } from "vitest";
import { daysFrom, zoneMidnight } from "./guide-days";

const iso = (ms: number) => new Date(ms).toISOString().slice(0, 16);

it.each([
  // Clocks go from 00:00 to 01:00: the 24th has no midnight.
  [
    "Africa/Cairo",
    "2026-04-23T09:00Z",
    ["2026-04-22T22:00", "2026-04-23T22:00", "2026-04-24T21:00", "2026-04-25T21:00"],
  ],
  // Clocks go from 24:00 back to 23:00: the 29th has 25 hours.
  [
    "Africa/Cairo",
    "2026-10-29T21:30Z",
    ["2026-10-28T21:00", "2026-10-29T22:00", "2026-10-30T22:00", "2026-10-31T22:00"],
  ],
  // Clocks go from 01:00 back to 00:00: the 1st has two midnights and starts at the first.
  [
    "America/Havana",
    "2026-11-01T15:00Z",
    ["2026-11-01T04:00", "2026-11-02T05:00", "2026-11-03T05:00", "2026-11-04T05:00"],
  ],
  [
    "Europe/Paris",
    "2026-03-28T12:00Z",
    ["2026-03-27T23:00", "2026-03-28T23:00", "2026-03-29T22:00", "2026-03-30T22:00"],
  ],
  [
    "Asia/Dubai",
    "2026-03-01T20:00Z",
    ["2026-03-01T20:00", "2026-03-02T20:00", "2026-03-03T20:00", "2026-03-04T20:00"],
  ],
])("starts each day with its date in %s around %s", (zone, now, starts) => {
  const first = zoneMidnight(Date.parse(now), zone);
  const days = daysFrom(first, 3, zone);
  expect([...days.map(({ start }) => start), days[2]?.end ?? 0].map(iso)).toEqual(starts);
  const dates = days.map(({ date }) => Date.parse(date));
  expect(dates.map((date) => date - (dates[0] ?? 0))).toEqual([0, 86_400_000, 172_800_000]);
});

it("begins at the time asked for and goes on at midnight", () => {
  const days = daysFrom(Date.parse("2026-03-01T10:00Z"), 2, "Asia/Dubai");
  expect(days.map(({ date, start }) => [date, iso(start)])).toEqual([
    ["2026-03-01", "2026-03-01T10:00"],
    ["2026-03-02", "2026-03-01T20:00"],
  ]);
});
