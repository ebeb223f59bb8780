import { useSyncExternalStore } from "react";
import { Keyboard } from "react-native";

function subscribe(onChange: () => void) {
  const subscriptions = [
    Keyboard.addListener("keyboardDidShow", onChange),
    Keyboard.addListener("keyboardDidHide", onChange),
  ];
  return () => {
    for (const subscription of subscriptions) subscription.remove();
  };
}

/** Where the on-screen keyboard begins, while it is open. It lies over the window, which doesn't shrink for it. */
export const useKeyboardTop = (): number | undefined =>
  useSyncExternalStore(subscribe, () => Keyboard.metrics()?.screenY);
