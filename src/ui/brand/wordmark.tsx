import { Text } from "react-native";
import { brand } from "vyx-common/brand/pandovira";
import { useI18n } from "../../app/locale-provider";
import { FORM } from "../form/form-metrics";
import { useTheme } from "../theme/theme";
import { fontFor, typeStyle } from "../theme/type-style";
import { wordmarkParts } from "./wordmark-parts";

export function Wordmark() {
  const { c } = useTheme();
  const { locale } = useI18n();
  const name = brand.name[locale];
  const [lead, rest] = wordmarkParts(name);
  const { size, tracking } = FORM.wordmark;
  return (
    <Text
      accessibilityLabel={name}
      style={[
        typeStyle(locale, "heading"),
        {
          fontFamily: fontFor(locale, 500),
          fontSize: size,
          letterSpacing: locale === "ar" ? 0 : tracking * size,
          color: c.ink,
        },
      ]}
    >
      {lead}
      <Text style={{ fontFamily: fontFor(locale, 400) }}>{rest}</Text>
    </Text>
  );
}
