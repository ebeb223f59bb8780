import { type Locale, type Translate, weekdayDay, zoneOffsetMinutes } from "../../i18n";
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

type DayStarts = readonly [yesterday: number, today: number, tomorrow: number, dayAfter: number];

// Every time on a screen is compared with the same four midnights, which are slow to find.
let lastStarts: { key: string; starts: DayStarts } | undefined;

function startsAround(today: string, timeZone: string): DayStarts {
  const key = `${timeZone} ${today}`;
  if (lastStarts?.key === key) return lastStarts.starts;
  const tomorrow = dayAfter(today, timeZone);
  const days = [dayBefore(today, timeZone), today, tomorrow, dayAfter(tomorrow, timeZone)] as const;
  const starts = days.map((day) => Date.parse(day)) as unknown as DayStarts;
  lastStarts = { key, starts };
  return starts;
}

/** The day of a time relative to today, whose start is given; null for days further away. */
export function relativeDay(time: string, today: string, timeZone: string): RelativeDay | null {
  const at = Date.parse(time);
  const [yesterdayStart, todayStart, tomorrowStart, end] = startsAround(today, timeZone);
  if (todayStart <= at && at < tomorrowStart) return "today";
  if (tomorrowStart <= at && at < end) return "tomorrow";
  return yesterdayStart <= at && at < todayStart ? "yesterday" : null;
}

const KINDS = ["today", "tomorrow"] as const;

/** The days to choose from; the first of a guide's days is today. */
export function dayChips(days: readonly GuideDay[], yesterday?: GuideDay | null): GuideDayChip[] {
  const chips = days
    .slice(0, GUIDE_DAYS)
    .map((day, index): GuideDayChip => ({ key: day.date, kind: KINDS[index] ?? "later", day }));
  return yesterday ? [{ key: yesterday.date, kind: "yesterday", day: yesterday }, ...chips] : chips;
}

export const dayLabel = (
  { kind, day }: GuideDayChip,
  locale: Locale,
  timeZone: string,
  t: Translate,
): string => (kind === "later" ? weekdayDay(day.start, locale, timeZone) : t(`live.${kind}`));
