/*
 * Answers a screen by its key from the release that the reading context holds. With a profile, the
 * context first gets a personal lookup, which screenView can call by row name; without one the
 * context goes through unchanged.
 */
import { type ReadContext, screenView } from "vyx-common/models/content";
import { createReading } from "../content/reading";
import type { Routes } from "../http/router";
import { personalRow } from "../rows/personal-rows";
import type { Service } from "../service";
import type { Profile } from "../state/records";

/** A row that has nothing to show leaves no gap in the screen. */
const rowsOf =
  (context: ReadContext, profile: Profile): ReadContext["personal"] =>
  (name) => {
    const row = personalRow(context, profile, name);
    // A row that personalRow doesn't give and a row of zero items both become undefined, so the
    // caller has one case to handle.
    return row && row.items.length > 0 ? row : undefined;
  };

export function screenRoutes(service: Service): Routes {
  const reading = createReading(service);
  return {
    "GET /v1/screens/:key": reading((context, { params }, profile) =>
      screenView(profile ? { ...context, personal: rowsOf(context, profile) } : context, params.key ?? ""),
    ),
  };
}
