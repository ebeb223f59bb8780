/*
 * Gives the phone gallery its frame: a titled section, and a row that wraps its controls onto
 * further lines. Side padding comes from the theme's gutter, the spaces between from the tokens.
 */
import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { typeStyle } from "../../ui/theme/type-style";

interface SectionProps {
  name: string;
  /** Lets its content reach the screen's edges, as rails do. */
  wide?: boolean;
  children?: ReactNode;
}

/**
 * The gutter is applied once, to the whole section or, when wide, to the title alone. The title
 * thus stays on the same margin while wide content touches the edges.
 */
export function Section({ name, wide = false, children }: SectionProps) {
  const { c, gutter } = useTheme();
  return (
    <View testID={`gallery-${name}`} style={[styles.section, { paddingHorizontal: wide ? 0 : gutter }]}>
      <Text style={[typeStyle("en", "code"), { color: c.faint, paddingHorizontal: wide ? gutter : 0 }]}>
        {name}
      </Text>
      {children}
    </View>
  );
}

/** Controls side by side, on as many lines as they need. */
export const Row = ({ children }: { children?: ReactNode }) => <View style={styles.row}>{children}</View>;

const styles = StyleSheet.create({
  section: { gap: tokens.space[3], paddingVertical: tokens.space[4] },
  row: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: tokens.space[2] },
});
