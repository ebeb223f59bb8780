import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { emphasisParts } from "vyx-common/models/sign-in";
import { useI18n } from "../../app/locale-provider";
import { useTheme } from "../theme";
import { tokens } from "../tokens";
import { fontFor, typeStyle } from "../type-style";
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

/** Sets one part of a sentence off from the rest; stands inside a text. */
export function Emphasis({ text, part }: { text: string; part: string }) {
  const { locale } = useI18n();
  const parts = emphasisParts(text, part);
  if (!parts) return text;
  const [before, stressed, after] = parts;
  return (
    <>
      {before}
      <Text style={{ fontFamily: fontFor(locale, 500) }}>{stressed}</Text>
      {after}
    </>
  );
}

const styles = StyleSheet.create({
  heading: { gap: tokens.space[2] },
  centred: { textAlign: "center" },
});
