import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Button, type ButtonProps } from "../../../ui/controls/button";
import { tokens } from "../../../ui/theme/tokens";

/** Buttons that fill a line together, or one each where their labels need the room. */
export const ButtonRow = ({ children }: { children: ReactNode }) => (
  <View style={styles.row}>{children}</View>
);

export const RowButton = (props: Omit<ButtonProps, "size" | "style">) => (
  <Button {...props} size="md" style={styles.button} />
);

const styles = StyleSheet.create({
  row: { flexDirection: "row", flexWrap: "wrap", gap: tokens.space[2] },
  button: { flexGrow: 1, maxWidth: "100%" },
});
