import type { ReactNode } from "react";
import { StyleSheet, Text } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { SIZES } from "../theme/sizes";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { TIGHT, typeStyle } from "../theme/type-style";
import { PressArea } from "./press-area";

interface FilterChipProps {
  label: string;
  selected: boolean;
  onPress: () => void;
  testID?: string;
}

const TOUCH_MARGIN = { top: tokens.space[1], bottom: tokens.space[1] };

export function FilterChip({ label, selected, onPress, testID }: FilterChipProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const fill = (pressed: boolean) => {
    if (selected) return c.brandSoft;
    return pressed ? c.cardHover : "transparent";
  };
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ selected }}
      hitSlop={TOUCH_MARGIN}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [
        styles.chip,
        { borderColor: selected ? c.brand : c.faint, backgroundColor: fill(pressed) },
      ]}
    >
      <Text {...TIGHT} style={[typeStyle(locale, "label"), { color: selected ? c.brand : c.ink }]}>
        {label}
      </Text>
    </PressArea>
  );
}

interface ChipGroupProps {
  /** Lets glass chips flow over several lines. */
  wrap?: boolean;
  children?: ReactNode;
}

/** Joins glass chips; plain ones lie in their parent's own layout. */
export const ChipGroup = ({ children }: ChipGroupProps) => children;

const styles = StyleSheet.create({
  chip: {
    justifyContent: "center",
    minHeight: SIZES.chip,
    paddingHorizontal: tokens.space[4],
    borderWidth: 1,
    borderRadius: tokens.radius.md,
  },
});
