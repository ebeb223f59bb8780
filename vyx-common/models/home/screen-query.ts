import type { ScreenPlatform } from "../../i18n";
import type { Audience, ScreenQuery } from "../content";
import type { KidsPolicy } from "../profiles";
import type { Profile } from "../service";

export type ScreenProfile = Pick<Profile, "id" | "kind">;
export type ScreenPolicy = Pick<KidsPolicy, "maxMaturityRank"> &
  Partial<Pick<KidsPolicy, "ageBand" | "blockedTitleIds">>;

/** The maturity cap of viewers without a policy. */
export const ADULT_RANK = 5;

/** Undefined for a kids profile whose age band is still to be read. */
export function audienceFor(
  profile: ScreenProfile | null,
  policy: ScreenPolicy | null,
): Audience | undefined {
  if (!profile) return "signed-out";
  if (profile.kind === "adult") return "adult";
  return policy?.ageBand && `kids-${policy.ageBand}`;
}

export const readyToFetch = (profile: ScreenProfile | null, policyLoading: boolean): boolean =>
  profile?.kind !== "kids" || !policyLoading;

export function screenQueryFor(
  profile: ScreenProfile | null,
  policy: ScreenPolicy | null,
  platform: ScreenPlatform,
  contentVersion = 0,
): ScreenQuery {
  const audience = audienceFor(profile, policy);
  const rank = policy?.maxMaturityRank ?? (profile?.kind === "kids" ? undefined : ADULT_RANK);
  return {
    platform,
    ...(audience && { audience, ...(rank !== undefined && { maxMaturityRank: rank }) }),
    ...(contentVersion > 0 && { v: contentVersion }),
  };
}
