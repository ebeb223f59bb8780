import { createRef } from "react";
import type { View } from "react-native";
import type { Pulser } from "./pulser";

/** The toolkit would animate by script, at every frame. The browser's own animations need no page for that. */
export function createPulser(): Pulser {
  const ref = createRef<View>();
  return {
    ref,
    start({ waitMs, low, fadeMs, bezier }) {
      const duration = waitMs + 2 * fadeMs;
      const easing = `cubic-bezier(${bezier})`;
      const steps = [
        { opacity: 1 },
        { opacity: 1, offset: waitMs / duration, easing },
        { opacity: low, offset: (waitMs + fadeMs) / duration, easing },
        { opacity: 1 },
      ];
      const loop = (ref.current as unknown as Element | null)?.animate(steps, {
        duration,
        iterations: Infinity,
      });
      return () => loop?.cancel();
    },
  };
}
