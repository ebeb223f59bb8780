import { brandFormat } from "./brand-format";

/** A date, ms since 1970, or the ISO 8601 text of a service response. */
export type Instant = Date | number | string;

const STYLES = {
  clock: { hour: "2-digit", minute: "2-digit", hourCycle: "h23" },
  dayShort: { weekday: "short", day: "numeric", month: "short" },
  dayShortArabic: { weekday: "long", day: "numeric", month: "short" },
  weekdayDay: { weekday: "short", day: "numeric" },
  weekdayDayArabic: { weekday: "long", day: "numeric" },
  dayLong: { weekday: "long", day: "numeric", month: "long" },
  date: { year: "numeric", month: "2-digit", day: "2-digit" },
  dateAndClock: {
    year: "numeric",
    month: "numeric",
    day: "numeric",
    hour: "numeric",
    minute: "numeric",
    second: "numeric",
    hourCycle: "h23",
  },
} satisfies Record<string, Intl.DateTimeFormatOptions>;

export type DateStyle = keyof typeof STYLES;

// Guides and rails format a time for every card, and making a formatter costs far more than using it.
const formatters = new Map<string, Intl.DateTimeFormat>();

function createFormatter(style: DateStyle, tag: string, timeZone: string): Intl.DateTimeFormat {
  try {
    return new Intl.DateTimeFormat(tag, { ...STYLES[style], timeZone });
  } catch {
    // A service may name a zone that this device doesn't know.
    return new Intl.DateTimeFormat(tag, { ...STYLES[style], timeZone: brandFormat().timeZone });
  }
}

export function dateFormatter(style: DateStyle, tag: string, timeZone: string): Intl.DateTimeFormat {
  const key = `${style}|${tag}|${timeZone}`;
  const known = formatters.get(key);
  if (known) return known;
  const formatter = createFormatter(style, tag, timeZone);
  formatters.set(key, formatter);
  return formatter;
}

export function dateParts(formatter: Intl.DateTimeFormat, date: Date): Record<string, string> {
  return Object.fromEntries(formatter.formatToParts(date).map(({ type, value }) => [type, value]));
}

/** Null for an invalid date: the platform's formatters throw on one. */
export function validDate(time: Instant): Date | null {
  const date = new Date(time);
  return Number.isNaN(date.getTime()) ? null : date;
}
