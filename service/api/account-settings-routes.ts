import { isRecord } from "vyx-common/models/values";
import { noContent, notFound, ok } from "../http/answer";
import type { Routes } from "../http/router";
import type { Service } from "../service";
import { merged } from "../state/merge";
import { createAccess } from "./access";

export function accountSettingsRoutes(service: Service): Routes {
  const { signedIn, withProfile } = createAccess(service);
  return {
    "GET /v1/me/preferences": signedIn((_, { account }) => ok(account.preferences)),
    "PATCH /v1/me/preferences": signedIn(({ body }, { account }) => {
      account.preferences = merged(account.preferences, isRecord(body) ? body : {});
      return ok(account.preferences);
    }),

    "GET /v1/me/devices": signedIn((_, { account }) =>
      ok({
        items: account.sessions.map(({ id, name, platform, lastSeen }) => ({ id, name, platform, lastSeen })),
      }),
    ),
    "DELETE /v1/me/devices/:id": signedIn(({ params }, { account }) => {
      const session = account.sessions.find(({ id }) => id === params.id);
      if (!session) return notFound();
      service.sessions.end(account, (other) => other === session);
      return noContent();
    }),

    "GET /v1/me/recent-searches": withProfile((_, { profile }) => ok({ items: profile.recentSearches })),
    "DELETE /v1/me/recent-searches": withProfile(({ query }, { profile }) => {
      const one = query.get("query");
      profile.recentSearches = profile.recentSearches.filter(
        (search) => one !== null && search.query !== one,
      );
      return noContent();
    }),
  };
}
