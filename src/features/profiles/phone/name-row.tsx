/*
 * Lays out a tile beside a text field that takes the remaining width, in a FocusRow.
 */
import type { ComponentProps, ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { MAX_NAME_LENGTH } from "vyx-common/models/profiles";
import { FocusRow } from "../../../tv/focus-zone";
import { TextField } from "../../../ui/form/text-field";
import { tokens } from "../../../ui/theme/tokens";

/**
 * Takes the text field's own props and hands them on as they are. The exception is maxLength,
 * which is set after the spread, so a caller's value for it would be overridden by
 * MAX_NAME_LENGTH.
 */
interface NameRowProps extends ComponentProps<typeof TextField> {
  /** Shows how the profile will look. */
  tile: ReactNode;
}

/** A profile's tile and the field for its name. */
export function NameRow({ tile, ...field }: NameRowProps) {
  return (
    <FocusRow style={styles.row}>
      {tile}
      <View style={styles.field}>
        <TextField {...field} maxLength={MAX_NAME_LENGTH} />
      </View>
    </FocusRow>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "flex-start", gap: tokens.space[4] },
  field: { flex: 1 },
});
