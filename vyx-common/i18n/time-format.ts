import type { Locale } from "../brand";
import { type BrandFormat, brandFormat, latinDigits, localeTag } from "./brand-format";
import { type DateStyle, dateFormatter, dateParts, type Instant, validDate } from "./date-formatter";
import { type TextParams, type TextTables, translate } from "./translate";

const ARABIC_COMMA = "،";

const twoDigits = (value: number) => String(value).padStart(2, "0");

/** The 24-hour clock time in the brand's zone; empty for an invalid date. */
export function formatTime(time: Instant, locale: Locale, format: BrandFormat = brandFormat()): string {
  const date = validDate(time);
  if (!date) return "";
  return latinDigits(
    dateFormatter("clock", localeTag(locale, format.territory), format.timeZone).format(date),
  );
}

/** Joins a day label from its parts, which platforms order and punctuate differently. */
export function assembleDay(
  parts: Readonly<Partial<Record<"weekday" | "day" | "month", string>>>,
  locale: Locale,
): string {
  const { weekday = "", day = "", month = "" } = parts;
  return latinDigits(`${weekday}${locale === "ar" ? ARABIC_COMMA : ""} ${day} ${month}`);
}

function formatDay(time: Instant, locale: Locale, style: DateStyle, format: BrandFormat): string {
  const date = validDate(time);
  if (!date) return "";
  const formatter = dateFormatter(style, localeTag(locale, format.territory), format.timeZone);
  return assembleDay(dateParts(formatter, date), locale);
}

/** "Mon 9 Mar"; Arabic has no short weekday names. */
export const formatDayShort = (time: Instant, locale: Locale, format: BrandFormat = brandFormat()): string =>
  formatDay(time, locale, locale === "ar" ? "dayShortArabic" : "dayShort", format);

/** "Monday 9 March" */
export const formatDayLong = (time: Instant, locale: Locale, format: BrandFormat = brandFormat()): string =>
  formatDay(time, locale, "dayLong", format);

/** "Mon 9", in any zone. */
export function weekdayDay(time: Instant, locale: Locale, timeZone = brandFormat().timeZone): string {
  const date = validDate(time);
  if (!date) return "";
  const style = locale === "ar" ? "weekdayDayArabic" : "weekdayDay";
  const formatter = dateFormatter(style, localeTag(locale, brandFormat().territory), timeZone);
  const { weekday = "", day = "" } = dateParts(formatter, date);
  return latinDigits(`${weekday} ${day}`);
}

/** "4:05" in minutes and seconds; from an hour up "1:04" in hours and minutes. */
export function formatDuration(seconds: number): string {
  const minutes = Math.floor(seconds / 60);
  return minutes >= 60
    ? `${Math.floor(minutes / 60)}:${twoDigits(minutes % 60)}`
    : `${minutes}:${twoDigits(seconds % 60)}`;
}

export function formatMinutesLeft(
  tables: TextTables,
  locale: Locale,
  minutes: number,
  params?: TextParams,
): string {
  const n = Math.max(0, Math.round(minutes));
  return latinDigits(translate(tables, locale, "home.minLeft", { ...params, n }));
}
