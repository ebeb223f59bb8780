import { useState } from "react";
import { StyleSheet, TextInput, View } from "react-native";
import { meterLabelKey, passwordScore } from "vyx-common/models/sign-in";
import { useI18n } from "../../app/locale-provider";
import { Icon } from "../controls/icon";
import { PressArea } from "../controls/press-area";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { Field } from "./field";
import { FORM } from "./form-metrics";
import { steady, useInputBox } from "./input-box";
import { type EntryProps, useEditing } from "./use-editing";

interface PasswordFieldProps extends EntryProps {
  /** Shows how strong the password is. */
  meter?: boolean;
}

const BARS = [0, 1, 2, 3];
const WEAK_SCORE = 1;

function StrengthMeter({ password }: { password: string }) {
  const { c } = useTheme();
  const { t } = useI18n();
  const score = passwordScore(password);
  const lit = score > WEAK_SCORE ? c.brand : c.warning;
  return (
    <View
      accessible
      accessibilityLabel={t("password.strength", { label: t(meterLabelKey(password)) })}
      style={styles.meter}
    >
      {BARS.map((bar) => (
        <View key={bar} style={[styles.bar, { backgroundColor: bar < score ? lit : c.line }]} />
      ))}
    </View>
  );
}

export function PasswordField({ meter = false, label, help, error, ...input }: PasswordFieldProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const [revealed, setRevealed] = useState(false);
  const { editing, handlers } = useEditing(input);
  const box = useInputBox({
    focused: editing,
    invalid: Boolean(error),
    disabled: input.editable === false,
  });
  const password = input.value ?? "";
  const shownHelp = meter ? t(meterLabelKey(password)) : help;
  return (
    <Field label={label} help={shownHelp} error={error}>
      <View style={[styles.row, box]}>
        <TextInput
          {...input}
          {...handlers}
          secureTextEntry={!revealed}
          autoCapitalize="none"
          autoCorrect={false}
          accessibilityLabel={label}
          accessibilityHint={error || shownHelp}
          placeholderTextColor={c.faint}
          style={[
            typeStyle("en", "body"),
            styles.input,
            {
              color: c.ink,
              paddingHorizontal: steady(tokens.space[3], box),
              textAlign: locale === "ar" ? "right" : "left",
            },
          ]}
        />
        <PressArea
          accessibilityRole="button"
          accessibilityLabel={t("password.show")}
          accessibilityState={{ selected: revealed }}
          onPress={() => setRevealed((shown) => !shown)}
          style={[styles.reveal, { marginEnd: steady(0, box) }]}
        >
          <Icon name={revealed ? "eye-off" : "eye"} size={20} color={c.muted} />
        </PressArea>
      </View>
      {meter && <StrengthMeter password={password} />}
    </Field>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  input: { flex: 1, minHeight: FORM.inputMin - 2, paddingVertical: 0 },
  reveal: {
    width: tokens.size.targetMin,
    height: tokens.size.targetMin,
    alignItems: "center",
    justifyContent: "center",
  },
  meter: { flexDirection: "row", gap: tokens.space[1], marginTop: tokens.space[1] },
  bar: { flex: 1, height: FORM.meterBar, borderRadius: tokens.radius.sm / 2 },
});
