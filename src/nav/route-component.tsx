import { useRoute } from "@react-navigation/native";
import type { ComponentType } from "react";
import type { RouteName } from "vyx-common/models/navigation";
import { usePlayerRoute } from "../app/session/play-gate";
import { screenOf } from "../features/screens";
import { isTV } from "../platform/device";
import { Placeholder } from "./placeholder";
import { TabNavigator } from "./tab-navigator";

/** Draws a player only where its play needs no account, or has one. */
function guarded(name: "Player" | "LivePlayer", Player: ComponentType): ComponentType {
  return function GuardedPlayer() {
    const { params } = useRoute();
    return usePlayerRoute({ name, params: params as Record<string, unknown> }) && <Player />;
  };
}

const components = new Map<RouteName, ComponentType>();

/** The same component for the same route: another one would be mounted anew. */
export function componentFor(name: RouteName): ComponentType {
  let component = components.get(name);
  if (!component) {
    const screen = name === "Tabs" ? TabNavigator : (screenOf(name, isTV()) ?? Placeholder);
    component = name === "Player" || name === "LivePlayer" ? guarded(name, screen) : screen;
    components.set(name, component);
  }
  return component;
}
