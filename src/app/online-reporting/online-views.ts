/*
 * Gives React components the current availability and renders them again when it changes. The
 * hooks read from the one shared reporting instance, so components agree on the state without a
 * provider.
 */
import { useCallback, useSyncExternalStore } from "react";
import type { Capability, ConnectionState, FeatureState } from "vyx-common/models/availability";
import type { BannerState } from "./banner-state";
import {
  availability,
  bannerState,
  featureState,
  getOnlineState,
  isOffline,
  subscribeBanner,
  subscribeOffline,
} from "./online-reporting";

/**
 * Despite its name, subscribeOffline reports all changes of the model, not just a lost connection.
 */
export const useOnlineState = (): ConnectionState => useSyncExternalStore(subscribeOffline, getOnlineState);
export const useOffline = (): boolean => useSyncExternalStore(subscribeOffline, isOffline);
/**
 * Needs subscribeBanner, since the end of a recovery notice isn't a change of the model.
 */
export const useBannerState = (): BannerState => useSyncExternalStore(subscribeBanner, bannerState);

export interface FeatureAvailability {
  feature: FeatureState;
  available: boolean;
  beforeAction(then?: (state: FeatureState) => void): FeatureState;
  retry(then?: (state: FeatureState) => void): FeatureState;
  retrying: boolean;
}

export function useAvailability(capability: Capability): FeatureAvailability {
  // React compares snapshots by identity, so featureState has to return the same object until
  // something changes.
  const feature = useSyncExternalStore(subscribeOffline, () => featureState(capability));
  const retrying = useSyncExternalStore(subscribeOffline, () => availability.retrying(capability));
  // Keeps its identity until the capability changes, so it can stand in dependency lists.
  const beforeAction = useCallback(
    (then?: (state: FeatureState) => void) => availability.beforeAction(capability, then),
    [capability],
  );
  const retry = useCallback(
    (then?: (state: FeatureState) => void) => availability.retry(capability, then),
    [capability],
  );
  return { feature, available: feature.state === "available", beforeAction, retry, retrying };
}
