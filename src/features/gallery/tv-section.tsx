/*
 * Frames a group of TV controls with a title above and a focus zone around them. The title stays
 * outside the zone, and the controls wrap within it, aligned at the top so that taller ones don't
 * shift their neighbours.
 */
import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { FocusZone } from "../../tv/focus-zone";
import { useTvType } from "../../tv/tv-type";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";

export function Section({ name, children }: { name: string; children?: ReactNode }) {
  const { c } = useTheme();
  const { type } = useTvType();
  return (
    <View testID={`gallery-${name}`} style={styles.section}>
      <Text style={[type("code"), { color: c.faint }]}>{name}</Text>
      <FocusZone style={styles.row}>{children}</FocusZone>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: tokens.space[4], paddingHorizontal: tokens.space[24], paddingVertical: tokens.space[4] },
  row: { flexDirection: "row", flexWrap: "wrap", alignItems: "flex-start", gap: tokens.space[6] },
});
