import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import { useTvType } from "../../../tv/tv-type";
import { useTheme } from "../../../ui/theme/theme";
import { rowSize } from "./row-size";

/** The data without which nothing works, and which can't be refused. */
export function TvEssential() {
  const theme = useTheme();
  const { t } = useI18n();
  const { type } = useTvType();
  const { padding, gap, textGap } = rowSize(theme);
  const { c } = theme;
  return (
    <View accessible testID="tv-consent-essential" style={{ paddingHorizontal: padding, gap: textGap }}>
      <View style={[styles.row, { gap }]}>
        <Text style={[type("tv_label", 500), styles.name, { color: c.ink }]}>{t("consent.essential")}</Text>
        <Text style={[type("tv_label"), { color: c.muted }]}>{t("consent.alwaysOn")}</Text>
      </View>
      <Text style={[type("tv_label"), { color: c.muted }]}>{t("consent.essentialBody")}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row" },
  name: { flex: 1 },
});
