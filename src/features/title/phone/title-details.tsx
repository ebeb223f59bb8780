import { StyleSheet, Text, View } from "react-native";
import type { TitlePage } from "vyx-common/models/content";
import { detailRows } from "vyx-common/models/title";
import { useI18n } from "../../../app/locale-provider";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";

const LABEL_WIDTH = 96;

export function TitleDetails({ page }: { page: TitlePage }) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const type = typeStyle(locale, "meta");
  return (
    <View testID="title-details" style={[styles.panel, { backgroundColor: c.raised }]}>
      <Text accessibilityRole="header" style={[typeStyle(locale, "rail_title"), { color: c.ink }]}>
        {t("title.details")}
      </Text>
      {detailRows(page, locale, t).map(({ key, label, value }) => (
        <View key={key} accessible accessibilityLabel={`${label}: ${value}`} style={styles.row}>
          <Text style={[type, styles.label, { color: c.muted }]}>{label}</Text>
          <Text style={[type, styles.value, { color: c.ink }]}>{value}</Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    gap: tokens.space[2],
    marginHorizontal: tokens.space[4],
    padding: tokens.space[4],
    borderRadius: tokens.radius.lg,
  },
  row: { flexDirection: "row", gap: tokens.space[3] },
  label: { width: LABEL_WIDTH },
  value: { flex: 1 },
});
