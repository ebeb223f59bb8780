import type { Locale } from "vyx-common/brand";
import type { TypeBox } from "../../../tv/tv-size";

/** Width of a letter on average, in shares of the font size; names with wider letters are short. */
const LETTER_EM = 0.54;
const SMALLEST = 0.5;
/** Arabic letters reach further above and below the line. */
const ARABIC_LINE = 1.3;

/** Makes a long title smaller, so that it shows whole on its one line. */
export function fittedTitle(
  title: string,
  width: number,
  { fontSize, lineHeight, letterSpacing }: TypeBox & { letterSpacing: number },
  locale: Locale,
) {
  const share = Math.min(1, Math.max(SMALLEST, width / (title.length * LETTER_EM * fontSize)));
  const size = fontSize * share;
  return locale === "ar"
    ? { fontSize: size, lineHeight: Math.max(lineHeight, ARABIC_LINE * size), letterSpacing: 0 }
    : { fontSize: size, lineHeight, letterSpacing: letterSpacing * share };
}
