import { useCallback, useState } from "react";
import { Animated, type ViewProps } from "react-native";
import { createPulser } from "../../platform/view/pulser";
import { useMotion } from "../theme/motion";
import { tokens } from "../theme/tokens";

const FADE = { fadeMs: tokens.motion.duration.pulse / 2, bezier: tokens.motion.easing.pulse };

interface PulsingViewProps extends ViewProps {
  /** The opacity that it fades down to. */
  low: number;
  /** The rest before each turn. */
  waitMs?: number;
}

/** Fades down and back without end, unless the viewer asked for less motion. */
export function PulsingView({ low, waitMs = 0, style, ...props }: PulsingViewProps) {
  const [pulser] = useState(createPulser);
  const start = useCallback(
    (reduced: boolean) => (reduced ? () => {} : pulser.start({ ...FADE, low, waitMs })),
    [pulser, low, waitMs],
  );
  useMotion(start);
  return <Animated.View {...props} ref={pulser.ref} style={[style, pulser.style]} />;
}
