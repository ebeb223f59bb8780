import type { AgeBand } from "./age-band";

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

interface PolicyReader {
  getProfilePolicy(profileId: string, signal?: AbortSignal): Promise<KidsPolicy>;
}

export const loadPolicy = (api: PolicyReader, profileId: string, signal?: AbortSignal): Promise<KidsPolicy> =>
  api.getProfilePolicy(profileId, signal);
