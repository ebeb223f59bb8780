import { TextInput } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { Field } from "./field";
import { steady, useInputBox } from "./input-box";
import { type EntryProps, useEditing } from "./use-editing";

interface TextFieldProps extends EntryProps {
  /** The text is Latin in every language: an address or a code. */
  ltr?: boolean;
}

export function TextField({ label, help, error, ltr = false, editable = true, ...input }: TextFieldProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const { editing, handlers } = useEditing(input);
  const box = useInputBox({ focused: editing, invalid: Boolean(error), disabled: !editable });
  const language = ltr ? "en" : locale;
  return (
    <Field label={label} help={help} error={error}>
      <TextInput
        {...input}
        {...handlers}
        editable={editable}
        accessibilityLabel={label}
        accessibilityHint={error || help}
        placeholderTextColor={c.faint}
        style={[
          typeStyle(language, "body"),
          box,
          {
            color: c.ink,
            paddingVertical: 0,
            paddingHorizontal: steady(tokens.space[3], box),
            textAlign: language === "ar" ? "right" : "left",
            writingDirection: ltr ? "ltr" : undefined,
          },
        ]}
      />
    </Field>
  );
}
