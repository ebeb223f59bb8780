import { PulsingView } from "../status/pulsing-view";
import { tokens } from "../theme/tokens";

const LOW_OPACITY = 0.35;

export function LiveDot({ color, size = tokens.space[2] }: { color: string; size?: number }) {
  const dot = { width: size, height: size, borderRadius: size / 2, backgroundColor: color };
  return <PulsingView low={LOW_OPACITY} style={dot} />;
}
