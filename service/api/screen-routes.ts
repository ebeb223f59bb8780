import { type Audience, type ReadContext, screenView, type Viewer } from "vyx-common/models/content";
import { createReading } from "../content/reading";
import type { Routes } from "../http/router";
import { personalRow } from "../rows/personal-rows";
import type { Service } from "../service";
import type { Profile } from "../state/records";

const PLATFORMS = ["android", "androidtv", "ios", "tvos", "web"] as const;

/** A device may fetch another audience's screen to keep for later. A kids profile gets its own alone. */
function askedViewer(viewer: Viewer, query: URLSearchParams): Viewer {
  const platform = PLATFORMS.find((name) => name === query.get("platform")) ?? viewer.platform;
  const deviceClass = platform === "androidtv" || platform === "tvos" ? "tv" : "other";
  const audience = query.get("audience") as Audience | null;
  const isKids = viewer.audience.startsWith("kids-");
  return {
    ...viewer,
    platform,
    deviceClass,
    audience: isKids ? viewer.audience : (audience ?? viewer.audience),
  };
}

/** Empty rows too: what the viewer watches or marks next shows in them without a new screen. */
const rowsOf =
  (context: ReadContext, profile: Profile): ReadContext["personal"] =>
  (name) =>
    personalRow(context, profile, name) ?? undefined;

export function screenRoutes(service: Service): Routes {
  const reading = createReading(service);
  return {
    "GET /v1/screens/:key": reading((context, { params, query }, profile) => {
      const asked = { ...context, viewer: askedViewer(context.viewer, query) };
      const isOwn = profile && asked.viewer.audience === context.viewer.audience;
      return screenView(isOwn ? { ...asked, personal: rowsOf(asked, profile) } : asked, params.key ?? "");
    }),
  };
}
