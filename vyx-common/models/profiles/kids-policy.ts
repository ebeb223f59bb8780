export type AgeBand = "0-4" | "5-8" | "9-12";

/** The rules of a kids profile and how much it has watched today. */
export interface KidsPolicy {
  ageBand: AgeBand;
  maxMaturityRank: number;
  /** Times of day, as "19:30". */
  bedtime?: { start: string; end: string } | null;
  dailyLimitMin: number | null;
  blockedTitleIds: readonly string[];
  watchedTodaySec: number;
}

/** Null without a daily limit. */
export function kidsMinutesLeft(
  policy: Pick<KidsPolicy, "dailyLimitMin" | "watchedTodaySec">,
): number | null {
  if (policy.dailyLimitMin === null) return null;
  return Math.max(0, policy.dailyLimitMin - Math.floor(policy.watchedTodaySec / 60));
}
