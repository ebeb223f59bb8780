import { useState } from "react";
import { useScreenReader } from "../../platform/view/screen-reader";

/**
 * Whether what changes by itself has to wait: a key has led focus into the view, or a reader may be anywhere in it. A
 * touch gives no focus.
 */
export function useHeldStill() {
  const isRead = useScreenReader();
  const [hasFocus, setHasFocus] = useState(false);
  return {
    isHeld: isRead || hasFocus,
    focusHandlers: { onFocus: () => setHasFocus(true), onBlur: () => setHasFocus(false) },
  };
}
