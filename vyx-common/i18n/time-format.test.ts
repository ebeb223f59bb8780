import { expect, test } from "vitest";
import { strings } from "../brand";
import "../brand/pandovira";
import { formatCurrency } from "../unused/i18n/money-format";
import {
  formatDayLong,
  formatDayShort,
  formatDuration,
  formatMinutesLeft,
  formatTime,
  weekdayDay,
} from "./time-format";

test("times are those of the brand's zone, in Latin digits", () => {
  expect(formatTime("2026-03-08T23:59:00Z", "en")).toBe("03:59");
  expect(formatTime("2026-03-08T23:59:00Z", "ar")).toBe("03:59");
  expect(formatTime("2026-03-08T20:00:00Z", "en")).toBe("00:00");
});

test("days", () => {
  const time = Date.parse("2026-03-08T23:59:00Z");
  expect(formatDayShort(time, "en")).toBe("Mon 9 Mar");
  expect(formatDayLong(time, "en")).toBe("Monday 9 March");
  expect(formatDayShort(time, "ar")).toBe("الاثنين، 9 مارس");
  expect(formatDayLong(time, "ar")).toBe("الاثنين، 9 مارس");
  expect(weekdayDay(time, "en")).toBe("Mon 9");
  expect(weekdayDay(time, "ar", "Europe/London")).toBe("الأحد 8");
});

test("an invalid time is an empty text", () => {
  expect(formatTime("soon", "en") + formatDayShort(Number.NaN, "ar") + formatDayLong("", "en")).toBe("");
});

test("a zone that the device does not know falls back to the brand's", () => {
  const format = { timeZone: "Mars/Olympus", currency: "AED", territory: "AE" };
  expect(formatTime("2026-03-08T23:59:00Z", "en", format)).toBe("03:59");
});

test.each([
  [0, "0:00"],
  [59, "0:59"],
  [3599, "59:59"],
  [3600, "1:00"],
  [3661, "1:01"],
])("%i seconds last %s", (seconds, text) => {
  expect(formatDuration(seconds)).toBe(text);
});

test("minutes left are whole and never below none", () => {
  expect(formatMinutesLeft(strings, "en", 2.5)).toBe("3 min left");
  expect(formatMinutesLeft(strings, "en", -4, { n: 9 })).toBe("0 min left");
});

test("money has plain spaces and Latin digits", () => {
  expect(formatCurrency(1234.5, "en")).toBe("AED 1,234.50");
  expect(formatCurrency(1234.5, "ar")).toMatch(/1,234\.50/);
  expect(formatCurrency(1234.5, "ar")).not.toMatch(/[\u00a0\u202f]/);
});
