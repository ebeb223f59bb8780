import { useEffect, useRef } from "react";
import { StyleSheet, View } from "react-native";
import type { Unsubscribe } from "vyx-common/models/ports";
import { useConfig } from "../../../app/config/config-provider";
import { useI18n } from "../../../app/locale-provider";
import { timers } from "../../../platform/timers";
import { ringGap } from "../../../tv/focus-look";
import { requestFocus } from "../../../tv/focus-request";
import { FocusZone } from "../../../tv/focus-zone";
import { TV_SCREENS } from "../../../tv/screens";
import { switchLanguage } from "../../../ui/form/switch-language";
import { TvButton } from "../../../ui/tv/tv-button";
import { canSwitchLocale, localeChoices, localeRedirect } from "./tv-account-rules";

/** Within it, the next button has taken focus: the row was not left. */
const BLUR_MS = 120;

/** The interface's languages. Focus enters at the current one. */
export function LanguageRow({ gap }: { gap: number }) {
  const { locale, t } = useI18n();
  const { supportedLanguages } = useConfig();
  const current = useRef<View>(null);
  const isInRow = useRef(false);
  const cancelBlur = useRef<Unsubscribe>(() => {});
  useEffect(() => () => cancelBlur.current(), []);

  function enter(isCurrent: boolean) {
    cancelBlur.current();
    const wasInRow = isInRow.current;
    isInRow.current = true;
    if (localeRedirect(isCurrent, wasInRow)) requestFocus(current);
  }

  function leave() {
    cancelBlur.current();
    cancelBlur.current = timers.after(BLUR_MS, () => {
      isInRow.current = false;
    });
  }

  return (
    <FocusZone remember={false} destinations={[current]} style={styles.zone}>
      <View
        accessibilityRole="radiogroup"
        accessibilityLabel={t("account.language")}
        style={[styles.row, { gap: ringGap(gap) }]}
      >
        {localeChoices(supportedLanguages).map(({ value, label, locale: lang }, index) => (
          <TvButton
            key={value}
            ref={value === locale ? current : undefined}
            target={TV_SCREENS.TvAccount.target("locale", { index })}
            label={label}
            lang={lang}
            selected={value === locale}
            onFocus={() => enter(value === locale)}
            onBlur={leave}
            onPress={() => {
              if (canSwitchLocale(locale, value, supportedLanguages)) void switchLanguage(value);
            }}
          />
        ))}
      </View>
    </FocusZone>
  );
}

const styles = StyleSheet.create({
  // Android passes by a zone whose middle lies far to the side.
  zone: { alignSelf: "flex-start" },
  row: { flexDirection: "row" },
});
