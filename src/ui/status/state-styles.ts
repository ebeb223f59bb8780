import { StyleSheet } from "react-native";
import { tokens } from "../theme/tokens";

/** Of the blocks that stand in a screen's place when it has nothing to show. */
export const stateStyles = StyleSheet.create({
  block: {
    flex: 1,
    alignItems: "center",
    justifyContent: "center",
    gap: tokens.space[4],
    padding: tokens.space[8],
  },
  centred: { textAlign: "center" },
});
