import { StyleSheet } from "react-native";

/** The cheapest ways to keep a view from being seen. */
export const SIGHT = StyleSheet.create({
  seen: { opacity: 1 },
  /** For a view that may be needed at the next key. */
  unseen: { opacity: 0 },
  /** For one that isn't needed soon. It still takes focus, which a held key may bring before the view is back. */
  away: { opacity: 0 },
});
