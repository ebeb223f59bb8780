import { useCallback, useState } from "react";
import { findNodeHandle, useTVEventHandler, type View } from "react-native";

export type SideKey = "left" | "right";

const KEY_UP = 1;

const SIDE_KEYS: Readonly<Record<string, SideKey>> = {
  left: "left",
  longLeft: "left",
  right: "right",
  longRight: "right",
};

/** Hands a view with focus the left and right keys, which then don't move focus. */
export function useSideKeys(onKey: (key: SideKey) => void) {
  const [node, setNode] = useState<number>();
  const [isFocused, setIsFocused] = useState(false);
  useTVEventHandler(({ eventType, eventKeyAction }) => {
    const key = SIDE_KEYS[eventType];
    if (isFocused && key && eventKeyAction !== KEY_UP) onKey(key);
  });
  const ref = useCallback((view: View | null) => setNode(findNodeHandle(view) ?? undefined), []);
  const keyProps = {
    ref,
    focusable: true,
    nextFocusLeft: node,
    nextFocusRight: node,
    onFocus: () => setIsFocused(true),
    onBlur: () => setIsFocused(false),
  };
  return { isFocused, keyProps };
}
