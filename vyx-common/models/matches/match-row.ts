import type { Locale, TextKey } from "../../brand";
import { formatTime, type Translate } from "../../i18n";
import { SEPARATOR } from "../home";
import type { MatchItem } from "../service";
import { commaList } from "./comma-list";
import { scoreOf, scoreText, teamName } from "./match-score";

/** The texts of a match in the list. */
export interface MatchRow {
  isLive: boolean;
  /** That it is live, that it is over, or when it begins. */
  status: string;
  /** Stands between the teams: the score or the time of the kick-off. */
  middle: string;
  clock?: string;
  place: string;
  action: string;
  /** Spoken in place of the rest. */
  label: string;
}

const STATUS_KEYS: Partial<Record<string, TextKey>> = { live: "match.live", "full-time": "match.fullTime" };

export function matchRow(match: MatchItem, locale: Locale, t: Translate): MatchRow {
  const { home, away, group, venue } = match;
  const isLive = match.status === "live";
  const kickoff = formatTime(match.kickoff, locale);
  const statusKey = STATUS_KEYS[match.status];
  const status = statusKey ? t(statusKey) : kickoff;
  const score = scoreOf(match);
  const clock = isLive ? match.clock : undefined;
  const action = t(isLive ? "match.watch" : "match.details");
  const place = [group && t("match.group", { group }), venue].filter(Boolean);
  const spoken = [
    t("match.vsLabel", { home: teamName(home), away: teamName(away) }),
    status,
    // Whoever listens has just heard the home team first, in every language.
    score && scoreText(score, "en"),
    clock,
    ...place,
    action,
  ];
  return {
    isLive,
    status,
    middle: score ? scoreText(score, locale) : kickoff,
    clock,
    place: place.join(SEPARATOR),
    action,
    label: commaList(locale, spoken),
  };
}
