import { useEffect, useRef, useState } from "react";
import type { View } from "react-native";
import { menuEntry } from "vyx-common/tv";
import { useFocusNodes } from "../../tv/focus-nodes";
import type { FocusTargetProps } from "../../tv/focus-order";
import { preferredFocus, requestFocusUntil } from "../../tv/focus-request";
import { setZoneDestinations } from "../../tv/focus-zone";
import { TV_SCREENS } from "../../tv/screens";
import type { TitlePlayer } from "./title-player";
import { usePlayerState } from "./use-player-state";

type Target = Parameters<typeof TV_SCREENS.TvPlayer.testID>[0];

/** Leads focus among the player's controls, from the moment that they appear. */
export function useControlFocus(player: TitlePlayer) {
  const nodes = useFocusNodes();
  const transportZone = useRef<View>(null);
  const trackZone = useRef<View>(null);
  const [first] = useState(player.focusToRestore);
  const isRestored = useRef(false);

  useEffect(() => {
    setZoneDestinations(transportZone, [nodes.node("playPause")]);
    return requestFocusUntil(nodes.node(first), () => isRestored.current);
  }, [nodes, first]);

  const entry = usePlayerState(player, ({ menu }) => menuEntry(menu())?.key);
  useEffect(() => {
    if (entry) setZoneDestinations(trackZone, [nodes.node(entry)]);
  }, [nodes, entry]);

  return {
    transportZone,
    trackZone,
    ref: nodes.ref,
    target(name: Target, index?: number): FocusTargetProps {
      const key = index === undefined ? name : `${name}.${index}`;
      return { testID: TV_SCREENS.TvPlayer.testID(name, index), ...preferredFocus(key === first) };
    },
    focused(control: string) {
      isRestored.current ||= control === first;
      player.focused(control);
      setZoneDestinations(transportZone, [nodes.node(player.transportEntry())]);
    },
  };
}

export type ControlFocus = ReturnType<typeof useControlFocus>;
