import { contextFor } from "../content/reading";
import { noContent, notFound, ok } from "../http/answer";
import type { Routes } from "../http/router";
import { personalRow } from "../rows/personal-rows";
import { forgetTitle, remember } from "../rows/row-removal";
import type { Service } from "../service";
import { setMark } from "../state/sync";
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
      if (row === "my-list") {
        setMark(caller.profile, "myList", id, false, at());
        return noContent();
      }
      const forgotten = forgetTitle(contextFor(service, call, caller), caller.profile, row, id, at());
      return forgotten ? ok(forgotten) : notFound();
    }),

    "PUT /v1/me/rows/:row/items/:id": withProfile(({ params, body }, { profile }) => {
      if (params.row === "my-list") setMark(profile, "myList", params.id ?? "", true, at());
      else remember(profile, body, at());
      return noContent();
    }),
  };
}
