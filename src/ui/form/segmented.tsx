import { StyleSheet, Text, View } from "react-native";
import type { Locale } from "vyx-common/brand";
import { useI18n } from "../../app/locale-provider";
import { FocusRow } from "../../tv/focus-zone";
import { PressArea } from "../controls/press-area";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { FORM } from "./form-metrics";

export interface SegmentOption<Value extends string = string> {
  value: Value;
  label: string;
  testID?: string;
  /** When the label isn't in the language on screen. */
  locale?: Locale;
}

interface SegmentProps {
  option: SegmentOption;
  selected: boolean;
  onPress: () => void;
}

function Segment({ option, selected, onPress }: SegmentProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const background = (pressed: boolean) => {
    if (selected) return c.brand;
    return pressed ? c.raised : c.surface;
  };
  const color = (pressed: boolean) => {
    if (selected) return c.onBrand;
    return pressed ? c.ink : c.muted;
  };
  return (
    <PressArea
      accessibilityRole="radio"
      accessibilityState={{ selected }}
      onPress={onPress}
      testID={option.testID}
      ringColor={selected ? c.ink : undefined}
      style={({ pressed }) => [styles.segment, { backgroundColor: background(pressed) }]}
    >
      {({ pressed }) => (
        <Text
          accessibilityLanguage={option.locale}
          style={[typeStyle(option.locale ?? locale, "label"), styles.label, { color: color(pressed) }]}
        >
          {option.label}
        </Text>
      )}
    </PressArea>
  );
}

interface SegmentedProps<Value extends string> {
  label: string;
  options: readonly SegmentOption<Value>[];
  value: Value;
  onChange: (value: Value) => void;
}

/** One of a few options; a press on the chosen one is reported too. */
export function Segmented<Value extends string>({ label, options, value, onChange }: SegmentedProps<Value>) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel={label} style={styles.control}>
      <Text style={[typeStyle(locale, "label"), { color: c.ink }]}>{label}</Text>
      <FocusRow style={[styles.track, { backgroundColor: c.line }]}>
        {options.map((option) => (
          <Segment
            key={option.value}
            option={option}
            selected={option.value === value}
            onPress={() => onChange(option.value)}
          />
        ))}
      </FocusRow>
    </View>
  );
}

const styles = StyleSheet.create({
  control: { gap: tokens.space[1] },
  track: {
    flexDirection: "row",
    flexWrap: "wrap",
    gap: FORM.grout,
    padding: FORM.grout,
    borderRadius: tokens.radius.md,
  },
  segment: {
    flex: 1,
    minWidth: FORM.segmentMin,
    alignItems: "center",
    justifyContent: "center",
    minHeight: FORM.segment,
    borderRadius: tokens.radius.md - FORM.grout,
  },
  label: { textAlign: "center" },
});
