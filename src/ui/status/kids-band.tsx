import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { Icon } from "../controls/icon";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { kidsLines, type WatchingRules } from "./kids-lines";

interface KidsBandProps {
  policy?: WatchingRules | null;
  /** The policy couldn't be loaded. */
  failed?: boolean;
}

/** Tells a kids profile when bedtime is and how much watching is left today. */
export function KidsBand({ policy, failed = false }: KidsBandProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const lines = kidsLines(policy, failed, locale, t);
  if (!lines) return null;
  return (
    <View
      accessible
      accessibilityRole="text"
      testID="kids-band"
      style={[styles.band, { backgroundColor: c.brandSoft }]}
    >
      <Icon name="moon" color={c.brand} />
      <View style={styles.lines}>
        {lines.bedtime && (
          <Text style={[typeStyle(locale, "body_lg", 500), { color: c.ink }]}>{lines.bedtime}</Text>
        )}
        {lines.watching && (
          <Text style={[typeStyle(locale, "body"), { color: c.ink }]}>{lines.watching}</Text>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  band: {
    flexDirection: "row",
    alignItems: "flex-start",
    gap: tokens.space[3],
    paddingVertical: tokens.space[4],
    paddingHorizontal: tokens.space[6],
    borderRadius: tokens.radius.lg,
  },
  lines: { flex: 1, gap: tokens.space[1] },
});
