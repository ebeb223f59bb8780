import type { Locale } from "../../brand";
import { formatDayShort, formatTime, type Translate, zoneLabel } from "../../i18n";
import { SEPARATOR } from "../home";
import type { MatchItem } from "../service";
import { commaList } from "./comma-list";

/** The title to play, once the match has begun. */
export const playableTitle = ({ status, titleId }: MatchItem): string | undefined =>
  status === "scheduled" ? undefined : titleId || undefined;

/** "Group B · Matchday 2 · Mon 9 Mar, 20:00 GST (UTC+4)" */
export function matchMeta(match: MatchItem, locale: Locale, t: Translate, now = new Date()): string {
  const { group, matchday, kickoff, timeTbc } = match;
  const parts = [
    group && t("match.group", { group }),
    matchday !== undefined && t("watch.matchday", { n: matchday }),
    formatDayShort(kickoff, locale),
  ];
  const day = parts.filter(Boolean).join(SEPARATOR);
  return commaList(locale, [day, !timeTbc && `${formatTime(kickoff, locale)} ${zoneLabel(now)}`]);
}
