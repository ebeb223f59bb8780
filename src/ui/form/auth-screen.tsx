import { NavigationContext } from "@react-navigation/native";
import { type ReactNode, useContext, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { brand } from "vyx-common/brand/pandovira";
import { LANGUAGE_NAMES, LOCALES } from "../../app/locale";
import { useI18n } from "../../app/locale-provider";
import { isTV } from "../../platform/device";
import { useKeyboardTop } from "../../platform/window/keyboard-top";
import { FocusRow } from "../../tv/focus-zone";
import { BrandMark } from "../brand/brand-mark";
import { Wordmark } from "../brand/wordmark";
import { HIDDEN_FROM_READERS, UNSEEN } from "../theme/accessibility";
import { SIZES } from "../theme/sizes";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { TV_EDGE, TvFrame, usePageSize } from "../tv/tv-frame";
import { FormBody } from "./form-body";
import { FORM } from "./form-metrics";
import { switchLanguage } from "./switch-language";
import { TextAction } from "./text-action";
import { TopBarButton } from "./top-bar-button";

interface AuthScreenProps {
  children?: ReactNode;
  /** The first page of a journey: it shows the brand and leads nowhere back. */
  start?: boolean;
  /** Without it Back is the navigator's, where that has one. */
  onBack?: () => void;
  /** Read out whenever it changes. */
  status?: string;
  journey?: ReactNode;
  testID?: string;
  /** Offers the other languages. */
  language?: boolean;
  onClose?: () => void;
}

function useBackAction(onBack?: () => void): (() => void) | undefined {
  const navigation = useContext(NavigationContext);
  if (onBack) return onBack;
  return navigation?.canGoBack() ? () => navigation.goBack() : undefined;
}

const { size, tracking } = FORM.wordmark;

/** Where signing in begins: what its other steps need doesn't outlast a restart. */
const FIRST_STEP = "/signin";

function BarStart({ start, onBack }: Pick<AuthScreenProps, "start" | "onBack">) {
  const { locale, t } = useI18n();
  const back = useBackAction(onBack);
  if (start) {
    const name = brand.name[locale];
    return (
      <View accessible accessibilityRole="header" accessibilityLabel={name} style={styles.brand}>
        <View {...HIDDEN_FROM_READERS}>
          <BrandMark size={SIZES.topBar.mark} label={name} />
        </View>
        <Wordmark
          style={[
            typeStyle(locale, "heading"),
            { fontSize: size, letterSpacing: locale === "ar" ? 0 : tracking * size },
          ]}
        />
      </View>
    );
  }
  if (!back) return <View />;
  return <TopBarButton icon="back" label={t("signin.back")} onPress={back} testID="auth-back" />;
}

function LanguageSwitch() {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const others = LOCALES.filter((language) => language !== locale);
  return others.map((language) => {
    const name = LANGUAGE_NAMES[language];
    return (
      <TextAction
        key={language}
        text={name}
        locale={language}
        color={c.ink}
        // The texts have words for a switch to one language only.
        accessibilityLabel={language === t("lang.otherCode") ? t("signin.otherLanguageLabel") : name}
        onPress={() => void switchLanguage(language, FIRST_STEP)}
        testID="auth-language"
      />
    );
  });
}

/** The page of the sign-in journey and its neighbours. */
export function AuthScreen({
  children,
  start = false,
  onBack,
  status,
  journey,
  testID,
  language = true,
  onClose,
}: AuthScreenProps) {
  const { c } = useTheme();
  const { t } = useI18n();
  const insets = useSafeAreaInsets();
  const { scale } = usePageSize();
  const keyboardTop = useKeyboardTop();
  const [height, setHeight] = useState(0);
  const covered = keyboardTop === undefined ? 0 : Math.max(0, height - keyboardTop / scale);
  return (
    <TvFrame>
      <View
        testID={testID}
        onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
        style={[
          styles.page,
          isTV() && styles.television,
          { backgroundColor: c.ground, paddingBottom: covered },
        ]}
      >
        <FocusRow style={[styles.bar, { paddingTop: insets.top + tokens.space[2] }]}>
          <BarStart start={start} onBack={onBack} />
          <View style={styles.end}>
            {language && <LanguageSwitch />}
            {onClose && (
              <TopBarButton
                icon="close"
                label={t("signin.backToHome")}
                onPress={onClose}
                testID="auth-close"
              />
            )}
          </View>
        </FocusRow>
        <FormBody
          isKeyboardOpen={covered > 0}
          style={[styles.body, { paddingBottom: insets.bottom + tokens.space[8] }]}
        >
          <Text accessibilityLiveRegion="polite" style={UNSEEN}>
            {status}
          </Text>
          {journey}
          {children}
        </FormBody>
      </View>
    </TvFrame>
  );
}

const styles = StyleSheet.create({
  television: { paddingHorizontal: TV_EDGE.x, paddingTop: TV_EDGE.y },
  page: { flex: 1 },
  bar: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    minHeight: FORM.topBar,
    paddingBottom: tokens.space[2],
    paddingHorizontal: tokens.space[4],
  },
  brand: { flexDirection: "row", alignItems: "center", gap: tokens.space[2] },
  end: { flexDirection: "row", alignItems: "center", gap: tokens.space[1] },
  body: { gap: tokens.space[6], paddingTop: tokens.space[4], paddingHorizontal: tokens.space[4] },
});
