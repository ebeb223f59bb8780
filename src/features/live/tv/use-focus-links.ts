import { useCallback, useSyncExternalStore } from "react";
import type { FocusLinkProps } from "../../../tv/focus-links";
import type { LiveFocus } from "./create-live-focus";
import { type LiveFocusTarget, liveFocusKey } from "./live-focus-target";

/** Where the direction keys lead from a focused control. Moving focus re-renders only the controls involved. */
export function useFocusLinks(focus: LiveFocus, target: LiveFocusTarget): FocusLinkProps {
  const key = liveFocusKey(target);
  const subscribe = useCallback((listener: () => void) => focus.onLinks(key, listener), [focus, key]);
  return useSyncExternalStore(subscribe, () => focus.linksAt(key));
}
