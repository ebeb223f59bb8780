import { useEffect, useMemo, useRef } from "react";
import type { View } from "react-native";
import { menuEntry } from "vyx-common/tv";
import { useFocusNodes } from "../../tv/focus-nodes";
import { requestFocusUntil } from "../../tv/focus-request";
import { setZoneDestinations } from "../../tv/focus-zone";
import { usePlayerState } from "../use-player-state";
import type { TvPlayerController } from "./tv-player-controller";

/** Leads focus among the player's controls, from each moment at which they appear. The record stays the same. */
export function useControlFocus(player: TvPlayerController, isVisible: boolean) {
  const nodes = useFocusNodes();
  const transportZone = useRef<View>(null);
  const trackZone = useRef<View>(null);
  const awaited = useRef<string>(undefined);

  useEffect(() => {
    if (!isVisible) return;
    const control = player.focusToRestore();
    awaited.current = control;
    setZoneDestinations(transportZone, [nodes.node("playPause")]);
    return requestFocusUntil(nodes.node(control), () => awaited.current === undefined);
  }, [nodes, player, isVisible]);

  const entry = usePlayerState(player, ({ menu }) => menuEntry(menu())?.key);
  useEffect(() => {
    if (entry) setZoneDestinations(trackZone, [nodes.node(entry)]);
  }, [nodes, entry]);

  return useMemo(
    () => ({
      transportZone,
      trackZone,
      ref: nodes.ref,
      node: nodes.node,
      focused(control: string) {
        if (control === awaited.current) awaited.current = undefined;
        player.focused(control);
        setZoneDestinations(transportZone, [nodes.node(player.transportEntry())]);
      },
    }),
    [nodes, player],
  );
}

export type ControlFocus = ReturnType<typeof useControlFocus>;
