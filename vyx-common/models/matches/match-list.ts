import type { Locale } from "../../brand";
import { formatDayShort, localDate, type Translate } from "../../i18n";

/** The name of a day on its chip. */
export function matchDayLabel(day: string, locale: Locale, t: Translate, now = new Date()): string {
  const label = formatDayShort(day, locale);
  return day === localDate(now) ? t("matches.today", { day: label }) : label;
}
