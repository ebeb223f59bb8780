import { useEffect, useRef, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { safeFrame } from "vyx-common/tv";
import { useI18n } from "../../../app/locale-provider";
import { requestFocusUntil } from "../../../tv/focus-request";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { TvButton } from "../../../ui/tv/tv-button";
import { usePrivacySettings } from "../use-privacy-settings";
import { TvEssential } from "./tv-essential";
import { TvPrivacyPolicy } from "./tv-privacy-policy";
import { TvSwitchRow } from "./tv-switch-row";

const { TvPrivacy: order } = TV_SCREENS;

/** Gives the screen's first control the focus, once. */
function useFirstFocus() {
  const ref = useRef<View>(null);
  const wasFocused = useRef(false);
  const [isDue, setDue] = useState(true);
  useEffect(() => requestFocusUntil(ref, () => wasFocused.current), []);
  const onFocus = () => {
    wasFocused.current = true;
    setDue(false);
  };
  return { ref, onFocus, autoFocus: isDue };
}

type Settings = ReturnType<typeof usePrivacySettings>;
type FirstControl = ReturnType<typeof useFirstFocus>;

function Choices({ settings, first }: { settings: Settings; first: FirstControl }) {
  const { locale, t } = useI18n();
  const { choices, change, busy, save } = settings;
  return (
    <>
      <TvSwitchRow
        {...first}
        target={{ testID: order.testID("analytics") }}
        label={t("consent.analytics")}
        help={t("consent.analyticsBody")}
        value={choices.analytics}
        onChange={(analytics) => change({ analytics })}
        busy={busy}
      />
      <TvSwitchRow
        target={order.target("advertising")}
        label={t("consent.advertising")}
        help={t("consent.advertisingBody")}
        value={choices.advertising}
        onChange={(advertising) => change({ advertising })}
        busy={busy}
      />
      <View style={styles.row}>
        <TvButton
          target={order.target("save")}
          variant="primary"
          label={t("consent.save")}
          lang={locale}
          busy={busy}
          onPress={save}
        />
      </View>
      <TvPrivacyPolicy />
    </>
  );
}

/** The television's privacy settings. */
export function TvPrivacy() {
  const settings = usePrivacySettings();
  const first = useFirstFocus();
  const theme = useTheme();
  const { locale, t } = useI18n();
  const { scale, type } = useTvType();
  const { c } = theme;
  const frame = safeFrame(theme);
  return (
    <View
      testID="tv-privacy"
      style={[
        styles.screen,
        {
          gap: Math.round(tokens.space[8] * scale),
          paddingHorizontal: frame.x,
          paddingVertical: frame.y,
          backgroundColor: c.ground,
        },
      ]}
    >
      <Text accessibilityRole="header" style={[type("tv_title", 600), { color: c.ink }]}>
        {t("consent.settings")}
      </Text>
      {settings.failed && (
        <Text
          accessibilityLiveRegion="polite"
          testID="tv-privacy-save-failed"
          style={[type("tv_body"), { color: c.danger }]}
        >
          {t("consent.saveFailed")}
        </Text>
      )}
      {settings.kids && (
        <Text testID="tv-privacy-kids" style={[type("tv_body"), { color: c.muted }]}>
          {t("consent.kidsOff")}
        </Text>
      )}
      <TvEssential />
      {settings.kids ? (
        <View style={styles.row}>
          <TvButton
            {...first}
            target={order.target("back")}
            label={t("nav.back")}
            lang={locale}
            onPress={settings.leave}
          />
        </View>
      ) : (
        <Choices settings={settings} first={first} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, justifyContent: "center" },
  row: { flexDirection: "row" },
});
