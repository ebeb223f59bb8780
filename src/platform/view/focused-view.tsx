import { useSyncExternalStore } from "react";
import { View, type ViewProps } from "react-native";
import type { Unsubscribe } from "vyx-common/models/ports";

/** Whether a control has focus. */
export interface FocusSignal {
  has(): boolean;
  subscribe(listener: () => void): Unsubscribe;
}

export interface FocusedViewProps extends ViewProps {
  focus: FocusSignal;
  /** Added while the control has focus. It must come from a style sheet. */
  focusedStyle: ViewProps["style"];
}

/** A view whose look follows its control's focus, without re-rendering the rest of the control. */
export function FocusedView({ focus, focusedStyle, style, ...props }: FocusedViewProps) {
  const focused = useSyncExternalStore(focus.subscribe, focus.has);
  return <View {...props} style={[style, focused && focusedStyle]} />;
}
