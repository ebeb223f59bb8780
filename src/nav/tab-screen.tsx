import { StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useI18n } from "../app/locale-provider";
import { EmptyState } from "../ui/status/empty-state";
import { useTheme } from "../ui/theme/theme";
import { typeStyle } from "../ui/theme/type-style";

/** The Downloads tab, whose content is still to come. */
export function TabScreen() {
  const { c, gutter } = useTheme();
  const { locale, t } = useI18n();
  const { top } = useSafeAreaInsets();
  return (
    <View testID="screen-downloads" style={[styles.page, { backgroundColor: c.ground, paddingTop: top }]}>
      <Text
        accessibilityRole="header"
        style={[typeStyle(locale, "title"), { color: c.ink, paddingHorizontal: gutter }]}
      >
        {t("page.downloads")}
      </Text>
      <EmptyState message={t("page.downloadsSoon")} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
