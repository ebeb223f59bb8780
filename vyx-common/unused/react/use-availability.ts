import { useMemo, useSyncExternalStore } from "react";
import type { Capability, FeatureState } from "../../models/availability";
import { usePorts } from "../../react/ports-provider";

/** Whether a feature of the service can be used now, and the ways to find out again. */
export function useAvailability(capability: Capability) {
  const { availability } = usePorts();
  const feature = useSyncExternalStore(availability.subscribe, () => availability.featureState(capability));
  const retrying = useSyncExternalStore(availability.subscribe, () => availability.retrying(capability));
  const operations = useMemo(
    () => ({
      beforeAction: (then?: (state: FeatureState) => void) => availability.beforeAction(capability, then),
      retry: (then?: (state: FeatureState) => void) => availability.retry(capability, then),
    }),
    [availability, capability],
  );
  return { feature, available: feature.state === "available", retrying, ...operations };
}
