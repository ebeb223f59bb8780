import type { TextKey } from "../../brand/strings/en";

export const AGE_BANDS = ["0-4", "5-8", "9-12"] as const;
export type AgeBand = (typeof AGE_BANDS)[number];

/** The maturity ranks that a kids profile may have. */
export const KIDS_RANKS: readonly number[] = [0, 1];

/** The name of an age band; anything unknown counts as the middle one. */
export function ageBandKey(band?: string | null): TextKey {
  return band === "0-4" || band === "9-12" ? `profile.age.${band}` : "profile.age.5-8";
}

export const defaultRank = (band: AgeBand): number => (band === "0-4" ? 0 : 1);

export const ranksFor = (band: AgeBand): readonly number[] =>
  KIDS_RANKS.filter((rank) => rank <= defaultRank(band));
