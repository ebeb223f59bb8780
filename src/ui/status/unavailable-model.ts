import type { TextKey } from "vyx-common/brand";
import { type Capability, type FeatureState, UNAVAILABLE_RETRY_KEY } from "vyx-common/models/availability";

type Unavailability = Extract<FeatureState, { state: "unavailable" }>;

export interface UnavailableModel {
  testID: string;
  retryID: string;
  messageKey: TextKey;
  retryKey: TextKey;
  icon: "offline" | "info";
  reason: Unavailability["reason"];
}

/** The message shown in a feature's place; null while the feature is available. */
export function unavailableModel(
  feature: Capability,
  state: FeatureState,
  messageKey?: TextKey,
): UnavailableModel | null {
  if (state.state === "available") return null;
  const offline = state.reason === "no-internet";
  const testID = `unavailable-${feature}`;
  return {
    testID,
    retryID: `${testID}-retry`,
    messageKey: offline ? state.messageKey : messageKey || state.messageKey,
    retryKey: UNAVAILABLE_RETRY_KEY,
    icon: offline ? "offline" : "info",
    reason: state.reason,
  };
}
