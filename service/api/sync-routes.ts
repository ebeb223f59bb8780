/*
 * Takes in the changes that a device made on its own, and tells it their outcome and the present
 * state. All routes go through withProfile, so they work on the active profile alone. The my-list
 * routes set a mark directly, without the base version that a synced change carries.
 */
import { isRecord } from "vyx-common/models/values";
import { noContent, ok, refuse } from "../http/answer";
import type { Routes } from "../http/router";
import type { Service } from "../service";
import { isChange, resultOf, setMark, syncState, takeChange } from "../state/sync";
import { createAccess } from "./access";

export function syncRoutes(service: Service): Routes {
  const { withProfile } = createAccess(service);
  const at = () => new Date(service.now()).toISOString();
  return {
    "POST /v1/me/sync": withProfile(({ body }, { profile }) => {
      const items = isRecord(body) ? body.items : null;
      if (!Array.isArray(items)) return refuse(400, "INVALID");
      // What isn't a valid change is dropped without an error, and the client notices by the
      // missing key. An accepted key may still end in a conflict, which only the results route
      // tells.
      const changes = items.filter(isChange);
      // Changes are taken in the order of the list, so a later one can build on the version that
      // an earlier one made.
      for (const change of changes) takeChange(profile, change);
      return ok({ accepted: changes.map(({ key }) => key) });
    }),

    "GET /v1/me/sync/results": withProfile(({ query }, { profile }) => {
      // Splitting an empty string gives one empty key; the filter removes it, so a request without
      // keys gets an empty list.
      const keys = (query.get("keys") ?? "").split(",").filter(Boolean);
      return ok({ items: keys.map((key) => resultOf(profile, key)) });
    }),

    "GET /v1/me/sync/state": withProfile((_, { profile }) => ok({ items: syncState(profile) })),

    "PUT /v1/me/my-list/:titleId": withProfile(({ params }, { profile }) => {
      setMark(profile, "myList", params.titleId ?? "", true, at());
      return noContent();
    }),
    "DELETE /v1/me/my-list/:titleId": withProfile(({ params }, { profile }) => {
      setMark(profile, "myList", params.titleId ?? "", false, at());
      return noContent();
    }),
  };
}
