import { useSyncExternalStore } from "react";
import { type AccessibilityChangeEventName, AccessibilityInfo } from "react-native";

/** Follows one of the device's settings. Every card may subscribe, so they share one request to the device. */
export function accessibilitySetting(event: AccessibilityChangeEventName, read: () => Promise<boolean>) {
  const followers = new Set<() => void>();
  let isAsked = false;
  let isOn = false;

  function note(next: boolean) {
    if (next === isOn) return;
    isOn = next;
    for (const follower of [...followers]) follower();
  }

  function follow(follower: () => void) {
    if (!isAsked) {
      isAsked = true;
      AccessibilityInfo.addEventListener(event, note);
      read().then(note, () => {});
    }
    followers.add(follower);
    return () => void followers.delete(follower);
  }

  /** False until the device's setting is known. */
  return (): boolean => useSyncExternalStore(follow, () => isOn);
}
