import { brandFormat } from "./brand-format";
import { dateFormatter, dateParts, type Instant, validDate } from "./date-formatter";

const ABBREVIATIONS: Readonly<Record<string, string>> = {
  "Asia/Dubai": "GST",
  "Asia/Riyadh": "AST",
  "Asia/Kuwait": "AST",
  "Asia/Qatar": "AST",
  "Asia/Baghdad": "AST",
  "Africa/Cairo": "EET",
  "Asia/Muscat": "GST",
};

/** Whole minutes that a zone is ahead of UTC at a moment; NaN for an invalid date. */
export function zoneOffsetMinutes(date = new Date(), timeZone = brandFormat().timeZone): number {
  if (!validDate(date)) return Number.NaN;
  const parts = dateParts(dateFormatter("dateAndClock", "en-GB-u-nu-latn", timeZone), date);
  const part = (name: string) => Number(parts[name]);
  const wallClock = Date.UTC(
    part("year"),
    part("month") - 1,
    part("day"),
    part("hour"),
    part("minute"),
    part("second"),
  );
  return Math.round((wallClock - Math.floor(date.getTime() / 1000) * 1000) / 60_000);
}

/** "GST (UTC+4)" for a zone with a familiar abbreviation, "UTC+4" for any other. */
export function zoneLabel(date = new Date(), timeZone = brandFormat().timeZone): string {
  const offset = zoneOffsetMinutes(date, timeZone);
  if (Number.isNaN(offset)) return "";
  const minutes = Math.abs(offset) % 60;
  const hours = (Math.abs(offset) - minutes) / 60;
  const label = `UTC${offset < 0 ? "-" : "+"}${hours}${minutes ? `:${String(minutes).padStart(2, "0")}` : ""}`;
  const abbreviation = ABBREVIATIONS[timeZone];
  return abbreviation ? `${abbreviation} (${label})` : label;
}

/** The calendar date in a zone, as "2026-03-09"; empty for an invalid date. */
export function localDate(time: Instant = new Date(), timeZone = brandFormat().timeZone): string {
  const date = validDate(time);
  if (!date) return "";
  const { year, month, day } = dateParts(dateFormatter("date", "en-CA-u-ca-gregory-nu-latn", timeZone), date);
  return `${year}-${month}-${day}`;
}
