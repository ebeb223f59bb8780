import { type Ref, useState } from "react";
import { StyleSheet, View } from "react-native";
import type { TileColour } from "vyx-common/models/profiles";
import { useI18n } from "../../../app/locale-provider";
import type { FocusLinkProps } from "../../../tv/focus-links";
import { focusLook } from "../../../tv/focus-look";
import type { FocusTargetProps } from "../../../tv/focus-order";
import { FocusPressable } from "../../../tv/focus-pressable";
import { FocusRing } from "../../../tv/focus-ring";
import { tvScale } from "../../../tv/tv-size";
import { profileColour } from "../../../ui/theme/profile-colour";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { FIRST_PROFILE_LAYOUT } from "./first-profile-layout";

interface ColourTileProps {
  ref?: Ref<View>;
  colour: TileColour;
  selected: boolean;
  target: FocusTargetProps;
  links: FocusLinkProps;
  onPress: () => void;
}

const { swatch, swatchSelected } = FIRST_PROFILE_LAYOUT;

export function ColourTile({ ref, colour, selected, target, links, onPress }: ColourTileProps) {
  const theme = useTheme();
  const { c } = theme;
  const { t } = useI18n();
  const [focused, setFocused] = useState(false);
  const borderWidth = swatchSelected * tvScale(theme);
  return (
    <FocusPressable
      {...target}
      {...links}
      ref={ref}
      accessibilityRole="radio"
      accessibilityLabel={t(`colour.${colour}`)}
      accessibilityState={{ selected }}
      onPress={onPress}
      onFocus={() => {
        setFocused(true);
      }}
      onBlur={() => setFocused(false)}
      style={[
        styles.tile,
        {
          backgroundColor: profileColour(c, colour),
          borderWidth: selected ? borderWidth : 0,
          borderColor: c.brand,
        },
        focusLook("button", focused).container,
      ]}
    >
      {selected && <View style={[styles.gap, { borderWidth, borderColor: c.ground }]} />}
      <FocusRing focused={focused} radius={tokens.radius.md} />
    </FocusPressable>
  );
}

const styles = StyleSheet.create({
  tile: { width: swatch, height: swatch, borderRadius: tokens.radius.md },
  // Sets the border off from a colour that is much like its own.
  gap: { ...StyleSheet.absoluteFill, borderRadius: tokens.radius.md - swatchSelected },
});
