import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { Icon } from "../controls/icon";
import { PressArea } from "../controls/press-area";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { FORM } from "./form-metrics";

interface CheckboxProps {
  label: string;
  checked: boolean;
  onChange: (checked: boolean) => void;
  invalid?: boolean;
  disabled?: boolean;
  testID?: string;
  children?: ReactNode;
}

function Box({ checked, invalid }: { checked: boolean; invalid: boolean }) {
  const { c } = useTheme();
  const restingColor = checked ? c.brand : c.faint;
  return (
    <View style={[styles.ring, { borderColor: invalid ? c.danger : "transparent" }]}>
      <View
        style={[
          styles.box,
          {
            borderColor: invalid ? c.danger : restingColor,
            backgroundColor: checked ? c.brand : "transparent",
          },
        ]}
      >
        {checked && <Icon name="check" size={14} strokeWidth={3} color={c.onBrand} />}
      </View>
    </View>
  );
}

export function Checkbox({
  label,
  checked,
  onChange,
  invalid = false,
  disabled = false,
  testID,
  children,
}: CheckboxProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <View style={styles.control}>
      <PressArea
        accessibilityRole="checkbox"
        accessibilityLabel={label}
        accessibilityState={{ checked, disabled }}
        disabled={disabled}
        onPress={() => onChange(!checked)}
        testID={testID}
        style={[styles.row, disabled && styles.disabled]}
      >
        <Box checked={checked} invalid={invalid} />
        <Text style={[typeStyle(locale, "body"), styles.label, { color: c.ink }]}>{label}</Text>
      </PressArea>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  control: { gap: tokens.space[1] },
  row: {
    outlineOffset: tokens.space[1],
    flexDirection: "row",
    alignItems: "center",
    gap: tokens.space[3],
    minHeight: FORM.switchRow,
    paddingVertical: tokens.space[2],
  },
  disabled: { opacity: 0.6 },
  ring: {
    padding: FORM.ring,
    borderWidth: FORM.ring,
    borderRadius: tokens.radius.sm + 2 * FORM.ring,
  },
  box: {
    width: FORM.checkbox,
    height: FORM.checkbox,
    borderWidth: 2,
    borderRadius: tokens.radius.sm,
    alignItems: "center",
    justifyContent: "center",
  },
  label: { flex: 1 },
});
