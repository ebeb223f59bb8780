import { matchScoreRule } from "../service/matches";
import { flag, list, moment, number, oneOf, orElse, record, text, type ValueOf } from "../values";
import { artworkRule } from "./screen-records";

const programmeState = oneOf(["past", "now", "later"]);
export type ProgrammeState = ValueOf<typeof programmeState>;

const programme = record(
  { id: text, name: text, start: moment, end: moment },
  {
    channelId: text,
    live: orElse(flag, false),
    startOverAllowed: orElse(flag, false),
    catchUpHours: number,
    catchUpUntil: moment,
    /** Over, and still to be watched, when the response was given. */
    catchUp: flag,
    state: programmeState,
    titleId: text,
    episodeId: text,
    maturityRank: number,
    /** The viewer is to be reminded of it; known to the service alone. */
    reminder: flag,
  },
);
export interface Programme extends ValueOf<typeof programme> {}

const channelFields = { id: text, name: text, number };
const channelExtras = { artwork: artworkRule, kidsSafe: flag };

const liveScore = record({ matchId: text, status: text }, { minute: number, score: matchScoreRule });
export interface LiveScore extends ValueOf<typeof liveScore> {}

const liveChannel = record(channelFields, {
  ...channelExtras,
  live: orElse(flag, false),
  onNow: programme,
  next: programme,
});
export interface LiveChannel extends ValueOf<typeof liveChannel> {}

export const liveNowRule = record(
  { channels: list(liveChannel) },
  {
    matches: orElse(list(liveScore), []),
    now: moment,
    /** The service responded with what it had. */
    degraded: flag,
  },
);
export interface LiveNow extends ValueOf<typeof liveNowRule> {}

const guideDay = record({
  /** The calendar date in the guide's zone, as in "2026-03-01". */
  date: text,
  start: moment,
  end: moment,
});
export interface GuideDay extends ValueOf<typeof guideDay> {}

const guideChannel = record({ ...channelFields, programmes: list(programme) }, channelExtras);
export interface GuideChannel extends ValueOf<typeof guideChannel> {}

export const guideSpanRule = record(
  { days: list(guideDay), channels: list(guideChannel) },
  {
    now: orElse(moment, ""),
    timeZone: text,
    from: moment,
    to: moment,
    /** Dates that the held release doesn't cover wholly; absent in responses of the service. */
    needsApi: list(text),
    remindersUnavailable: flag,
  },
);
export interface GuideSpan extends ValueOf<typeof guideSpanRule> {}
