import { StyleSheet, type ViewStyle } from "react-native";

/** The cheapest ways to keep a view from being seen. A browser would go on painting what is only transparent. */
export const VISIBILITY = StyleSheet.create({
  visible: { visibility: "visible" } as ViewStyle,
  hidden: { visibility: "hidden" } as ViewStyle,
  // Cut away, it keeps its layout and can take focus before it is back.
  offscreen: { clipPath: "inset(50%)" } as ViewStyle,
});
