import { StyleSheet } from "react-native";
import { tokens } from "../theme/tokens";

/** For empty, loading and error states that replace a screen's content. */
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
