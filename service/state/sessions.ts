import { randomUUID } from "node:crypto";
import type { IncomingHttpHeaders } from "node:http";
import type { SessionChange } from "vyx-common/models/session";
import type { ConditionsHolder } from "./conditions";
import type { Account, DeviceSession, Profile } from "./records";
import { newToken, tokenDigest } from "./secret";
import type { Store } from "./store";

export interface SignedInCaller {
  kind: "signed-in";
  account: Account;
  session: DeviceSession;
  profile: Profile | null;
}

/** "refused": the request brought an access token that isn't valid any more. */
export type Caller = { kind: "guest" } | { kind: "refused" } | SignedInCaller;

interface AccessToken {
  sessionId: string;
  until: number;
}

const DEVICES: Record<string, Pick<DeviceSession, "name" | "platform">> = {
  android_tv: { name: "Android TV", platform: "tv" },
  android: { name: "Android phone", platform: "android" },
};
const UNKNOWN_DEVICE: Pick<DeviceSession, "name" | "platform"> = { name: "Web browser", platform: "web" };

export function openProfile(session: DeviceSession, profileId: string) {
  session.activeProfile = profileId;
  if (!session.openedProfiles.includes(profileId)) session.openedProfiles.push(profileId);
}

/** A request that left before a change of profile still belongs to the profile that it names. */
function profileOf(account: Account, session: DeviceSession, named: unknown): Profile | null {
  const id = session.openedProfiles.find((opened) => opened === named) ?? session.activeProfile;
  return account.profiles.find((profile) => profile.id === id) ?? null;
}

export function createSessions(store: Store, conditions: ConditionsHolder, now: () => number) {
  const accessTokens = new Map<string, AccessToken>();

  function locate(matches: (session: DeviceSession) => boolean) {
    for (const account of store.data.accounts) {
      const session = account.sessions.find(matches);
      if (session) return { account, session };
    }
    return null;
  }

  function newAccess(session: DeviceSession): SessionChange {
    const lifetimeSec = conditions.current.accessTokenSec;
    const accessToken = newToken();
    accessTokens.set(accessToken, { sessionId: session.id, until: now() + lifetimeSec * 1000 });
    return { accessToken, expiresIn: lifetimeSec };
  }

  function newRefresh(session: DeviceSession): SessionChange {
    const refreshToken = newToken();
    session.refresh = tokenDigest(refreshToken);
    return { refreshToken };
  }

  return {
    /** Signs a device in. An earlier session of the same device ends. */
    open(account: Account, headers: IncomingHttpHeaders, activeProfile: string | null = null): SessionChange {
      const deviceId = String(headers["x-device-id"] ?? randomUUID());
      const session: DeviceSession = {
        id: `dev_${randomUUID()}`,
        deviceId,
        ...(DEVICES[String(headers["x-client-platform"])] ?? UNKNOWN_DEVICE),
        lastSeen: new Date(now()).toISOString(),
        refresh: "",
        previousRefresh: null,
        activeProfile: null,
        openedProfiles: [],
      };
      if (activeProfile) openProfile(session, activeProfile);
      account.sessions = [session, ...account.sessions.filter((other) => other.deviceId !== deviceId)];
      return { ...newAccess(session), ...newRefresh(session), pending: null, activeProfile };
    },

    /**
     * Each renewal replaces the refresh token. The one before stays valid until the next renewal, for the response with
     * its successor may have been lost.
     */
    renew(refreshToken: string): SessionChange | null {
      const digest = tokenDigest(refreshToken);
      const found = locate((session) => session.refresh === digest || session.previousRefresh === digest);
      if (!found) return null;
      found.session.previousRefresh = digest;
      return { ...newAccess(found.session), ...newRefresh(found.session) };
    },

    callerOf(headers: IncomingHttpHeaders): Caller {
      const token = headers.authorization?.replace(/^Bearer /, "");
      if (!token) return { kind: "guest" };
      const access = accessTokens.get(token);
      const found = access && access.until > now() && locate((session) => session.id === access.sessionId);
      if (!found) return { kind: "refused" };
      const { account, session } = found;
      session.lastSeen = new Date(now()).toISOString();
      return {
        kind: "signed-in",
        account,
        session,
        profile: profileOf(account, session, headers["x-active-profile"]),
      };
    },

    end(account: Account, ended: (session: DeviceSession) => boolean) {
      account.sessions = account.sessions.filter((session) => !ended(session));
    },

    endByRefreshToken(refreshToken: string) {
      const digest = tokenDigest(refreshToken);
      const found = locate((session) => session.refresh === digest || session.previousRefresh === digest);
      if (found) this.end(found.account, (session) => session === found.session);
    },

    revokeAccessTokens: () => accessTokens.clear(),

    revokeRefreshTokens() {
      for (const account of store.data.accounts) {
        for (const session of account.sessions) {
          session.refresh = "";
          session.previousRefresh = null;
        }
      }
    },
  };
}

export type Sessions = ReturnType<typeof createSessions>;
