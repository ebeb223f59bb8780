import { useRoute } from "@react-navigation/native";
import type { ComponentType } from "react";
import { type RouteName, VIEWER_STEPS } from "vyx-common/models/navigation";
import { usePlayerRoute } from "../app/session/play-gate";
import { screenOf } from "../features/screens";
import { isTV } from "../platform/device";
import { perViewer } from "./per-viewer";
import { Placeholder } from "./placeholder";
import { TabNavigator } from "./tab-navigator";

/** Draws a player only where its play needs no account, or has one. */
function guarded(name: "Player" | "LivePlayer", Player: ComponentType): ComponentType {
  return function GuardedPlayer() {
    const { params } = useRoute();
    return usePlayerRoute({ name, params: params as Record<string, unknown> }) && <Player />;
  };
}

function createComponent(name: RouteName): ComponentType {
  const screen = name === "Tabs" ? TabNavigator : (screenOf(name, isTV()) ?? Placeholder);
  // What plays goes on, whoever watches.
  if (name === "Player" || name === "LivePlayer") return guarded(name, screen);
  return name === "Tabs" || VIEWER_STEPS.has(name) ? screen : perViewer(screen);
}

const components = new Map<RouteName, ComponentType>();

/** The same component for the same route: another one would be mounted anew. */
export function componentFor(name: RouteName): ComponentType {
  const component = components.get(name) ?? createComponent(name);
  components.set(name, component);
  return component;
}
