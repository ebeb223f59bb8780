import { Text, View } from "react-native";
import { type Capability, type FeatureState, UNAVAILABLE_RETRYING_KEY } from "vyx-common/models/availability";
import { useI18n } from "../../app/locale-provider";
import { tvButtonSize } from "../../tv/tv-size";
import { useTvType } from "../../tv/tv-type";
import { Icon } from "../controls/icon";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { type FocusTargetProps, TvButton } from "../tv/tv-button";
import { unavailableModel } from "./unavailable-model";
import { useRetryPress, whenAvailable } from "./use-retry-press";

interface TvNoticeProps {
  cap: Capability;
  /** Focus target of the retry button. */
  target: FocusTargetProps;
  initial?: boolean;
}

interface TvUnavailableViewProps extends TvNoticeProps {
  feature: FeatureState;
  onRetry: () => void;
  busy?: boolean;
}

export function TvUnavailableView(props: TvUnavailableViewProps) {
  const { cap, feature, target, initial = true, onRetry, busy = false } = props;
  const theme = useTheme();
  const { locale, t } = useI18n();
  const { scale, type } = useTvType();
  const model = unavailableModel(cap, feature);
  if (!model) return null;
  const { c } = theme;
  const message = t(model.messageKey);
  return (
    <View
      accessibilityRole="alert"
      accessibilityLiveRegion="polite"
      testID={model.testID}
      style={{
        flex: 1,
        alignItems: "center",
        justifyContent: "center",
        gap: tokens.space[6] * scale,
        padding: tokens.space[12] * scale,
      }}
    >
      <View style={{ flexDirection: "row", alignItems: "center", gap: tokens.space[2] * scale }}>
        <Icon name="warning" size={tvButtonSize(theme).icon} strokeWidth={2.5} color={c.danger} />
        <Text
          accessibilityRole="header"
          testID={`${model.testID}-heading`}
          style={[type("tv_heading"), { color: c.danger }]}
        >
          {t("state.offline.indicator")}
        </Text>
      </View>
      <Text
        testID={`${model.testID}-message`}
        style={[type("tv_body"), { color: c.ink, textAlign: "center" }]}
      >
        {message}
      </Text>
      <TvButton
        target={target}
        autoFocus={initial}
        label={t(model.retryKey)}
        accessibilityHint={message}
        accessibilityLabel={busy ? t(UNAVAILABLE_RETRYING_KEY) : undefined}
        busy={busy && "spinner"}
        lang={locale}
        onPress={onRetry}
      />
    </View>
  );
}

interface TvUnavailableProps extends TvNoticeProps {
  /** Called once a retry has brought the feature back. */
  onBack?: () => void;
}

/** Stands in a feature's place on a TV screen while it can't be used. */
export function TvUnavailable({ cap, target, initial, onBack }: TvUnavailableProps) {
  const { feature, busy, press } = useRetryPress(cap, whenAvailable(onBack));
  return (
    <TvUnavailableView
      cap={cap}
      feature={feature}
      target={target}
      initial={initial}
      onRetry={press}
      busy={busy}
    />
  );
}
