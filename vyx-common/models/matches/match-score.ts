import type { Locale } from "../../brand";
import type { MatchItem, MatchScore, MatchTeam } from "../service";

export const teamName = ({ name, code }: MatchTeam): string => name?.trim() || code;

/** Before the kick-off there is none. */
export const scoreOf = ({ status, score }: MatchItem): MatchScore | undefined =>
  status === "live" || status === "full-time" ? score : undefined;

/** For a text that runs from left to right in every language: each number stands on the side of its own team. */
export const scoreText = ({ home, away }: MatchScore, locale: Locale, dash = "–"): string =>
  (locale === "ar" ? [away, home] : [home, away]).join(dash);
