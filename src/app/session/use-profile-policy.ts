import { useKidsPolicy } from "vyx-common/react";
import { noteReadPolicy } from "../content/reads";

/** A kids profile's policy, which all reads follow from then on. */
export function useProfilePolicy(profileId: string | null) {
  const state = useKidsPolicy(profileId);
  // Told while rendering: what is drawn below reads at once.
  noteReadPolicy(profileId, state.policy);
  return state;
}

export type ProfilePolicyState = ReturnType<typeof useProfilePolicy>;
