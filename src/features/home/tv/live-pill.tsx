import { type Ref, useState } from "react";
import { StyleSheet, Text, type View } from "react-native";
import type { LivePillModel } from "vyx-common/tv";
import { focusLook } from "../../../tv/focus-look";
import type { FocusTargetProps } from "../../../tv/focus-order";
import { FocusPressable } from "../../../tv/focus-pressable";
import { FocusRing } from "../../../tv/focus-ring";
import { useTvType } from "../../../tv/tv-type";
import { Badge } from "../../../ui/controls/badge";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";

interface LivePillProps {
  ref?: Ref<View>;
  pill: LivePillModel;
  target: FocusTargetProps;
  onPress(): void;
  onFocus(): void;
}

/** Leads to the match that is being played. */
export function LivePill({ ref, pill, target, onPress, onFocus }: LivePillProps) {
  const { c } = useTheme();
  const { type, scale } = useTvType();
  const [focused, setFocused] = useState(false);
  const padding = tokens.space[3] * scale;
  return (
    <FocusPressable
      {...target}
      ref={ref}
      accessibilityRole="button"
      accessibilityLabel={pill.label}
      onPress={onPress}
      onFocus={() => {
        setFocused(true);
        onFocus();
      }}
      onBlur={() => setFocused(false)}
      style={[
        styles.pill,
        {
          gap: padding,
          padding,
          paddingEnd: 2 * padding,
          borderRadius: tokens.radius.lg,
          backgroundColor: focused ? c.cardHover : c.raised,
        },
        focusLook("button", focused).container,
      ]}
    >
      <Badge variant="live" size="tv" label={pill.badge} />
      <Text numberOfLines={1} style={[type("tv_label"), { color: c.ink }]}>
        {pill.line}
      </Text>
      {pill.detail !== "" && (
        <Text numberOfLines={1} style={[type("tv_label", 400), { color: c.muted }]}>
          {pill.detail}
        </Text>
      )}
      <FocusRing focused={focused} radius={tokens.radius.lg} />
    </FocusPressable>
  );
}

const styles = StyleSheet.create({ pill: { flexDirection: "row", alignItems: "center" } });
