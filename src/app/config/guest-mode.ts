import { useSyncExternalStore } from "react";
import { GUEST_MODE_ENABLED, guestModeInEffect, resolveGuestMode } from "vyx-common/models/remote-config";
import { buildConfig } from "../../platform/build-config";
import { featureState, subscribeOffline } from "../online-reporting";
import { onRemoteConfigTransition, remoteValue, subscribeRemoteConfig } from "./remote-config";

export { GUEST_MODE_DEFAULT, resolveGuestMode } from "vyx-common/models/remote-config";

const signInAvailable = () => featureState("signIn").state === "available";

// Guest mode never ends in the middle of a screen: once sign-in was seen down, it lasts until the next transition.
let signInWasDown = false;
onRemoteConfigTransition(() => {
  signInWasDown = !signInAvailable();
});

/** Whether a viewer without an account may browse and watch. */
export function guestModeEnabled(): boolean {
  signInWasDown ||= !signInAvailable();
  const wanted = remoteValue(GUEST_MODE_ENABLED) ?? resolveGuestMode(buildConfig().guestModeEnabled);
  return guestModeInEffect(wanted === true, { signInAvailable: !signInWasDown });
}

function subscribe(listener: () => void) {
  const unsubscribes = [subscribeRemoteConfig(listener), subscribeOffline(listener)];
  return () => {
    for (const unsubscribe of unsubscribes) unsubscribe();
  };
}

export const useGuestMode = (): boolean => useSyncExternalStore(subscribe, guestModeEnabled);
