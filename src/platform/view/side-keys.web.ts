import { type KeyboardEvent, useState } from "react";
import type { SideKey } from "./side-keys";

export type { SideKey };

const SIDE_KEYS: Readonly<Record<string, SideKey>> = { ArrowLeft: "left", ArrowRight: "right" };

/** Hands a view with focus the left and right keys, which then don't scroll the page. */
export function useSideKeys(onKey: (key: SideKey) => void) {
  const [isFocused, setIsFocused] = useState(false);
  const keyProps = {
    focusable: true,
    onFocus: () => setIsFocused(true),
    onBlur: () => setIsFocused(false),
    onKeyDown(event: KeyboardEvent) {
      const key = SIDE_KEYS[event.key];
      if (!key) return;
      event.preventDefault();
      onKey(key);
    },
  };
  return { isFocused, keyProps };
}
