import { useLayoutEffect, useRef } from "react";
import { View, type ViewProps } from "react-native";
import { StyleSheet, useLocaleContext } from "react-native-web";
import type { FocusedViewProps } from "./focused-view";

export type { FocusedViewProps, FocusSignal } from "./focused-view";

type Resolve = (style: ViewProps["style"], options: { writingDirection: string }) => [classes: string];

/** In browsers the style sheet is also the function that turns styles into classes. */
const classesOf = (style: ViewProps["style"], writingDirection: string): string[] =>
  (StyleSheet as unknown as Resolve)(style, { writingDirection })[0].split(" ").filter(Boolean);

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
      const classes = (view.current as unknown as HTMLElement | null)?.classList;
      classes?.remove(...classesOf(look(!focus.has()), direction));
      classes?.add(...classesOf(look(focus.has()), direction));
    };
    if (focus.has() !== drawn) follow();
    // After the move: during it, the browser would recalculate styles for each change.
    return focus.subscribe(() => queueMicrotask(follow));
  });

  return <View {...props} ref={view} style={look(drawn)} />;
}
