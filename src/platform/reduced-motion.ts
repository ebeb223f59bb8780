import { useEffect, useState } from "react";
import { AccessibilityInfo } from "react-native";

export const isMotionReduced = (): Promise<boolean> => AccessibilityInfo.isReduceMotionEnabled();

export function onMotionReduced(listener: (reduced: boolean) => void): () => void {
  const subscription = AccessibilityInfo.addEventListener("reduceMotionChanged", listener);
  return () => subscription.remove();
}

/** False until the device has answered. */
export function useReducedMotion(): boolean {
  const [reduced, setReduced] = useState(false);
  useEffect(() => {
    const unsubscribe = onMotionReduced(setReduced);
    isMotionReduced().then(setReduced, () => {});
    return unsubscribe;
  }, []);
  return reduced;
}
