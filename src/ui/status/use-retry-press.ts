import { AccessibilityInfo } from "react-native";
import { type Capability, type FeatureState, UNAVAILABLE_RETRYING_KEY } from "vyx-common/models/availability";
import { useI18n } from "../../app/locale-provider";
import { useAvailability } from "../../app/online-reporting";
import { useTryAgain } from "./use-try-again";

export interface RetryPress {
  feature: FeatureState;
  busy: boolean;
  busyLabel: string;
  press(): void;
}

/** How a "Try again" behaves that checks the service: it says that it tries, and one try runs at a time. */
export function useRetryPress(
  capability: Capability,
  then?: (state: FeatureState) => void,
  action?: () => void,
): RetryPress {
  const { feature, retrying, retry } = useAvailability(capability);
  const { t } = useI18n();
  const { onPress } = useTryAgain(action ?? (() => retry(then)));
  const busyLabel = t(UNAVAILABLE_RETRYING_KEY);
  return {
    feature,
    busy: retrying,
    busyLabel,
    press() {
      if (retrying) return;
      AccessibilityInfo.announceForAccessibility(busyLabel);
      onPress();
    },
  };
}

/** Leaves a notice once what it stands for can be used again. */
export const whenAvailable = (leave?: () => void) => (state: FeatureState) => {
  if (state.state === "available") leave?.();
};
