import { StyleSheet } from "react-native";
import { tokens } from "../../../ui/theme/tokens";

/** Buttons that fill a line together, or one each where their labels need the room. */
export const buttonRow = StyleSheet.create({
  row: { flexDirection: "row", flexWrap: "wrap", gap: tokens.space[2] },
  button: { flexGrow: 1, maxWidth: "100%" },
});
