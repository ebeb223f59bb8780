import { useEffect } from "react";
import { Easing } from "react-native";
import { isMotionReduced } from "../../platform/view/reduced-motion";
import { tokens } from "./tokens";

const { duration, easing } = tokens.motion;

const SETTLE = Easing.bezier(...easing.settle);

interface Motion {
  duration: number;
  easing: (progress: number) => number;
}

/** A movement that comes to rest, or hardly one for viewers who asked for less motion. */
export const settling = (durationMs: number, reduced: boolean): Motion =>
  reduced ? { duration: duration.fast, easing: Easing.linear } : { duration: durationMs, easing: SETTLE };

/** Starts an animation once the device's motion setting is known; `start` returns a function that stops it. */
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
