import type { LiveNow } from "../content";
import type { MatchItem } from "../service";

export const minuteLabel = (minute: number): string => `${minute}′`;

/** A match with its latest score, minute and status. */
export function mergeLivePoll<Match extends MatchItem | null>(
  match: Match,
  matchId: string,
  live: Partial<LiveNow> | null | undefined,
): Match {
  const now = live?.matches?.find((candidate) => candidate.matchId === matchId);
  if (!match || !now) return match;
  const { minute, score = match.score, status } = now;
  return { ...match, clock: minute === undefined ? match.clock : minuteLabel(minute), score, status };
}
