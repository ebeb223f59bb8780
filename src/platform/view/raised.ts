import type { ViewStyle } from "react-native";

/**
 * Draws a view over the siblings that follow it. With a `zIndex` that changes, the platform would take all of them out
 * and put them back, and focus with them.
 */
export const RAISED: ViewStyle = { elevation: 1, shadowColor: "transparent" };
