import type { Unsubscribe } from "vyx-common/models/ports";
import { remoteConfigTransition } from "../app/config/remote-config";
import { contentTransition } from "../app/content/content-runtime";
import { checkContent, promoteContent } from "../app/content/content-update";
import { noteScreen } from "../app/freshness";
import { localFirstTransition } from "../app/local-first/local-first";
import { availabilityTransition } from "../app/online-reporting";

export interface ScreenTransitionEvent {
  to: string;
  /** Absent at the first transition. */
  from?: string;
  /** Whether content that had arrived became current. */
  promoted: boolean;
}

interface RouteState {
  index?: number;
  routes: readonly { key?: string; name: string; state?: RouteState }[];
}

export interface FocusedRoute {
  /** The keys of the route and of those around it. */
  key: string;
  name: string;
}

type Listener = (event: ScreenTransitionEvent) => void;

const listeners = new Set<Listener>();
let last: FocusedRoute | undefined;

export function focusedRoute(state: RouteState | undefined): FocusedRoute | undefined {
  let focused: FocusedRoute | undefined;
  let level = state;
  while (level && level.routes.length > 0) {
    const end = level.routes.length - 1;
    const route = level.routes[Math.min(Math.max(level.index ?? end, 0), end)];
    if (!route) break;
    const key = route.key ?? route.name;
    focused = { key: focused ? `${focused.key}/${key}` : key, name: route.name };
    level = route.state;
  }
  return focused;
}

function attempt<T>(step: () => T): T | undefined {
  try {
    return step();
  } catch {
    return undefined;
  }
}

/**
 * Notes where the viewer is. Arriving on another screen is the one moment at which what has arrived meanwhile may come
 * into force: nothing changes under a viewer's eyes.
 */
export function screenTransition(state: RouteState | undefined): void {
  const route = focusedRoute(state);
  if (!route || route.key === last?.key) return;
  const from = last?.name;
  last = route;

  attempt(remoteConfigTransition);
  const promoted = attempt(promoteContent) ?? false;
  attempt(contentTransition);
  const event = { to: route.name, ...(from !== undefined && { from }), promoted };
  for (const listener of [...listeners]) attempt(() => listener(event));
  attempt(checkContent);
  attempt(availabilityTransition);
  attempt(localFirstTransition);
  attempt(() => noteScreen(route.name));
}

export function onScreenTransition(listener: Listener): Unsubscribe {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
