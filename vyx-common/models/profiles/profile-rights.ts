import type { Profile } from "../service/me";

export const MAX_PROFILES = 5;

/** Whether the viewer may add, change and delete profiles. */
export const canManage = (active: Profile | null): boolean => active?.kind !== "kids";

/** What comes before a change of profiles: the PIN of the one that is changed, or the choice of an adult's. */
export type ManageStep = "pin" | "adult";

/**
 * What comes before a profile is changed or deleted, or one is added without `profile`; null for nothing. While nobody
 * is active, whoever holds the device gets past no PIN that way.
 */
export function stepBeforeEdit(
  active: Profile | null,
  profiles: readonly Profile[],
  profile: Profile | null,
): ManageStep | null {
  if (active) return canManage(active) ? null : "adult";
  if (profile?.kind === "adult") return profile.hasPin ? "pin" : null;
  // No service checks a child's PIN for somebody who isn't leaving that child's profile.
  if (profile?.hasPin) return "adult";
  const adults = profiles.filter(({ kind }) => kind === "adult");
  return adults.length > 0 && adults.every(({ hasPin }) => hasPin) ? "adult" : null;
}

export const canAdd = (profiles: readonly unknown[]): boolean => profiles.length < MAX_PROFILES;

export const canDelete = (profiles: readonly Profile[], profile: Profile, active: Profile | null): boolean =>
  profiles.length > 1 && profile.id !== active?.id;
