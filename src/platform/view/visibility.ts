import { StyleSheet } from "react-native";

/** The cheapest ways to keep a view from being seen. */
export const VISIBILITY = StyleSheet.create({
  visible: { opacity: 1 },
  /** For a view that may be needed at the next key. */
  hidden: { opacity: 0 },
  /** For one that isn't needed soon. It still takes focus, which a held key may bring before the view is back. */
  offscreen: { opacity: 0 },
});
