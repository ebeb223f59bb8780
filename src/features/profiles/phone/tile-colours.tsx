/*
 * Offers the tile colours as a group of radio buttons, each a swatch inside a ring. The selected
 * colour comes from the caller and a press only reports the new one, so the ring moves once the
 * caller passes the new value back.
 */
import { StyleSheet, Text, View } from "react-native";
import { TILE_COLOURS, type TileColour } from "vyx-common/models/profiles";
import { useI18n } from "../../../app/locale-provider";
import { FocusZone } from "../../../tv/focus-zone";
import { PressArea } from "../../../ui/controls/press-area";
import { FORM } from "../../../ui/form/form-metrics";
import { profileColour } from "../../../ui/theme/profile-colour";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";

interface TileColoursProps {
  label: string;
  /**
   * Any string is accepted. One that is not among TILE_COLOURS leaves all the swatches unselected.
   */
  value: string;
  onChange: (colour: TileColour) => void;
  disabled: boolean;
  /** Prefix of the swatches' test IDs. */
  testID: string;
}

/** The colours that an adult profile's tile may have. */
export function TileColours({ label, value, onChange, disabled, testID }: TileColoursProps) {
  // The palette supplies both the ring and the swatches. An unselected ring is transparent and not
  // left out, so the swatches keep their places when the selection moves.
  const { c } = useTheme();
  const { locale, t } = useI18n();
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel={label} style={styles.group}>
      <Text style={[typeStyle(locale, "label"), { color: c.ink }]}>{label}</Text>
      <FocusZone trap={{ left: true, right: true }} style={styles.row}>
        {TILE_COLOURS.map((colour) => (
          <PressArea
            key={colour}
            accessibilityRole="radio"
            accessibilityLabel={t(`colour.${colour}`)}
            accessibilityState={{ selected: colour === value, disabled }}
            disabled={disabled}
            onPress={() => onChange(colour)}
            testID={`${testID}-${colour}`}
            style={[styles.ring, { borderColor: colour === value ? c.brand : "transparent" }]}
          >
            <View style={[styles.swatch, { backgroundColor: profileColour(c, colour) }]} />
          </PressArea>
        ))}
      </FocusZone>
    </View>
  );
}

/**
 * Taken out once because the row's margin and the ring's radius are both derived from them.
 */
const { swatch, swatchGap, swatchRing } = FORM;

/**
 * Gap and ring width add up to the distance between a swatch and the outer edge of its ring. With
 * a gap of 3 and a ring of 2, for example, the row would reach out by 5 on each side, and the
 * ring's radius would be 5 more than the swatch's, which keeps their corners parallel.
 */
const styles = StyleSheet.create({
  group: { gap: tokens.space[1] },
  // The rings reach beyond the column, so that the colours stand under their label, and on one line on small phones.
  row: {
    flexDirection: "row",
    flexWrap: "wrap",
    marginHorizontal: -swatchGap - swatchRing,
  },
  ring: {
    padding: swatchGap,
    borderWidth: swatchRing,
    borderRadius: tokens.radius.md + swatchGap + swatchRing,
  },
  swatch: { width: swatch, height: swatch, borderRadius: tokens.radius.md },
});
