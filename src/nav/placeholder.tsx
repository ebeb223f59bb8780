import { useNavigation, useRoute } from "@react-navigation/native";
import { StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useI18n } from "../app/locale-provider";
import { Button } from "../ui/controls/button";
import { useTheme } from "../ui/theme/theme";
import { tokens } from "../ui/theme/tokens";
import { typeStyle } from "../ui/theme/type-style";
import { TvFrame } from "../ui/tv/tv-frame";

/** Stands in for a screen that is still to come. */
export function Placeholder() {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { top } = useSafeAreaInsets();
  const navigation = useNavigation();
  const { name } = useRoute();
  return (
    <TvFrame>
      <View
        testID={`placeholder-${name}`}
        style={[styles.page, { backgroundColor: c.ground, paddingTop: top }]}
      >
        <Text accessibilityRole="header" style={[typeStyle(locale, "title"), { color: c.ink }]}>
          {name}
        </Text>
        <Text style={[typeStyle(locale, "body"), styles.text, { color: c.muted }]}>
          {t("page.comingSoon")}
        </Text>
        {navigation.canGoBack() && (
          <Button
            label={t("nav.back")}
            onPress={navigation.goBack}
            variant="secondary"
            size="md"
            testID="placeholder-back"
          />
        )}
      </View>
    </TvFrame>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: "center", justifyContent: "center", gap: tokens.space[4] },
  text: { textAlign: "center" },
});
