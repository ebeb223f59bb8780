import { useCallback, useSyncExternalStore } from "react";
import type { FocusLinkProps } from "../../../tv/focus-links";
import type { LiveFocus } from "./create-live-focus";
import { type LiveFocusTarget, liveFocusKey } from "./live-focus-target";

/** The ways out of a control, while it has focus. No other control is drawn again when focus moves. */
export function useFocusLinks(focus: LiveFocus, target: LiveFocusTarget): FocusLinkProps {
  const key = liveFocusKey(target);
  const subscribe = useCallback((listener: () => void) => focus.onLinks(key, listener), [focus, key]);
  return useSyncExternalStore(subscribe, () => focus.linksAt(key));
}
