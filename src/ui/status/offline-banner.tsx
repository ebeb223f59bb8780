import { StyleSheet, Text, View } from "react-native";
import { UNAVAILABLE_RETRYING_KEY } from "vyx-common/models/availability";
import { useI18n } from "../../app/locale-provider";
import { type BannerState, bannerVariant, retryEverything, useBannerState } from "../../app/online-reporting";
import { Icon } from "../controls/icon";
import { PressArea } from "../controls/press-area";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { TIGHT, typeStyle } from "../theme/type-style";
import { Spinner } from "./spinner";
import { useRetryPress } from "./use-retry-press";

interface RetryProps {
  busy: boolean;
  onPress: () => void;
  testID: string;
}

function Retry({ busy, onPress, testID }: RetryProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={t(busy ? UNAVAILABLE_RETRYING_KEY : "state.tryAgain")}
      accessibilityState={{ disabled: busy, busy }}
      disabled={busy}
      onPress={onPress}
      testID={testID}
      style={styles.retry}
    >
      <Text style={[typeStyle(locale, "label"), { color: c.brand, opacity: busy ? 0 : 1 }]}>
        {t("state.tryAgain")}
      </Text>
      {busy && (
        <View style={styles.spinner}>
          <Spinner size={20} />
        </View>
      )}
    </PressArea>
  );
}

interface OnlineBannerViewProps {
  state: BannerState;
  onRetry?: () => void;
  busy?: boolean;
}

export function OnlineBannerView({ state, onRetry = retryEverything, busy = false }: OnlineBannerViewProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const variant = bannerVariant(state);
  if (!variant) return null;
  return (
    <View
      accessibilityRole="alert"
      accessibilityLiveRegion="polite"
      testID={variant.testID}
      style={[styles.banner, { backgroundColor: c.raised, borderColor: c.line }]}
    >
      <Icon name={variant.icon} size={18} color={c.muted} />
      <Text {...TIGHT} style={[typeStyle(locale, "label"), styles.text, { color: c.muted }]}>
        {t(variant.titleKey)}
      </Text>
      {variant.retryID && <Retry busy={busy} onPress={onRetry} testID={variant.retryID} />}
    </View>
  );
}

/** Above the phone's tabs: says that the device is offline, and that it is back. */
export function OfflineBanner() {
  const state = useBannerState();
  const { busy, press } = useRetryPress("content", undefined, retryEverything);
  return <OnlineBannerView state={state} onRetry={press} busy={busy} />;
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: "row",
    alignItems: "center",
    gap: tokens.space[3],
    minHeight: tokens.size.targetMin,
    paddingStart: tokens.space[4],
    paddingEnd: tokens.space[2],
    borderTopWidth: 1,
  },
  text: { flex: 1 },
  retry: {
    justifyContent: "center",
    minHeight: tokens.size.targetMin,
    paddingHorizontal: tokens.space[2],
  },
  spinner: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
});
