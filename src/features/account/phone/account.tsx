import { useEffect, useRef } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { brand } from "vyx-common/brand/pandovira";
import { footerLine } from "vyx-common/models/account";
import { errorText } from "vyx-common/models/service";
import { useI18n } from "../../../app/locale-provider";
import { useChromeInsets } from "../../../nav/use-chrome-insets";
import { appVersion } from "../../../platform/app-version";
import { Button } from "../../../ui/controls/button";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { DevicesGroup } from "./devices-group";
import { HelpGroup } from "./help-group";
import { MyListBlock } from "./my-list-block";
import { NotificationsGroup } from "./notifications-group";
import { PlanGroup } from "./plan-group";
import { ProfileBlock } from "./profile-block";
import { SettingsGroup } from "./settings-group";
import { type GroupProps, useAccountPage } from "./use-account-page";

function SignOut({ page }: GroupProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  return (
    <View style={styles.signOut}>
      <Button
        testID="account-sign-out"
        label={t("account.signOutDevice")}
        variant="secondary"
        onPress={page.signOut}
      />
      <Text testID="account-footer" style={[typeStyle(locale, "caption"), styles.footer, { color: c.muted }]}>
        {footerLine(brand.name[locale], appVersion(), t)}
      </Text>
    </View>
  );
}

/** The phone's account page. */
export function Account() {
  const page = useAccountPage();
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { top, bottom } = useSafeAreaInsets();
  const chrome = useChromeInsets();
  const scroll = useRef<ScrollView>(null);
  const { sections, problem } = page;

  useEffect(() => {
    if (problem) scroll.current?.scrollTo({ y: 0, animated: true });
  }, [problem]);

  return (
    <View testID="screen-account" style={[styles.screen, { paddingTop: top, backgroundColor: c.ground }]}>
      <View style={styles.header}>
        <Text accessibilityRole="header" style={[typeStyle(locale, "title"), { color: c.ink }]}>
          {locale === "ar" ? t("nav.myAccount") : t("nav.myBrand")}
        </Text>
      </View>
      <ScrollView
        ref={scroll}
        testID="account-screen"
        contentContainerStyle={[
          styles.groups,
          { paddingBottom: (chrome.bottom || bottom) + tokens.space[6] },
        ]}
      >
        {problem !== null && (
          <Text
            accessibilityLiveRegion="polite"
            testID="account-problem"
            style={[typeStyle(locale, "body"), styles.problem, { color: c.danger }]}
          >
            {errorText(t, problem)}
          </Text>
        )}
        <ProfileBlock page={page} />
        <MyListBlock page={page} />
        {sections.has("notifications") && <NotificationsGroup page={page} />}
        {sections.has("settings") && <SettingsGroup page={page} />}
        {sections.has("plan") && <PlanGroup page={page} />}
        {sections.has("devices") && <DevicesGroup page={page} />}
        <HelpGroup page={page} />
        {sections.has("signout") && <SignOut page={page} />}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  header: {
    justifyContent: "center",
    minHeight: SIZES.topBar.minHeight,
    paddingHorizontal: tokens.space[4],
  },
  groups: { gap: tokens.space[8], paddingTop: tokens.space[2] },
  problem: { paddingHorizontal: tokens.space[4] },
  signOut: { gap: tokens.space[4], paddingHorizontal: tokens.space[4] },
  footer: { textAlign: "center" },
});
