import { expect, it } from "vitest";
import "../../brand/pandovira";
import { isBedtime } from "./kids-policy";

const NIGHT = { start: "19:30", end: "07:00" };

// The brand's clock is four hours ahead of UTC.
it.each([
  ["15:29", NIGHT, false],
  ["15:30", NIGHT, true],
  ["22:00", NIGHT, true],
  ["03:00", NIGHT, false],
  ["22:00", { start: "00:30", end: "07:00" }, true],
  ["15:30", { start: "00:30", end: "07:00" }, false],
  ["22:00", null, false],
])("at %s UTC, bedtime %j: %s", (time, bedtime, isNow) => {
  expect(isBedtime(bedtime, Date.parse(`2026-03-01T${time}:00Z`))).toBe(isNow);
});
