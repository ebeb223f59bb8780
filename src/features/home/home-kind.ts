/*
 * Tells which kind of home screen the remote configuration gives this device, at once or through a
 * hook that follows its changes.
 */
import { useSyncExternalStore } from "react";
import type { HomeScreenKind } from "vyx-common/models/remote-config";
import { homeScreenKind, onHomeScreenKind } from "../../app/config/remote-config";
import { isTV } from "../../platform/device";

export const currentHomeScreen = (): HomeScreenKind => homeScreenKind(isTV() ? "android_tv" : "android");

export const useHomeScreenKind = (): HomeScreenKind =>
  useSyncExternalStore(onHomeScreenKind, currentHomeScreen);
