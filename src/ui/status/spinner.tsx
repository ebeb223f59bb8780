import { useCallback, useState } from "react";
import { View } from "react-native";
import { timers } from "../../platform/timers";
import { HIDDEN_FROM_READERS } from "../theme/accessibility";
import { LEFT_TO_RIGHT } from "../theme/left-to-right";
import { useMotion } from "../theme/motion";
import { useTheme } from "../theme/theme";

/** Tiles count from the top left, row by row: the light goes round clockwise. */
export const HOP_ORDER = [0, 1, 3, 2] as const;
export const HOP_MS = 400;

const RESTING_OPACITY = 0.35;

export function spinnerBox(size: number) {
  const gap = Math.max(1, Math.round(size / 10));
  const tile = Math.floor((size - gap) / 2);
  return { gap, tile, side: 2 * tile + gap, radius: 0.18 * tile };
}

interface SpinnerProps {
  size?: number;
  /** Colour of the tiles at rest. */
  tile?: string;
}

/** Says nothing to screen readers: the control that shows it reports that it is busy. */
export function Spinner({ size = 24, tile: restingColour }: SpinnerProps) {
  const { c } = useTheme();
  const [hops, setHops] = useState(0);

  const hop = useCallback((reduced: boolean) => {
    if (reduced) return () => {};
    return timers.every(HOP_MS, () => setHops((count) => (count + 1) % HOP_ORDER.length));
  }, []);
  useMotion(hop);

  const { gap, tile, side, radius } = spinnerBox(size);
  const tileStyle = (index: number) => {
    const lit = HOP_ORDER[hops] === index;
    return {
      width: tile,
      height: tile,
      borderRadius: radius,
      backgroundColor: lit ? c.tileCopper : (restingColour ?? c.brand),
      opacity: lit ? 1 : RESTING_OPACITY,
    };
  };
  return (
    <View
      {...HIDDEN_FROM_READERS}
      style={[LEFT_TO_RIGHT, { flexDirection: "row", flexWrap: "wrap", gap, width: side, height: side }]}
    >
      {[0, 1, 2, 3].map((index) => (
        <View key={index} style={tileStyle(index)} />
      ))}
    </View>
  );
}
