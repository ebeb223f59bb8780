import type { Locale, TextKey } from "../brand";
import type { Translate } from "./translate";

/** A text that has forms for one, two and a few. */
export type PluralBase = {
  [Key in TextKey]: `${Key}Few` extends TextKey ? Key : never;
}[TextKey];

export function pluralKey(base: PluralBase, count: number, locale: Locale): TextKey {
  if (count === 1) return `${base}One`;
  if (locale !== "ar") return base;
  if (count === 2) return `${base}Two`;
  const rest = count % 100;
  return rest >= 3 && rest <= 10 ? `${base}Few` : base;
}

export function countLabel(base: PluralBase, count: number, locale: Locale, t: Translate): string {
  return t(pluralKey(base, count, locale), { n: count });
}

export { countLabel as plural };

export const countKey = (count: number, locale: Locale): TextKey => pluralKey("mystuff.count", count, locale);
export const leftKey = (minutes: number, locale: Locale): TextKey => pluralKey("kids.left", minutes, locale);

export function devicesCountKey(count: number, locale: Locale): TextKey {
  if (count === 1) return "account.devicesOne";
  return locale === "ar" && count === 2 ? "account.devicesTwo" : "account.devicesMany";
}
