import type { EdgeInsets } from "react-native-safe-area-context";
import { direction } from "../../../platform/window/layout-direction";
import { tokens } from "../../../ui/theme/tokens";

/** Keeps what a bar holds clear of the device's edges. */
export function barPadding({ left, right }: Pick<EdgeInsets, "left" | "right">) {
  const [start, end] = direction.isRtl() ? [right, left] : [left, right];
  return {
    paddingStart: Math.max(start, tokens.space[6]),
    paddingEnd: Math.max(end, tokens.space[6]),
  };
}
