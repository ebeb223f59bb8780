/*
 * Replaces a screen that failed with a message, a retry button and, where it leads somewhere, a
 * way back. BrokenScreen works out from the navigation state whether back makes sense, then hands
 * the same two callbacks to a television or a phone layout. The television one also has to take
 * focus, as the controls that held it are gone.
 */
import { useNavigation, useRoute } from "@react-navigation/native";
import { useContext, useEffect, useEffectEvent, useRef } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useI18n } from "../app/locale-provider";
import { isTV } from "../platform/device";
import { claimFocus } from "../tv/focus-request";
import { useTvType } from "../tv/tv-type";
import { TopBarButton } from "../ui/form/top-bar-button";
import { ErrorState } from "../ui/status/error-state";
import { useTryAgain } from "../ui/status/use-try-again";
import { useTheme } from "../ui/theme/theme";
import { tokens } from "../ui/theme/tokens";
import { TvButton } from "../ui/tv/tv-button";
import { TabInitialFocusContext } from "./tab-initial-focus";
import { useGoBack } from "./use-go-back";

interface BrokenScreenProps {
  onRetry: () => void;
  /** Missing where there is nowhere to go. */
  onBack?: () => void;
}

function TvBrokenScreen({ onRetry, onBack }: BrokenScreenProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { type } = useTvType();
  const tryAgain = useTryAgain(onRetry);
  const retry = useRef<View>(null);
  // There may be no provider around this screen, hence the optional call below.
  const registerInitialFocus = useContext(TabInitialFocusContext);
  // An effect event reads the current context value without being a dependency, so the effect runs
  // on mounting alone and does not pull focus back on later renders. What claimFocus returns is
  // passed through as the effect's cleanup.
  const takeFocus = useEffectEvent(() => {
    registerInitialFocus?.(retry);
    return claimFocus(retry, () => false);
  });
  useEffect(() => takeFocus(), []);
  return (
    <View testID="screen-error" style={[styles.page, styles.notice, { backgroundColor: c.ground }]}>
      <Text accessibilityRole="header" style={[type("tv_body"), { color: c.ink }]}>
        {t("err.generic")}
      </Text>
      <View style={styles.actions}>
        <TvButton
          ref={retry}
          target={{ testID: "screen-error-retry" }}
          variant="primary"
          {...tryAgain}
          lang={locale}
        />
        {onBack && (
          <TvButton
            target={{ testID: "screen-error-back" }}
            label={t("nav.back")}
            lang={locale}
            onPress={onBack}
          />
        )}
      </View>
    </View>
  );
}

/**
 * The back button sits at the very top of the page, so the safe area's top inset is added as
 * padding to keep it clear of the status bar.
 */
function PhoneBrokenScreen({ onRetry, onBack }: BrokenScreenProps) {
  const { c } = useTheme();
  const { t } = useI18n();
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.page, { paddingTop: top, backgroundColor: c.ground }]}>
      {onBack && (
        <TopBarButton icon="back" label={t("nav.back")} onPress={onBack} testID="screen-error-back" />
      )}
      <ErrorState testID="screen-error" message={t("err.generic")} onRetry={onRetry} />
    </View>
  );
}

/** Stands in the place of a screen that broke. */
export function BrokenScreen({ onRetry }: Pick<BrokenScreenProps, "onRetry">) {
  const { name } = useRoute();
  const navigation = useNavigation();
  const goBack = useGoBack();
  // Covers a screen opened directly, with no history beneath it: canGoBack is false, yet the
  // navigator knows a "Tabs" route, so back is still offered. On "Tabs" itself without history,
  // onBack is undefined and neither layout draws the button.
  const isOverHome = name !== "Tabs" && navigation.getState()?.routeNames.includes("Tabs");
  const onBack = navigation.canGoBack() || isOverHome ? goBack : undefined;
  return isTV() ? (
    <TvBrokenScreen onRetry={onRetry} onBack={onBack} />
  ) : (
    <PhoneBrokenScreen onRetry={onRetry} onBack={onBack} />
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  notice: { alignItems: "center", justifyContent: "center", gap: tokens.space[8] },
  actions: { flexDirection: "row", gap: tokens.space[6] },
});
