import { zoneOffsetMinutes } from "../../i18n";
import type { GuideDay } from "../content";
import type { GuideDayChip, RelativeDay } from "./guide-records";

const MINUTE_MS = 60_000;
const DAY_MS = 86_400_000;

/** The most days of one guide that can be chosen. */
export const GUIDE_DAYS = 5;

/** The same clock time some days on. A time that can't be read stays as it is. */
function daysOn(time: string, days: number, timeZone: string): string {
  const from = new Date(time);
  if (Number.isNaN(from.getTime())) return time;
  const to = new Date(from.getTime() + days * DAY_MS);
  const shiftMin = zoneOffsetMinutes(from, timeZone) - zoneOffsetMinutes(to, timeZone);
  return new Date(to.getTime() + shiftMin * MINUTE_MS).toISOString();
}

export const dayBefore = (time: string, timeZone: string): string => daysOn(time, -1, timeZone);
export const dayAfter = (time: string, timeZone: string): string => daysOn(time, 1, timeZone);

/** How a viewer calls the day of a time, given the start of today; null for a day that only has a date. */
export function relativeDay(time: string, today: string, timeZone: string): RelativeDay | null {
  const at = Date.parse(time);
  const tomorrow = dayAfter(today, timeZone);
  const isBetween = (start: string, end: string) => Date.parse(start) <= at && at < Date.parse(end);
  if (isBetween(today, tomorrow)) return "today";
  if (isBetween(tomorrow, dayAfter(tomorrow, timeZone))) return "tomorrow";
  return isBetween(dayBefore(today, timeZone), today) ? "yesterday" : null;
}

const KINDS = ["today", "tomorrow"] as const;

/** The days to choose from; the first of a guide's days is today. */
export function dayChips(days: readonly GuideDay[], yesterday?: GuideDay | null): GuideDayChip[] {
  const chips = days
    .slice(0, GUIDE_DAYS)
    .map((day, index): GuideDayChip => ({ key: day.date, kind: KINDS[index] ?? "later", day }));
  return yesterday ? [{ key: yesterday.date, kind: "yesterday", day: yesterday }, ...chips] : chips;
}
