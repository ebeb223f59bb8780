import type { Locale } from "../brand";

/** Keeps an address, a number or a time in its own order inside an Arabic sentence. */
export const ltrIsolate = (text: string): string => `\u2066${text}\u2069`;

/** From one time to another, the first on the left in both languages. */
export const timeRange = (start: string, end: string, locale: Locale): string =>
  locale === "ar" ? ltrIsolate(`${start} – ${end}`) : `${start} – ${end}`;

/** Has a line read from the right in Arabic, also one that begins with a Latin name. */
export const inReadingDirection = (text: string, locale: Locale): string =>
  locale === "ar" ? `\u200f${text}` : text;
