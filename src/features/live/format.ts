import type { Locale } from "vyx-common/brand";
import { brand } from "vyx-common/brand/pandovira";
import { type BrandFormat, formatTime } from "vyx-common/i18n";

export const TIME_ZONE = brand.timeZone;
export const CURRENCY = brand.currency;

/** What the times of programmes and matches are formatted for. */
export const FORMAT: BrandFormat = {
  timeZone: TIME_ZONE,
  currency: CURRENCY,
  territory: brand.territory.code,
};

// A grid's programmes begin and end at few different times.
const times = new Map<string, string>();
const MOST_TIMES = 5000;

/** The clock time at which a programme begins or ends. */
export function programmeTime(iso: string, locale: Locale): string {
  const key = `${locale} ${iso}`;
  const known = times.get(key);
  if (known !== undefined) return known;
  if (times.size >= MOST_TIMES) times.clear();
  const text = formatTime(iso, locale, FORMAT);
  times.set(key, text);
  return text;
}
