import { useSyncExternalStore } from "react";
import type { PolicyState } from "vyx-common/models/session";
import { profilePolicies } from "./profile-policies";

export interface ProfilePolicyState extends PolicyState {
  reload(): void;
}

const { subscribe, state, reload } = profilePolicies;

/** The rules of the child who watches, which all reads follow. */
export const useProfilePolicy = (): ProfilePolicyState => ({
  ...useSyncExternalStore(subscribe, state),
  reload,
});
