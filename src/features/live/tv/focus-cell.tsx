import { type ReactNode, useState } from "react";
import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { FocusedView } from "../../../platform/view/focused-view";
import { FOCUS_RING, focusLook, TV_FOCUS_PALETTE } from "../../../tv/focus-look";
import { FocusPressable } from "../../../tv/focus-pressable";
import { preferredFocus } from "../../../tv/focus-request";
import { tokens } from "../../../ui/theme/tokens";
import { createCardFocus } from "../../../ui/tv/card-focus";
import type { LiveFocus } from "./create-live-focus";
import type { LiveFocusTarget } from "./live-focus-target";
import { useFocusLinks } from "./use-focus-links";

export interface FocusCellProps {
  focus: LiveFocus;
  at: LiveFocusTarget;
  label: string;
  onPress(): void;
  onFocus?(): void;
  onBlur?(): void;
  /** Its box and its fill. */
  style: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
  /** A long cell keeps its size: growing, it would cover its neighbours. */
  grows?: boolean;
  /** Takes the platform's preferred focus. */
  preferred?: boolean;
  children: ReactNode;
}

/** A focusable cell. Its content doesn't re-render when focus comes or goes. */
export function FocusCell({
  focus,
  at,
  label,
  onPress,
  onFocus,
  onBlur,
  style,
  contentStyle,
  grows = true,
  preferred = false,
  children,
}: FocusCellProps) {
  const [signal] = useState(createCardFocus);
  const binding = focus.bindingOf(at);
  const links = useFocusLinks(focus, at);
  return (
    <FocusedView
      collapsable={false}
      focus={signal}
      style={[styles.cell, style]}
      focusedStyle={grows ? styles.grown : styles.lifted}
    >
      <FocusPressable
        {...binding.target}
        {...preferredFocus(preferred)}
        {...links}
        ref={binding.ref}
        accessibilityRole="button"
        accessibilityLabel={label}
        onPress={onPress}
        onFocus={() => {
          signal.set(true);
          binding.onFocus();
          onFocus?.();
        }}
        onBlur={() => {
          signal.set(false);
          onBlur?.();
        }}
        style={[styles.fill, contentStyle]}
      >
        {children}
      </FocusPressable>
    </FocusedView>
  );
}

const { transform, ...lifted } = focusLook("cell", true).container;

const RING: ViewStyle = {
  ...lifted,
  outlineStyle: "solid",
  outlineColor: TV_FOCUS_PALETTE.focus,
  outlineWidth: FOCUS_RING.width,
  outlineOffset: FOCUS_RING.offset,
};

const styles = StyleSheet.create({
  cell: { borderRadius: tokens.radius.lg },
  grown: { ...RING, transform },
  lifted: RING,
  fill: { flex: 1 },
});
