import { expect, test } from "vitest";
import "../brand/pandovira";
import { localDate, zoneLabel, zoneOffsetMinutes } from "./time-zone";

const summer = new Date("2026-07-01T12:00:00.900Z");
const winter = new Date("2026-01-01T12:00:00Z");

test.each([
  [undefined, summer, 240, "GST (UTC+4)"],
  ["Africa/Cairo", winter, 120, "EET (UTC+2)"],
  ["Africa/Cairo", summer, 180, "EET (UTC+3)"],
  ["Asia/Kolkata", summer, 330, "UTC+5:30"],
  ["America/St_Johns", winter, -210, "UTC-3:30"],
  ["UTC", summer, 0, "UTC+0"],
])("%s", (timeZone, date, minutes, label) => {
  expect(zoneOffsetMinutes(date, timeZone)).toBe(minutes);
  expect(zoneLabel(date, timeZone)).toBe(label);
});

test("the calendar date is the zone's", () => {
  expect(localDate("2026-03-08T23:59:00Z")).toBe("2026-03-09");
  expect(localDate("2026-03-08T23:59:00Z", "Europe/London")).toBe("2026-03-08");
});

test("an invalid date has no label and no calendar date", () => {
  expect(zoneLabel(new Date("soon")) + localDate("soon")).toBe("");
});
