import { useEffect, useRef, useState } from "react";
import { Keyboard, StyleSheet, Text, TextInput, View } from "react-native";
import { PIN_LENGTH, pinDigits } from "vyx-common/models/profiles";
import { useI18n } from "../../app/locale-provider";
import { HIDDEN_FROM_READERS } from "../theme/accessibility";
import { CLEAR_INK } from "../theme/colour";
import { LEFT_TO_RIGHT } from "../theme/left-to-right";
import { SIZES } from "../theme/sizes";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { MONO_500 } from "../theme/type-style";

const CELLS = [0, 1, 2, 3];
/** Still takes touches and focus, which a fully transparent input may not. */
const UNSEEN_OPACITY = 0.02;

interface PinCellsProps {
  value: string;
  onChange: (digits: string) => void;
  label: string;
  cellSize: number;
  digit: { size: number; line: number };
  gap: number;
  invalid?: boolean;
  disabled?: boolean;
  autoFocus?: boolean;
  onSubmit?: () => void;
  testID?: string;
}

/** Four cells that show what an unseen input over them holds. */
export function PinCells({
  value,
  onChange,
  label,
  cellSize,
  digit,
  gap,
  invalid = false,
  disabled = false,
  autoFocus = false,
  onSubmit,
  testID,
}: PinCellsProps) {
  const { c } = useTheme();
  const { t } = useI18n();
  const [editing, setEditing] = useState(false);
  const input = useRef<TextInput>(null);

  const isRefused = autoFocus && invalid && !disabled;
  useEffect(() => {
    if (isRefused) input.current?.focus();
  }, [isRefused]);

  const take = (text: string) => {
    const digits = pinDigits(text);
    onChange(digits);
    if (digits.length === PIN_LENGTH) Keyboard.dismiss();
  };

  const cell = (index: number) => {
    const filled = index < value.length;
    const active = editing && index === Math.min(value.length, PIN_LENGTH - 1);
    const restingColor = filled ? c.brand : c.faint;
    const color = active ? c.focus : restingColor;
    const box = {
      width: cellSize,
      height: cellSize,
      borderWidth: active ? SIZES.focusRing : 2,
      borderColor: invalid ? c.danger : color,
      backgroundColor: c.surface,
    };
    return (
      <View key={index} style={[styles.cell, box]}>
        {filled && (
          <Text style={{ fontFamily: MONO_500, fontSize: digit.size, lineHeight: digit.line, color: c.ink }}>
            •
          </Text>
        )}
      </View>
    );
  };

  return (
    <View style={[LEFT_TO_RIGHT, styles.control]}>
      <View {...HIDDEN_FROM_READERS} style={[styles.cells, { gap }]}>
        {CELLS.map(cell)}
      </View>
      <TextInput
        ref={input}
        value={value}
        onChangeText={take}
        onSubmitEditing={onSubmit}
        onFocus={() => setEditing(true)}
        onBlur={() => setEditing(false)}
        keyboardType="number-pad"
        secureTextEntry
        maxLength={PIN_LENGTH}
        caretHidden
        autoComplete="off"
        textContentType="none"
        editable={!disabled}
        autoFocus={autoFocus}
        accessibilityLabel={label}
        accessibilityHint={t("pin.cells", { n: value.length })}
        testID={testID}
        style={[StyleSheet.absoluteFill, styles.input]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  control: { alignSelf: "center" },
  cells: { flexDirection: "row" },
  cell: { alignItems: "center", justifyContent: "center", borderRadius: tokens.radius.md },
  input: { opacity: UNSEEN_OPACITY, color: CLEAR_INK },
});
