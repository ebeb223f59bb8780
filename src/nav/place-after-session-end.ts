import { type AuthStage, routesFor } from "vyx-common/models/navigation";
import type { NavPlace, PlaceRoute, SessionState } from "vyx-common/models/session";
import { homeReset } from "../app/session/guest-place";

interface LeftState {
  index?: number;
  routes: readonly (PlaceRoute & { state?: LeftState })[];
}

/** Tabs that show the viewer's own things; a guest isn't led back to them. */
export const PERSONAL_TABS: ReadonlySet<string> = new Set(["Account"]);

const GUEST_ROUTES: ReadonlySet<string> = new Set(routesFor("guest").map(({ name }) => name));

export const isHome = ({ routes: [first, ...others] }: NavPlace): boolean =>
  first?.name === "Tabs" && !first.state && others.length === 0;

const bare = ({ name, params }: PlaceRoute): PlaceRoute => ({ name, ...(params && { params }) });

/** The tabs are restored by their state alone: a `screen` parameter would open its own tab over them. */
function tabsPlace({ name, state }: LeftState["routes"][number]): PlaceRoute {
  const index = state?.index ?? 0;
  const focused = state?.routes[index];
  if (!state || !focused || PERSONAL_TABS.has(focused.name)) return { name };
  return { name, state: { index, routes: state.routes.map(bare) } };
}

/** Where a viewer goes on as a guest once their session is over; null where nothing is to be restored. */
export function placeAfterSessionEnd(
  left: LeftState | undefined,
  endedBy: SessionState["endedBy"],
  stage: AuthStage,
): NavPlace | null {
  if (stage !== "guest") return null;
  if (endedBy !== "server") return homeReset();
  const kept = (left?.routes ?? []).filter(({ name }) => GUEST_ROUTES.has(name));
  if (kept[0]?.name !== "Tabs") return homeReset();
  const routes = kept.map((route) => (route.name === "Tabs" ? tabsPlace(route) : bare(route)));
  return { index: routes.length - 1, routes };
}
