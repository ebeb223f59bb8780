import { type ReactNode, useEffect, useState } from "react";
import { Animated } from "react-native";
import { useReducedMotion } from "../../platform/view/reduced-motion";
import { settling } from "../theme/motion";
import { tokens } from "../theme/tokens";

/** Later cards don't wait longer than this one. */
const LAST_STAGGERED = 8;

const settleDelayMs = (index: number): number =>
  Math.min(index, LAST_STAGGERED) * tokens.motion.duration.stagger;

/** Lets the cards of a row come to rest one after another. */
export function Settle({ index, children }: { index: number; children?: ReactNode }) {
  const reduced = useReducedMotion();
  const [opacity] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const run = Animated.timing(opacity, {
      toValue: 1,
      delay: reduced ? 0 : settleDelayMs(index),
      useNativeDriver: true,
      ...settling(tokens.motion.duration.slow, reduced),
    });
    run.start();
    return () => run.stop();
  }, [index, reduced, opacity]);

  const lift = opacity.interpolate({ inputRange: [0, 1], outputRange: [tokens.space[2], 0] });
  return (
    <Animated.View style={{ opacity, transform: reduced ? [] : [{ translateY: lift }] }}>
      {children}
    </Animated.View>
  );
}
