import type { ViewStyle } from "react-native";

/** Draws a view over the siblings that follow it. */
export const RAISED: ViewStyle = { zIndex: 1 };
