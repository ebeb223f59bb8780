import { zoneOffsetMinutes } from "../../i18n";

const MINUTE_MS = 60_000;
const DAY_MS = 86_400_000;

const offsetAt = (ms: number, timeZone?: string) => zoneOffsetMinutes(new Date(ms), timeZone) * MINUTE_MS;

/** Calendar days since 1970-01-01, by the clocks of the zone. */
const dateAt = (ms: number, timeZone?: string) => Math.floor((ms + offsetAt(ms, timeZone)) / DAY_MS);

/**
 * The first moment of a date. Where clocks change around midnight, the date can begin at one o'clock or have two
 * midnights, so both the offset before and the one after are tried.
 */
function startOfDate(date: number, timeZone?: string): number {
  const midnight = date * DAY_MS;
  const starts = [midnight - DAY_MS, midnight + DAY_MS]
    .map((near) => midnight - offsetAt(near, timeZone))
    .sort((one, other) => one - other);
  return starts.find((start) => dateAt(start, timeZone) >= date) ?? midnight;
}

/** The start of the day that a moment belongs to in a zone. */
export const zoneMidnight = (ms: number, timeZone?: string): number =>
  startOfDate(dateAt(ms, timeZone), timeZone);

export interface DaySpan {
  date: string;
  start: number;
  end: number;
}

/** Consecutive days in a zone. Only the first can begin at another time than its date does. */
export function daysFrom(start: number, count: number, timeZone?: string): DaySpan[] {
  const days: DaySpan[] = [];
  for (let from = start; days.length < count; ) {
    const date = dateAt(from, timeZone);
    const end = startOfDate(date + 1, timeZone);
    days.push({ date: new Date(date * DAY_MS).toISOString().slice(0, 10), start: from, end });
    from = end;
  }
  return days;
}
