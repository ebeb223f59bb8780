import type { Locale } from "../../brand";
import { formatDayShort, localDate, type Translate } from "../../i18n";
import type { MatchList } from "../service";

/** Whether a stored value is a list that can be shown. */
export function isMatchList(value: unknown): value is MatchList {
  const { date, days, matches } = (value ?? {}) as Partial<MatchList>;
  return typeof date === "string" && Array.isArray(days) && Array.isArray(matches);
}

/** The name of a day on its chip. */
export function matchDayLabel(day: string, locale: Locale, t: Translate, now = new Date()): string {
  const label = formatDayShort(day, locale);
  return day === localDate(now) ? t("matches.today", { day: label }) : label;
}
