import { type Ref, useState } from "react";
import { StyleSheet, Text, type View } from "react-native";
import type { Translate } from "vyx-common/i18n";
import { chipText, type TrackMenuChip } from "vyx-common/tv";
import { focusLook } from "../../tv/focus-look";
import type { FocusTargetProps } from "../../tv/focus-order";
import { FocusPressable } from "../../tv/focus-pressable";
import { FocusRing } from "../../tv/focus-ring";
import type { PlayerGeometry } from "../../tv/player-geometry";
import type { TvWindow } from "../../tv/tv-size";
import { tvTypeSize } from "../../tv/tv-type";
import { GlassFill, useGlass } from "../controls/glass";
import { Icon } from "../controls/icon";
import { useTheme } from "../theme/theme";
import { controlLabel } from "./spoken-label";

/** Accessibility label of a chip: its track and the track's role. */
export function trackChipLabel(chip: TrackMenuChip, t: Translate): string {
  const { label } = chipText(chip, t);
  return chip.roleKey ? `${label} · ${t(chip.roleKey)}` : label;
}

interface TvTrackChipProps {
  ref?: Ref<View>;
  chip: TrackMenuChip;
  target: FocusTargetProps;
  lang: string;
  t: Translate;
  metrics: PlayerGeometry["chip"];
  /** The window that its text is scaled to. */
  scaleWindow: TvWindow;
  onPress: () => void;
  onFocus?: () => void;
  glass?: boolean;
}

/** One audio or subtitle track to choose. */
export function TvTrackChip(props: TvTrackChipProps) {
  const { ref, chip, target, lang, t, metrics, scaleWindow, onPress, onFocus, glass = false } = props;
  const { c } = useTheme();
  const isGlass = useGlass() && glass;
  const [focused, setFocused] = useState(false);
  const { selected } = chip;
  const { height, border, padding, radius, check, checkGap, text } = metrics;
  const { label, suffix } = chipText(chip, t);
  const type = (weight: number) => tvTypeSize(lang, text.size, text.line, scaleWindow, weight);
  return (
    <FocusPressable
      {...target}
      ref={ref}
      accessibilityRole="button"
      accessibilityLabel={controlLabel(trackChipLabel(chip, t), target.testID)}
      accessibilityState={{ selected }}
      onPress={onPress}
      onFocus={() => {
        setFocused(true);
        onFocus?.();
      }}
      onBlur={() => setFocused(false)}
      style={[
        styles.chip,
        {
          height,
          gap: checkGap,
          paddingHorizontal: padding,
          borderWidth: border,
          borderRadius: radius,
          borderColor: selected ? c.brand : c.line,
          backgroundColor: selected ? c.brandSoft : c.cardHover,
        },
        focusLook("button", focused).container,
      ]}
    >
      {selected && isGlass && <GlassFill radius={radius} tint={c.brandSoft} />}
      {selected && <Icon name="check" size={check} color={c.brand} />}
      <Text numberOfLines={1} style={[type(500), { color: c.ink }]}>
        {label}
        {suffix && <Text style={[type(400), { color: c.muted }]}> {suffix}</Text>}
      </Text>
      <FocusRing focused={focused} radius={radius} />
    </FocusPressable>
  );
}

const styles = StyleSheet.create({ chip: { flexDirection: "row", alignItems: "center" } });
