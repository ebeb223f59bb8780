import { type Ref, useState } from "react";
import { type FocusEvent, StyleSheet, Text, View } from "react-native";
import { focusLook } from "../../../tv/focus-look";
import type { FocusTargetProps } from "../../../tv/focus-order";
import { FocusPressable } from "../../../tv/focus-pressable";
import { preferredFocus } from "../../../tv/focus-request";
import { FocusRing } from "../../../tv/focus-ring";
import { tvButtonSize } from "../../../tv/tv-size";
import { useTvType } from "../../../tv/tv-type";
import { useTheme } from "../../../ui/theme/theme";
import { controlLabel } from "../../../ui/tv/spoken-label";
import { rowSize, TV_SWITCH_BOARD } from "./row-size";

interface TvSwitchRowProps {
  ref?: Ref<View>;
  target: FocusTargetProps;
  label: string;
  help: string;
  value: boolean;
  onChange: (value: boolean) => void;
  /** Ignores presses but keeps focus. */
  busy?: boolean;
  autoFocus?: boolean;
  onFocus?: (event: FocusEvent) => void;
  onBlur?: (event: FocusEvent) => void;
}

function Track({ on }: { on: boolean }) {
  const theme = useTheme();
  const { c, tk } = theme;
  const { px } = rowSize(theme);
  const { width, height, knob } = TV_SWITCH_BOARD;
  return (
    <View
      style={{
        width: px(width),
        height: px(height),
        padding: (px(height) - px(knob)) / 2,
        borderRadius: px(tk.radius.md),
        backgroundColor: on ? c.brand : c.line,
        alignItems: on ? "flex-end" : "flex-start",
      }}
    >
      <View
        style={{
          width: px(knob),
          height: px(knob),
          borderRadius: px(tk.radius.sm),
          backgroundColor: on ? c.onBrand : c.muted,
        }}
      />
    </View>
  );
}

export function TvSwitchRow(props: TvSwitchRowProps) {
  const { ref, target, label, help, value, onChange, busy = false, autoFocus = false } = props;
  const theme = useTheme();
  const { type } = useTvType();
  const [focused, setFocused] = useState(false);
  const { padding, gap, textGap } = rowSize(theme);
  const { radius } = tvButtonSize(theme);
  const { c } = theme;
  return (
    <FocusPressable
      {...target}
      {...(autoFocus && preferredFocus())}
      ref={ref}
      accessibilityRole="switch"
      accessibilityLabel={controlLabel(label, target.testID)}
      accessibilityHint={help}
      accessibilityState={{ checked: value, busy }}
      onPress={() => !busy && onChange(!value)}
      onFocus={(event) => {
        setFocused(true);
        props.onFocus?.(event);
      }}
      onBlur={(event) => {
        setFocused(false);
        props.onBlur?.(event);
      }}
      style={[
        styles.row,
        { gap, padding, borderRadius: radius, backgroundColor: c.raised },
        focusLook("button", focused).container,
      ]}
    >
      <View style={[styles.texts, { gap: textGap }]}>
        <Text style={[type("tv_label", 500), { color: c.ink }]}>{label}</Text>
        <Text style={[type("tv_label"), { color: c.muted }]}>{help}</Text>
      </View>
      <Track on={value} />
      <FocusRing focused={focused} radius={radius} />
    </FocusPressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  texts: { flex: 1 },
});
