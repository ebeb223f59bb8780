import { contextFor } from "../content/reading";
import { noContent, notFound, ok } from "../http/answer";
import type { Routes } from "../http/router";
import { personalRow } from "../rows/personal-rows";
import { removeFromRow, restoreToRow } from "../rows/row-removal";
import type { Service } from "../service";
import { createAccess } from "./access";

export function rowRoutes(service: Service): Routes {
  const { withProfile } = createAccess(service);
  const at = () => new Date(service.now()).toISOString();
  return {
    "GET /v1/me/rows/:row": withProfile((call, caller) => {
      const { params, query } = call;
      const row = personalRow(
        contextFor(service, call, caller),
        caller.profile,
        params.row ?? "",
        query.get("sort"),
      );
      if (!row) return notFound();
      const limit = Number(query.get("limit")) || row.items.length;
      return ok({ ...row, items: row.items.slice(0, limit) });
    }),

    "DELETE /v1/me/rows/:row/items/:id": withProfile((call, caller) => {
      const { row = "", id = "" } = call.params;
      const removed = removeFromRow(contextFor(service, call, caller), caller.profile, row, id, at());
      if (!removed) return notFound();
      return removed === "unmarked" ? noContent() : ok(removed);
    }),

    "PUT /v1/me/rows/:row/items/:id": withProfile(({ params, body }, { profile }) => {
      restoreToRow(profile, params.row ?? "", params.id ?? "", body, at());
      return noContent();
    }),
  };
}
