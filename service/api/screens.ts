import type { ScreenQuery } from "vyx-common/models/content";
import type { Routes } from "../http/router";
import type { Service } from "../service";
import { createAccess } from "./access";
import { contentAnswer } from "./content-answer";

export function screenRoutes(service: Service): Routes {
  const { anyone } = createAccess(service);
  return {
    "GET /v1/screens/:key": anyone((call, caller) =>
      contentAnswer(service, call, caller, (source, viewer) => {
        const asked = call.query.get("maxMaturityRank");
        const cap = Math.min(
          viewer.maxMaturityRank ?? Number.POSITIVE_INFINITY,
          asked === null ? 5 : Number(asked),
        );
        const query: ScreenQuery = { maxMaturityRank: cap };
        const platform = call.query.get("platform");
        if (platform) query.platform = platform as ScreenQuery["platform"];
        return source.getScreen(call.params.key ?? "", query);
      }),
    ),
  };
}
