import { useState } from "react";
import { StyleSheet, Text, TextInput, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { ChoiceSheet } from "../controls/choice-sheet";
import { PressArea } from "../controls/press-area";
import { LEFT_TO_RIGHT } from "../theme/left-to-right";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { DownMark } from "./down-mark";
import { Field } from "./field";
import { FORM } from "./form-metrics";
import { steady, useInputBox } from "./input-box";
import { type EntryProps, useEditing } from "./use-editing";

interface DialCodeProps {
  dialCode: string;
  dialCodes: readonly string[];
  onDialCode: (code: string) => void;
}

interface PhoneFieldProps extends EntryProps, DialCodeProps {}

function DialCodeBox({ dialCode, dialCodes, onDialCode, invalid }: DialCodeProps & { invalid: boolean }) {
  const { c } = useTheme();
  const { t } = useI18n();
  const [open, setOpen] = useState(false);
  const box = useInputBox({ focused: open, invalid });
  return (
    <>
      <PressArea
        accessibilityRole="button"
        accessibilityLabel={t("signin.dialCode", { code: dialCode })}
        accessibilityHint={t("signin.dialCodePick")}
        onPress={() => setOpen(true)}
        testID="signin-dial-code"
        style={[styles.dialCode, box, { paddingHorizontal: steady(tokens.space[3], box) }]}
      >
        <Text style={[typeStyle("en", "body"), { color: c.ink }]}>{dialCode}</Text>
        <DownMark size={18} />
      </PressArea>
      <ChoiceSheet
        visible={open}
        title={t("signin.dialCodePick")}
        choices={dialCodes.map((code) => ({ value: code, label: code }))}
        selected={dialCode}
        onPick={onDialCode}
        onClose={() => setOpen(false)}
      />
    </>
  );
}

/** A telephone number reads from left to right in every language. */
export function PhoneField(props: PhoneFieldProps) {
  const { dialCode, dialCodes, onDialCode, label, help, error, ...input } = props;
  const { c } = useTheme();
  const { editing, handlers } = useEditing(input);
  const invalid = Boolean(error);
  const box = useInputBox({ focused: editing, invalid, disabled: input.editable === false });
  return (
    <Field label={label} help={help} error={error}>
      <View style={[LEFT_TO_RIGHT, styles.row]}>
        <DialCodeBox dialCode={dialCode} dialCodes={dialCodes} onDialCode={onDialCode} invalid={invalid} />
        <TextInput
          {...input}
          {...handlers}
          keyboardType="phone-pad"
          autoComplete="tel-national"
          textContentType="telephoneNumber"
          accessibilityLabel={label}
          accessibilityHint={error || help}
          placeholderTextColor={c.faint}
          style={[
            typeStyle("en", "body"),
            box,
            styles.number,
            { color: c.ink, paddingHorizontal: steady(tokens.space[3], box) },
          ]}
        />
      </View>
    </Field>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: tokens.space[2] },
  dialCode: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    width: FORM.dialWidth,
  },
  number: { flex: 1, minWidth: 0, paddingVertical: 0, textAlign: "left", writingDirection: "ltr" },
});
