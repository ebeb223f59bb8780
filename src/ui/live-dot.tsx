import { useCallback, useState } from "react";
import { Animated } from "react-native";
import { startPulse, useMotion } from "./motion";
import { tokens } from "./tokens";

const LOW_OPACITY = 0.35;

export function LiveDot({ color, size = tokens.space[2] }: { color: string; size?: number }) {
  const [opacity] = useState(() => new Animated.Value(1));
  const pulse = useCallback(
    (reduced: boolean) => (reduced ? () => {} : startPulse(opacity, LOW_OPACITY)),
    [opacity],
  );
  useMotion(pulse);
  return (
    <Animated.View
      style={{ width: size, height: size, borderRadius: size / 2, backgroundColor: color, opacity }}
    />
  );
}
