import { Text, type TextProps } from "react-native";
import { brand } from "vyx-common/brand/pandovira";
import { useI18n } from "../../app/locale-provider";
import { useTheme } from "../theme/theme";
import { FITTED, fontFor } from "../theme/type-style";
import { wordmarkParts } from "./wordmark-parts";

/** The brand's name in two weights. One text holds both: Arabic letters join across the change. */
export function Wordmark({ style, ...text }: Omit<TextProps, "children">) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const name = brand.name[locale];
  const [lead, rest] = wordmarkParts(name);
  return (
    <Text
      accessibilityLabel={name}
      {...FITTED}
      {...text}
      style={[style, { fontFamily: fontFor(locale, 500), color: c.ink }]}
    >
      {lead}
      <Text {...FITTED} style={{ fontFamily: fontFor(locale, 400) }}>
        {rest}
      </Text>
    </Text>
  );
}
