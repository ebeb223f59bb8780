import { createProfilePolicies } from "vyx-common/models/session";
import { apiClient } from "../../api/client";
import { createStorage } from "../../platform/storage/storage";
import { noteReadPolicy } from "../content/reads";
import { onMoment } from "../freshness";
import { serviceTimers } from "../service-timers";
import { followSession } from "./session-provider";

/** The rules of the child who watches: one holder for the whole process. */
export const profilePolicies = createProfilePolicies({
  api: apiClient,
  storage: createStorage(),
  timers: serviceTimers,
});

/**
 * From then on every read, and every start of a film, keeps to the rules. They are read again at every moment there is:
 * a parent may have changed them elsewhere, and they are to hold in the next outage.
 */
export function followProfilePolicies(): void {
  profilePolicies.subscribe(() => {
    const { profileId, policy } = profilePolicies.state();
    noteReadPolicy(profileId, policy);
  });
  followSession(profilePolicies.follow);
  onMoment(profilePolicies.reload);
}
