import { useState } from "react";
import { StyleSheet, Text } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { type Choice, ChoiceSheet } from "../controls/choice-sheet";
import { PressArea } from "../controls/press-area";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { DownMark } from "./down-mark";
import { Field, type FieldTexts } from "./field";
import { steady, useInputBox } from "./input-box";

interface SelectFieldProps extends FieldTexts {
  value?: string;
  choices: readonly Choice[];
  placeholder: string;
  onChange: (value: string) => void;
  disabled?: boolean;
  testID?: string;
}

export function SelectField({
  label,
  help,
  error,
  value,
  choices,
  placeholder,
  onChange,
  disabled = false,
  testID,
}: SelectFieldProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const [open, setOpen] = useState(false);
  const box = useInputBox({ focused: open, invalid: Boolean(error), disabled });
  const chosen = choices.find((choice) => choice.value === value)?.label;
  return (
    <Field label={label} help={help} error={error}>
      <PressArea
        accessibilityRole="button"
        accessibilityLabel={`${label}: ${chosen ?? placeholder}`}
        accessibilityState={{ disabled }}
        disabled={disabled}
        onPress={() => setOpen(true)}
        testID={testID}
        style={[styles.box, box, { paddingHorizontal: steady(tokens.space[3], box) }]}
      >
        <Text
          style={[
            typeStyle(locale, "body"),
            styles.chosen,
            { color: chosen === undefined ? c.faint : c.ink },
          ]}
        >
          {chosen ?? placeholder}
        </Text>
        <DownMark size={20} />
      </PressArea>
      <ChoiceSheet
        visible={open}
        title={label}
        choices={choices}
        selected={value}
        onPick={onChange}
        onClose={() => setOpen(false)}
      />
    </Field>
  );
}

const styles = StyleSheet.create({
  box: { flexDirection: "row", alignItems: "center", gap: tokens.space[2] },
  chosen: { flex: 1 },
});
