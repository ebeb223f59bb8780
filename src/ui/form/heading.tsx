import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { fontFor, typeStyle } from "../theme/type-style";
import { FORM } from "./form-metrics";

interface HeadingProps {
  title: string;
  /** Text, or content to stand inside one. */
  body?: ReactNode;
  center?: boolean;
}

export function Heading({ title, body, center = false }: HeadingProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const { size, line, tracking } = FORM.h1[locale];
  const centred = center && styles.centred;
  return (
    <View style={styles.heading}>
      <Text
        accessibilityRole="header"
        style={[
          {
            fontFamily: fontFor(locale, 600),
            fontSize: size,
            lineHeight: line,
            letterSpacing: tracking * size,
            color: c.ink,
          },
          centred,
        ]}
      >
        {title}
      </Text>
      {body && <Text style={[typeStyle(locale, "body"), { color: c.muted }, centred]}>{body}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { gap: tokens.space[2] },
  centred: { textAlign: "center" },
});
