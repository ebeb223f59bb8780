import type { Unsubscribe } from "vyx-common/models/ports";
import type { Me } from "vyx-common/models/service";
import { appCache } from "../startup-cache";
import { followSession } from "./session-provider";

const profileIdsOf = (me: Me | null | undefined) => me?.profiles.map(({ id }) => id) ?? [];

/** Calls `left` with the profiles that the device no longer has, signed out or deleted, in an earlier run too. */
export function followLeftProfiles(left: (profileIds: readonly string[]) => void): Unsubscribe {
  let held = profileIdsOf(appCache.peekStartupCache("me"));
  return followSession(({ me, known }) => {
    if (!known) return;
    const listed = profileIdsOf(me);
    const missing = held.filter((id) => !listed.includes(id));
    if (me?.isIncomplete) {
      held = [...listed, ...missing];
      return;
    }
    held = listed;
    if (missing.length > 0) left(missing);
  });
}
