import type { Audience } from "./content-reads";

/** Who is reading. */
export interface ReadProfile {
  profileId: string | null;
  kind: "guest" | "adult" | "kids";
  audience: Audience;
  maxMaturityRank?: number;
  blocked?: readonly string[];
}

/** What reads need of a kids profile's rules. */
export interface ReadPolicy {
  ageBand?: string | null;
  maxMaturityRank?: number;
  blockedTitleIds?: readonly string[];
}

export const GUEST_READER: ReadProfile = { profileId: null, kind: "guest", audience: "signed-out" };

/** The reader for an active profile. The same profile again keeps the rules that were applied to it. */
export function readerFor(current: ReadProfile, profile: { id: string; kind: string } | null): ReadProfile {
  if (!profile) return GUEST_READER;
  const kind = profile.kind === "kids" ? "kids" : "adult";
  if (current.profileId === profile.id && current.kind === kind) return current;
  // Until the rules of a kids profile are known, the strictest ones hold.
  return { profileId: profile.id, kind, audience: kind === "kids" ? "kids-0-4" : "adult" };
}

export function withPolicy(
  current: ReadProfile,
  profileId: string | null | undefined,
  policy: ReadPolicy | null | undefined,
): ReadProfile {
  if (!policy || current.kind !== "kids" || current.profileId !== profileId) return current;
  return {
    ...current,
    audience: policy.ageBand ? (`kids-${policy.ageBand}` as Audience) : current.audience,
    maxMaturityRank: policy.maxMaturityRank,
    blocked: policy.blockedTitleIds ?? [],
  };
}
