import { StyleSheet, Text, View } from "react-native";
import type { TextKey } from "vyx-common/brand";
import {
  type Capability,
  type FeatureState,
  UNAVAILABLE_KEYS,
  UNAVAILABLE_RETRYING_KEY,
} from "vyx-common/models/availability";
import { useI18n } from "../../app/locale-provider";
import { Button } from "../controls/button";
import { Icon } from "../controls/icon";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { ROOMY, typeStyle } from "../theme/type-style";
import { unavailableModel } from "./unavailable-model";
import { useRetryPress, whenAvailable } from "./use-retry-press";

interface UnavailableViewProps {
  cap: Capability;
  feature: FeatureState;
  onRetry: () => void;
  busy?: boolean;
  /** Takes the height of its content only. */
  inline?: boolean;
  /** Replaces the feature's own text, but not the one for a missing connection. */
  messageKey?: TextKey;
}

export function UnavailableView(props: UnavailableViewProps) {
  const { cap, feature, onRetry, busy = false, inline = false, messageKey } = props;
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const model = unavailableModel(cap, feature, messageKey);
  if (!model) return null;
  return (
    <View
      accessibilityRole="alert"
      accessibilityLiveRegion="polite"
      testID={model.testID}
      style={[styles.notice, !inline && styles.page]}
    >
      <Icon name={model.icon} size={tokens.space[6]} color={c.muted} />
      <Text
        {...ROOMY}
        testID={`${model.testID}-message`}
        style={[typeStyle(locale, "body"), styles.message, { color: c.ink }]}
      >
        {t(model.messageKey)}
      </Text>
      <Button
        variant="secondary"
        size="md"
        label={t(model.retryKey)}
        accessibilityLabel={busy ? t(UNAVAILABLE_RETRYING_KEY) : undefined}
        busy={busy}
        spinnerOnly
        onPress={onRetry}
        testID={model.retryID}
      />
    </View>
  );
}

interface UnavailableProps {
  cap: Capability;
  /** Called once a retry has brought the feature back. */
  onBack?: () => void;
  inline?: boolean;
  messageKey?: TextKey;
  /** Shows even while the feature counts as available. */
  always?: boolean;
}

const shownAnyway = (cap: Capability): FeatureState => ({
  state: "unavailable",
  reason: "service-unavailable",
  messageKey: UNAVAILABLE_KEYS[cap],
});

/** Stands in a feature's place while it can't be used. */
export function Unavailable({ cap, onBack, inline, messageKey, always = false }: UnavailableProps) {
  const { feature, busy, press } = useRetryPress(cap, whenAvailable(onBack));
  const shown = always && feature.state === "available" ? shownAnyway(cap) : feature;
  return (
    <UnavailableView
      cap={cap}
      feature={shown}
      onRetry={press}
      busy={busy}
      inline={inline}
      messageKey={messageKey}
    />
  );
}

const styles = StyleSheet.create({
  notice: { alignItems: "center", gap: tokens.space[4], padding: tokens.space[4] },
  page: { flex: 1, justifyContent: "center", padding: tokens.space[8] },
  message: { textAlign: "center" },
});
