import { Text, type TextProps } from "react-native";
import { type Highlight, splitHighlight } from "vyx-common/models/search";
import { useI18n } from "../../../app/locale-provider";
import { useTheme } from "../../../ui/theme/theme";
import { fontFor } from "../../../ui/theme/type-style";

interface HighlightedProps extends Omit<TextProps, "children"> {
  text: string;
  highlight?: Highlight;
}

/** A text with the part that was searched for set off. */
export function Highlighted({ text, highlight, ...props }: HighlightedProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const [before, match, after] = splitHighlight(text, highlight);
  return (
    <Text {...props}>
      {before}
      {match !== "" && <Text style={{ color: c.brand, fontFamily: fontFor(locale, 600) }}>{match}</Text>}
      {after}
    </Text>
  );
}
