import type { Profile } from "../service/me";

export const MAX_PROFILES = 5;

/** Whether the viewer may add, change and delete profiles. */
export const canManage = (active: Profile | null): boolean => active?.kind !== "kids";

export const canAdd = (profiles: readonly unknown[]): boolean => profiles.length < MAX_PROFILES;

export const canDelete = (profiles: readonly Profile[], profile: Profile, active: Profile | null): boolean =>
  profiles.length > 1 && profile.id !== active?.id;
