import type { Me } from "vyx-common/models/service";
import { list, readValue, text } from "vyx-common/models/values";
import { createStorage } from "../../platform/storage/storage";
import { appCache } from "../startup-cache";
import { followSession } from "./session-provider";

export const LAST_PROFILES_KEY = "session.profiles";

/** "expired": the service has ended their session. "signed out": the viewer has, or another account came instead. */
export type Departure = "expired" | "signed out" | "deleted";

const profileIdsOf = (me: Me) => me.profiles.map(({ id }) => id);

async function readLastProfiles(): Promise<readonly string[]> {
  try {
    return readValue(list(text), JSON.parse((await createStorage().get(LAST_PROFILES_KEY)) ?? "[]")) ?? [];
  } catch {
    return [];
  }
}

/** Calls `left` with the profiles that the device no longer has, also when they left in an earlier run. */
export async function followLeftProfiles(
  left: (profileIds: readonly string[], departure: Departure) => void,
): Promise<void> {
  let isSignedIn = appCache.peekStartupCache("me") !== undefined;
  // Those of the last account, also once it has left: on its return, some may have been deleted elsewhere.
  let last = await readLastProfiles();

  function keep(profileIds: readonly string[]) {
    if (profileIds.join() === last.join()) return;
    last = profileIds;
    // Should this fail, the next start knows of fewer.
    createStorage()
      .set(LAST_PROFILES_KEY, JSON.stringify(last))
      .catch(() => {});
  }

  followSession(({ me, known, endedBy }) => {
    if (!known) return;
    if (!me) {
      if (isSignedIn) left(last, endedBy === "server" ? "expired" : "signed out");
      isSignedIn = false;
      return;
    }
    isSignedIn = true;
    const listed = profileIdsOf(me);
    const missing = last.filter((id) => !listed.includes(id));
    const isSameAccount = missing.length < last.length;
    if (me.isIncomplete && (isSameAccount || listed.length === 0)) {
      keep([...listed, ...missing]);
      return;
    }
    if (missing.length > 0) left(missing, isSameAccount ? "deleted" : "signed out");
    keep(listed);
  });
}
