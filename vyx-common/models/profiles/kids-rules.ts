import { type AgeBand, defaultRank } from "./age-band";
import type { KidsPolicy } from "./kids-policy";

/** Parental controls as their editor holds them. */
export interface KidsRules {
  ageBand: AgeBand;
  maxMaturityRank: number;
  /** A time of day, as "19:30"; null without a bedtime. */
  bedtimeStart: string | null;
  /** When watching opens again. It keeps its value while there is no bedtime. */
  bedtimeEnd: string;
  dailyLimitMin: number | null;
  blockedTitleIds: readonly string[];
}

/** Every half hour from one full hour to another. */
export function halfHours(first: number, last: number): string[] {
  const halves = Array.from({ length: (last - first) * 2 + 1 }, (_, index) => first * 2 + index);
  return halves.map((half) => `${String(half >> 1).padStart(2, "0")}:${half % 2 ? "30" : "00"}`);
}

export const BEDTIME_STARTS: readonly string[] = halfHours(17, 22);
export const WAKE_TIMES: readonly string[] = halfHours(5, 9);
export const DEFAULT_WAKE = "07:00";
export const DAILY_LIMITS: readonly number[] = [30, 45, 60, 90, 120, 180];

export const defaultKids = (ageBand: AgeBand = "5-8"): KidsRules => ({
  ageBand,
  maxMaturityRank: defaultRank(ageBand),
  bedtimeStart: null,
  bedtimeEnd: DEFAULT_WAKE,
  dailyLimitMin: null,
  blockedTitleIds: [],
});

export const withAgeBand = (rules: KidsRules, ageBand: AgeBand): KidsRules => ({
  ...rules,
  ageBand,
  maxMaturityRank: defaultRank(ageBand),
});

export function kidsRulesOf(policy: KidsPolicy | null): KidsRules {
  const defaults = defaultKids(policy?.ageBand);
  if (!policy) return defaults;
  return {
    ageBand: defaults.ageBand,
    maxMaturityRank: policy.maxMaturityRank ?? defaults.maxMaturityRank,
    bedtimeStart: policy.bedtime?.start ?? null,
    bedtimeEnd: policy.bedtime?.end ?? DEFAULT_WAKE,
    dailyLimitMin: policy.dailyLimitMin ?? null,
    blockedTitleIds: [...(policy.blockedTitleIds ?? [])],
  };
}

/** An editor's changes since `base`, over rules that another parent may have changed meanwhile. */
export function mergeKidsRules(base: KidsRules, edited: KidsRules, newest: KidsRules): KidsRules {
  const merged = <Name extends keyof KidsRules>(name: Name) =>
    edited[name] === base[name] ? newest[name] : edited[name];
  const ageBand = merged("ageBand");
  const isBlocked = (id: string) =>
    !base.blockedTitleIds.includes(id) ||
    (edited.blockedTitleIds.includes(id) && newest.blockedTitleIds.includes(id));
  return {
    ageBand,
    // The rank of one parent may be too high for the band of the other.
    maxMaturityRank: Math.min(merged("maxMaturityRank"), defaultRank(ageBand)),
    bedtimeStart: merged("bedtimeStart"),
    bedtimeEnd: merged("bedtimeEnd"),
    dailyLimitMin: merged("dailyLimitMin"),
    blockedTitleIds: [...new Set([...newest.blockedTitleIds, ...edited.blockedTitleIds])].filter(isBlocked),
  };
}
