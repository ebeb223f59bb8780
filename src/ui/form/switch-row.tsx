import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { PressArea } from "../controls/press-area";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { FORM } from "./form-metrics";

interface SwitchRowProps {
  label: string;
  help?: string;
  value: boolean;
  onChange: (value: boolean) => void;
  disabled?: boolean;
  roomy?: boolean;
  testID?: string;
}

const ROOMY_HEIGHT = 64;

function Track({ on }: { on: boolean }) {
  const { c } = useTheme();
  return (
    <View
      style={[
        styles.track,
        { backgroundColor: on ? c.brand : c.line, alignItems: on ? "flex-end" : "flex-start" },
      ]}
    >
      <View style={[styles.knob, { backgroundColor: on ? c.onBrand : c.muted }]} />
    </View>
  );
}

export function SwitchRow({
  label,
  help,
  value,
  onChange,
  disabled = false,
  roomy = false,
  testID,
}: SwitchRowProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <PressArea
      accessibilityRole="switch"
      accessibilityLabel={label}
      accessibilityHint={help}
      accessibilityState={{ checked: value, disabled }}
      disabled={disabled}
      onPress={() => onChange(!value)}
      testID={testID}
      style={[styles.row, roomy && styles.roomy, disabled && styles.disabled]}
    >
      <View style={styles.texts}>
        <Text style={[typeStyle(locale, "body"), { color: c.ink }]}>{label}</Text>
        {help && <Text style={[typeStyle(locale, "caption"), { color: c.muted }]}>{help}</Text>}
      </View>
      <Track on={value} />
    </PressArea>
  );
}

const { w, h, knob, knobRadius } = FORM.switch;

const styles = StyleSheet.create({
  row: {
    outlineOffset: tokens.space[1],
    flexDirection: "row",
    alignItems: "center",
    gap: tokens.space[3],
    minHeight: tokens.size.targetMin,
  },
  roomy: { minHeight: ROOMY_HEIGHT, paddingVertical: tokens.space[3] },
  disabled: { opacity: 0.6 },
  texts: { flex: 1, gap: tokens.space[1] },
  track: { width: w, height: h, padding: (h - knob) / 2, borderRadius: tokens.radius.sm },
  knob: { width: knob, height: knob, borderRadius: knobRadius },
});
