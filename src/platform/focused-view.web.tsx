import { useLayoutEffect, useRef } from "react";
import { StyleSheet, View, type ViewProps, type ViewStyle } from "react-native";
import { unstable_createElement, useLocaleContext } from "react-native-web";
import type { FocusedViewProps } from "./focused-view";

export type { FocusedViewProps, FocusSignal } from "./focused-view";

function classesOf(style: ViewProps["style"], writingDirection: "ltr" | "rtl"): string[] {
  const { props } = unstable_createElement("div", { style }, { writingDirection });
  return (props as { className?: string }).className?.split(" ") ?? [];
}

/**
 * A view that looks different while its control has focus. Its classes are exchanged in the page: React's way down
 * to it would take longer than the rest of the move.
 */
export function FocusedView({ focus, focusedStyle, style, ...props }: FocusedViewProps) {
  const view = useRef<View>(null);
  const { direction } = useLocaleContext();
  const look = (focused: boolean) => [style, focused && focusedStyle];
  const drawn = focus.has();

  useLayoutEffect(() => {
    const follow = () => {
      const { classList } = view.current as unknown as HTMLElement;
      classList.remove(...classesOf(look(!focus.has()), direction));
      classList.add(...classesOf(look(focus.has()), direction));
    };
    if (focus.has() !== drawn) follow();
    return focus.subscribe(follow);
  });

  return <View {...props} ref={view} style={look(drawn)} />;
}

/** For a view that keeps its room while it isn't seen. A browser would go on painting one that is only transparent. */
export const SIGHT = StyleSheet.create({
  unseen: { visibility: "hidden" } as ViewStyle,
  seen: { visibility: "visible" } as ViewStyle,
});
