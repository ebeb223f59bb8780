import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import { PressArea } from "../../../ui/controls/press-area";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";

const { radius, space } = tokens;

interface SegmentedProps<Value extends string> {
  /** Accessibility label of the group. */
  label: string;
  options: readonly { value: Value; label: string }[];
  value: Value;
  onChange: (value: Value) => void;
  testID?: string;
}

/** A few choices side by side, on more lines where their labels need the room. */
export function Segmented<Value extends string>(props: SegmentedProps<Value>) {
  const { label, options, value, onChange, testID } = props;
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <View
      accessibilityRole="radiogroup"
      accessibilityLabel={label}
      testID={testID}
      style={[styles.row, { borderColor: c.line }]}
    >
      {options.map((option) => {
        const checked = option.value === value;
        return (
          <PressArea
            key={option.value}
            accessibilityRole="radio"
            accessibilityState={{ checked }}
            onPress={() => onChange(option.value)}
            testID={testID && `${testID}-${option.value}`}
            ringColor={checked ? c.ink : undefined}
            style={[styles.option, checked && { backgroundColor: c.brand }]}
          >
            <Text style={[typeStyle(locale, "label", 500), { color: checked ? c.onBrand : c.ink }]}>
              {option.label}
            </Text>
          </PressArea>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: "row",
    flexWrap: "wrap",
    padding: SIZES.player.segmentGap,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: radius.md,
  },
  option: {
    flexGrow: 1,
    maxWidth: "100%",
    alignItems: "center",
    justifyContent: "center",
    minHeight: SIZES.button.sm,
    paddingHorizontal: space[1],
    borderRadius: radius.sm,
  },
});
