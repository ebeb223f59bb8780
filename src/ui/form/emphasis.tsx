import { Text } from "react-native";
import { emphasisParts } from "vyx-common/models/sign-in";
import { useI18n } from "../../app/locale-provider";
import { fontFor } from "../theme/type-style";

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
