import type { Ref } from "react";
import { Animated, Easing, type View } from "react-native";
import type { Unsubscribe } from "vyx-common/models/ports";

/** Rests, fades down to `low` and back, and begins again. */
export interface Pulse {
  waitMs: number;
  low: number;
  /** Each way. */
  fadeMs: number;
  bezier: readonly [number, number, number, number];
}

/** Pulses one view off the JS thread, where an endless animation would delay every key. */
export interface Pulser {
  /** Both go to an animated view. */
  ref?: Ref<View>;
  style?: { opacity: Animated.Value };
  start(pulse: Pulse): Unsubscribe;
}

export function createPulser(): Pulser {
  const opacity = new Animated.Value(1);
  return {
    style: { opacity },
    start({ waitMs, low, fadeMs, bezier }) {
      const motion = { duration: fadeMs, easing: Easing.bezier(...bezier), useNativeDriver: true };
      const fade = (toValue: number) => Animated.timing(opacity, { toValue, ...motion });
      const loop = Animated.loop(Animated.sequence([Animated.delay(waitMs), fade(low), fade(1)]));
      loop.start();
      return () => loop.stop();
    },
  };
}
