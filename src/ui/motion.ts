import { useEffect } from "react";
import { Animated, Easing } from "react-native";
import { isMotionReduced } from "../platform/reduced-motion";
import { tokens } from "./tokens";

const { duration, easing } = tokens.motion;

const SETTLE = Easing.bezier(...easing.settle);
const PULSE = Easing.bezier(...easing.pulse);

interface Motion {
  duration: number;
  easing: (progress: number) => number;
}

/** A movement that comes to rest, or hardly one for viewers who asked for less motion. */
export const settling = (durationMs: number, reduced: boolean): Motion =>
  reduced ? { duration: duration.fast, easing: Easing.linear } : { duration: durationMs, easing: SETTLE };

/** Starts an animation once the device has said whether motion is welcome; `start` answers how to stop it. */
export function useMotion(start: (reduced: boolean) => () => void): void {
  useEffect(() => {
    let mounted = true;
    let stop: (() => void) | undefined;
    const begin = (reduced: boolean) => {
      if (mounted) stop = start(reduced);
    };
    isMotionReduced().then(begin, () => begin(true));
    return () => {
      mounted = false;
      stop?.();
    };
  }, [start]);
}

/** Fades down to `low` and back without end, resting for `waitMs` before each turn. */
export function startPulse(opacity: Animated.Value, low: number, waitMs = 0): () => void {
  const fade = (toValue: number) =>
    Animated.timing(opacity, { toValue, duration: duration.pulse / 2, easing: PULSE, useNativeDriver: true });
  const pulse = Animated.loop(Animated.sequence([Animated.delay(waitMs), fade(low), fade(1)]));
  pulse.start();
  return () => pulse.stop();
}
