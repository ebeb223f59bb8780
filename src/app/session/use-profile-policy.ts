import { useSyncExternalStore } from "react";
import type { KidsPolicy } from "vyx-common/models/profiles";
import { useKidsPolicy } from "vyx-common/react";
import { profilePolicies } from "./profile-policies";

export interface ProfilePolicyState {
  policy: KidsPolicy | null;
  loading: boolean;
  error?: unknown;
  reload(): void;
}

const { subscribe, state, reload } = profilePolicies;

/** A kids profile's rules: those of the child who watches, which are held already, or another's. */
export function useProfilePolicy(profileId: string | null): ProfilePolicyState {
  const watching = useSyncExternalStore(subscribe, state);
  const isWatching = watching.profileId === profileId;
  const other = useKidsPolicy(isWatching ? null : profileId);
  return isWatching ? { ...watching, reload } : other;
}
