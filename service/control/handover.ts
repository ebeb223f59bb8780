import type { IncomingHttpHeaders } from "node:http";
import type { Me } from "vyx-common/models/service";
import type { SessionChange } from "vyx-common/models/session";
import { meView } from "../api/account-views";
import type { Account } from "../state/records";
import type { Sessions } from "../state/sessions";

/** Signs in the next device that requests "/v1/me", without its sign-in screens. */
export function createHandover(sessions: Sessions) {
  let next: { account: Account; profileId: string | null } | null = null;
  return {
    offer(account: Account, profileId: string | null) {
      next = { account, profileId };
    },
    take(headers: IncomingHttpHeaders): { me: Me; session: SessionChange } | null {
      if (!next) return null;
      const { account, profileId } = next;
      next = null;
      const profile = account.profiles.find(({ id }) => id === profileId) ?? null;
      return { me: meView(account, profile), session: sessions.open(account, headers, profileId) };
    },
  };
}

export type Handover = ReturnType<typeof createHandover>;
