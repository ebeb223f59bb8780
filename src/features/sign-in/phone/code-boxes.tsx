import { useState } from "react";
import { StyleSheet, TextInput, View } from "react-native";
import { CODE_LENGTH } from "vyx-common/models/sign-in";
import { useI18n } from "../../../app/locale-provider";
import { FORM } from "../../../ui/form/form-metrics";
import { inputBox } from "../../../ui/form/input-box";
import { LEFT_TO_RIGHT } from "../../../ui/theme/left-to-right";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import type { Verifying } from "./use-verify";

/** A box for each digit. Any of them takes a whole code. */
export function CodeBoxes({ verifying }: { verifying: Verifying }) {
  const { c } = useTheme();
  const { t } = useI18n();
  const [focused, setFocused] = useState<number | null>(null);
  const { boxes, failed, attach, type, eraseBefore, error, busy } = verifying;

  const box = (digit: string, index: number) => {
    const invalid = Boolean(error) && !digit;
    const look = inputBox({ focused: focused === index, invalid }, c);
    const filled = digit && focused !== index && { borderColor: c.brand, backgroundColor: c.brandSoft };
    return (
      <TextInput
        key={index}
        ref={(input) => attach(index, input)}
        value={digit}
        placeholder={failed[index]}
        placeholderTextColor={c.muted}
        onChangeText={(text) => type(index, text)}
        onKeyPress={({ nativeEvent }) => nativeEvent.key === "Backspace" && eraseBefore(index)}
        onFocus={() => setFocused(index)}
        onBlur={() => setFocused((current) => (current === index ? null : current))}
        editable={busy !== "verify"}
        autoFocus={index === 0}
        selectTextOnFocus
        keyboardType="number-pad"
        maxLength={CODE_LENGTH}
        autoComplete={index === 0 ? "one-time-code" : "off"}
        textContentType={index === 0 ? "oneTimeCode" : "none"}
        accessibilityLabel={t("verify.digit", { n: index + 1 })}
        testID={`verify-digit-${index + 1}`}
        style={[typeStyle("en", "heading"), styles.box, look, { color: c.ink }, filled]}
      />
    );
  };
  return (
    <View accessibilityLabel={t("verify.codeLabel")} style={[LEFT_TO_RIGHT, styles.row]}>
      {boxes.map(box)}
    </View>
  );
}

const { w, h } = FORM.otp;

const styles = StyleSheet.create({
  row: { flexDirection: "row", justifyContent: "space-between", gap: tokens.space[2] },
  box: {
    flexShrink: 1,
    width: w,
    height: h,
    minWidth: 0,
    paddingVertical: 0,
    paddingHorizontal: 0,
    textAlign: "center",
  },
});
