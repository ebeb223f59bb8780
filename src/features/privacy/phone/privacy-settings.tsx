import { ScrollView, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useI18n } from "../../../app/locale-provider";
import { Button } from "../../../ui/controls/button";
import { Banner } from "../../../ui/form/banner";
import { TopBarButton } from "../../../ui/form/top-bar-button";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { usePrivacySettings } from "../use-privacy-settings";
import { ConsentCategories, EssentialCategory } from "./consent-categories";
import { PrivacyPolicyLink } from "./privacy-policy-link";

/** The phone's privacy settings. They follow whoever is watching, also somebody who isn't signed in. */
export function PrivacySettings() {
  const { kids, choices, change, busy, failed, leave, save } = usePrivacySettings();
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { top, bottom } = useSafeAreaInsets();
  return (
    <View testID="privacy-screen" style={[styles.screen, { paddingTop: top, backgroundColor: c.ground }]}>
      <View style={styles.header}>
        <TopBarButton icon="back" label={t("nav.back")} onPress={leave} testID="privacy-back" />
        <Text accessibilityRole="header" style={[typeStyle(locale, "title"), styles.title, { color: c.ink }]}>
          {t("consent.settings")}
        </Text>
      </View>
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom + tokens.space[6] }]}>
        {failed && <Banner message={t("consent.saveFailed")} testID="privacy-save-failed" />}
        {kids && <Banner kind="info" message={t("consent.kidsOff")} testID="privacy-kids" />}
        <View style={[styles.card, { backgroundColor: c.raised }]}>
          {kids ? (
            <EssentialCategory />
          ) : (
            <ConsentCategories value={choices} onChange={change} disabled={busy} />
          )}
        </View>
        {!kids && (
          <>
            <Button testID="privacy-save" label={t("consent.save")} busy={busy} onPress={save} />
            <PrivacyPolicyLink testID="privacy-policy" />
          </>
        )}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  header: { gap: tokens.space[2], paddingHorizontal: tokens.space[2], paddingBottom: tokens.space[4] },
  title: { paddingHorizontal: tokens.space[2] },
  content: { gap: tokens.space[4], paddingHorizontal: tokens.space[4] },
  card: { padding: tokens.space[4], borderRadius: tokens.radius.lg },
});
