import type { Locale } from "../../brand";
import { formatDayShort, formatTime, type Translate } from "../../i18n";
import { SEPARATOR } from "../../models/home";
import { commaList } from "../../models/matches/comma-list";
import { teamName } from "../../models/matches/match-score";
import type { MatchTeam } from "../../models/service";

/** A match as a stage of the tournament lists it. */
export interface StageMatch {
  id: string;
  live: boolean;
  /** "finished" once it is over. */
  status: string;
  score?: { display: string };
  stage: string;
  kickoff?: string;
  clock?: string;
  group?: string;
  venue?: string;
  home: MatchTeam;
  away: MatchTeam;
}

/** The texts of a match on a card. */
export interface MatchCardTexts {
  /** Absent for a live match, whose badge stands there. */
  place?: string;
  /** The minute of a live match, or the day of another. */
  when: string;
  middle: string;
  action: string;
  /** Spoken in place of the rest. */
  label: string;
}

export function matchCard(match: StageMatch, locale: Locale, t: Translate): MatchCardTexts {
  const { live, score, kickoff, clock, venue, home, away } = match;
  const isOver = !live && match.status === "finished";
  const isToCome = !live && !isOver;
  const stage = match.group ? t("match.group", { group: match.group }) : match.stage;
  const day = kickoff ? formatDayShort(kickoff, locale) : "";
  const time = kickoff ? formatTime(kickoff, locale) : "";
  const result = isToCome ? undefined : score?.display;
  const status = live ? t("match.live") : isOver && t("match.fullTime");
  const action = t(live ? "match.watchLive" : isOver ? "match.fullTime" : "match.details");
  return {
    place: live ? undefined : [stage, venue].filter(Boolean).join(SEPARATOR),
    when: live ? clock || stage : day,
    middle: result ?? time,
    action,
    label: commaList(locale, [
      t("match.vsLabel", { home: teamName(home), away: teamName(away) }),
      status,
      result,
      live && clock,
      isToCome && `${day} ${time}`.trim(),
      stage,
      venue,
      action,
    ]),
  };
}
