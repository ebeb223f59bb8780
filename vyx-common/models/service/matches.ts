export type MatchStatus = "scheduled" | "live" | "full-time";

export interface MatchScore {
  home: number;
  away: number;
}

export interface MatchTeam {
  name?: string;
  code: string;
  /** Image URL. */
  flag?: string;
}

/** Another match that can be watched now. */
export interface MatchAlsoOn {
  matchId: string;
  titleId: string;
  home: { code: string };
  away: { code: string };
}

export interface MatchItem {
  matchId: string;
  titleId?: string;
  status: MatchStatus;
  kickoff: string;
  /** The kick-off time is not fixed yet. */
  timeTbc?: boolean;
  home: MatchTeam;
  away: MatchTeam;
  score?: MatchScore;
  /** The minute of a live match, shown as it comes. */
  clock?: string;
  group: string;
  venue: string;
  matchday?: number;
  alsoOn?: readonly MatchAlsoOn[];
}

export interface MatchList {
  /** The day listed, YYYY-MM-DD in the brand's time zone. */
  date: string;
  days: readonly string[];
  matches: readonly MatchItem[];
}
