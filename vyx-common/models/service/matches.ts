import { flag, list, moment, number, orElse, record, text, type ValueOf } from "../values";

export type MatchStatus = "scheduled" | "live" | "full-time";

export const matchScoreRule = record({ home: number, away: number });
export interface MatchScore extends ValueOf<typeof matchScoreRule> {}

const matchTeam = record(
  { code: text },
  {
    name: text,
    /** Image URL. */
    flag: text,
  },
);
export interface MatchTeam extends ValueOf<typeof matchTeam> {}

const code = record({ code: text });
/** Another match that can be watched now. */
const matchAlsoOn = record({ matchId: text, titleId: text, home: code, away: code });
export interface MatchAlsoOn extends ValueOf<typeof matchAlsoOn> {}

export const matchItemRule = record(
  {
    matchId: text,
    /** A `MatchStatus`, or a newer one. */
    status: text,
    kickoff: moment,
    home: matchTeam,
    away: matchTeam,
  },
  {
    titleId: text,
    /** The kick-off time is not fixed yet. */
    timeTbc: flag,
    score: matchScoreRule,
    /** The minute of a live match, shown as it comes. */
    clock: text,
    group: text,
    venue: text,
    matchday: number,
    alsoOn: list(matchAlsoOn),
  },
);
export interface MatchItem extends ValueOf<typeof matchItemRule> {}

export const matchListRule = record(
  {
    /** The day listed, YYYY-MM-DD in the brand's time zone. */
    date: text,
    matches: list(matchItemRule),
  },
  { days: orElse(list(text), []) },
);
export interface MatchList extends ValueOf<typeof matchListRule> {}
