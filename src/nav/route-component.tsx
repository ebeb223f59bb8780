import { useRoute } from "@react-navigation/native";
import { type ComponentType, useEffect, useEffectEvent, useState } from "react";
import { type RouteName, VIEWER_STEPS } from "vyx-common/models/navigation";
import { usePlayerRoute } from "../app/session/play-gate";
import { useAuthStage } from "../app/session/use-auth-stage";
import { screenOf } from "../features/screens";
import { isTV } from "../platform/device";
import { PlayerWaiting } from "../player/player-waiting";
import { perViewer } from "./per-viewer";
import { Placeholder } from "./placeholder";
import { TabNavigator } from "./tab-navigator";
import { useGoBack } from "./use-go-back";

/** Draws a player only where its play needs no account, or has one. */
function guarded(name: "Player" | "LivePlayer", Player: ComponentType): ComponentType {
  return function GuardedPlayer() {
    const { params } = useRoute();
    const isOpen = usePlayerRoute({ name, params: params as Record<string, unknown> });
    return isOpen ? <Player /> : <PlayerWaiting />;
  };
}

/** Opens the first profile's step only while one is due: a link leads there at any time. */
function whenDue(FirstProfile: ComponentType): ComponentType {
  return function DueFirstProfile() {
    const stage = useAuthStage();
    // Saving the profile changes the stage, and the step itself then leads on.
    const [isDue] = useState(stage === "first-profile" || stage === "passkey");
    const leave = useEffectEvent(useGoBack());
    useEffect(() => {
      if (!isDue) leave();
    }, [isDue]);
    return isDue && <FirstProfile />;
  };
}

function createComponent(name: RouteName): ComponentType {
  const screen = name === "Tabs" ? TabNavigator : (screenOf(name, isTV()) ?? Placeholder);
  // A player isn't remounted: playback goes on when the viewer changes.
  if (name === "Player" || name === "LivePlayer") return guarded(name, screen);
  if (name === "FirstProfile") return whenDue(screen);
  return name === "Tabs" || VIEWER_STEPS.has(name) ? screen : perViewer(screen);
}

const components = new Map<RouteName, ComponentType>();

/** Always the same component for a route: React would remount another one. */
export function componentFor(name: RouteName): ComponentType {
  const component = components.get(name) ?? createComponent(name);
  components.set(name, component);
  return component;
}
