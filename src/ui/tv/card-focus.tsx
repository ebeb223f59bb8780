import { type ReactNode, useSyncExternalStore } from "react";
import { View, type ViewProps } from "react-native";
import type { Unsubscribe } from "vyx-common/models/ports";

/** Whether a card has focus, told to those of its views that show it. */
export interface CardFocus {
  has(): boolean;
  set(focused: boolean): void;
  subscribe(listener: () => void): Unsubscribe;
}

export function createCardFocus(): CardFocus {
  const listeners = new Set<() => void>();
  let focused = false;
  return {
    has: () => focused,
    set(next) {
      if (next === focused) return;
      focused = next;
      for (const listener of listeners) listener();
    },
    subscribe(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}

interface FocusedViewProps extends ViewProps {
  focus: CardFocus;
  /** Added while the card has focus. */
  focusedStyle: ViewProps["style"];
  children?: ReactNode;
}

/** A view that looks different while its card has focus. Nothing else of the card is drawn again. */
export function FocusedView({ focus, focusedStyle, style, ...props }: FocusedViewProps) {
  const focused = useSyncExternalStore(focus.subscribe, focus.has);
  return <View {...props} style={[style, focused && focusedStyle]} />;
}
