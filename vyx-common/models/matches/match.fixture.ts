import type { MatchItem } from "../service";

/** The home team leads in the second half. */
export const liveMatch = (more: Partial<MatchItem> = {}): MatchItem => ({
  matchId: "m1",
  titleId: "t1",
  status: "live",
  kickoff: "2026-03-10T16:00:00Z",
  home: { name: "Creek Falcons", code: "CRF" },
  away: { name: " ", code: "PRL" },
  score: { home: 2, away: 1 },
  clock: "66′",
  group: "A",
  venue: "Lantern Park",
  ...more,
});
