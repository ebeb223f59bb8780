import { useSyncExternalStore } from "react";
import { AccessibilityInfo } from "react-native";

export const isMotionReduced = (): Promise<boolean> => AccessibilityInfo.isReduceMotionEnabled();

// Every card follows the setting, so they share one question to the device.
const followers = new Set<() => void>();
let isAsked = false;
let reduced = false;

function note(next: boolean) {
  if (next === reduced) return;
  reduced = next;
  for (const follower of [...followers]) follower();
}

function follow(follower: () => void) {
  if (!isAsked) {
    isAsked = true;
    AccessibilityInfo.addEventListener("reduceMotionChanged", note);
    isMotionReduced().then(note, () => {});
  }
  followers.add(follower);
  return () => void followers.delete(follower);
}

/** False until the device's setting is known. */
export const useReducedMotion = (): boolean => useSyncExternalStore(follow, () => reduced);
