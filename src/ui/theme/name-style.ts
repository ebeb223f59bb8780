import type { TextStyle } from "react-native";
import type { Locale } from "vyx-common/brand";
import { withLetterRoom } from "./letter-room";
import { fontFor, typeStyle } from "./type-style";

/** Width of a letter on average, in em; names with wider letters are short. */
const LETTER_EM = 0.54;
/** Words don't fill their lines to the end. */
const FILLED = 0.8;
/** Smallest font size, as a share of the full one. */
const SMALLEST = 0.5;
/** Arabic letters reach further above and below the line. */
const ARABIC_LINE_EM = 1.3;

export interface NameBox {
  width: number;
  lines: number;
  fontSize: number;
  lineHeight: number;
  letterSpacing: number;
}

/** Sets a title's name as large as its box allows, and smaller when it would not show whole. */
export function nameStyle(name: string, box: NameBox, locale: Locale): TextStyle {
  const { width, lines } = box;
  const isArabic = locale === "ar";
  const room = lines === 1 ? width : width * lines * FILLED;
  const share = Math.min(1, Math.max(SMALLEST, room / (name.length * LETTER_EM * box.fontSize)));
  const fontSize = share * box.fontSize;
  // What stands around a single line stays in its place, whatever the name.
  const lineHeight = lines === 1 ? box.lineHeight : share * box.lineHeight;
  return withLetterRoom(locale, {
    fontFamily: fontFor(locale, 600),
    fontSize,
    lineHeight: isArabic ? Math.max(lineHeight, ARABIC_LINE_EM * fontSize) : lineHeight,
    letterSpacing: isArabic ? 0 : share * box.letterSpacing,
  });
}

interface PhoneNameSizes {
  titleSize: number;
  titleLine: number;
  titleSizeAr?: number;
  titleLineAr?: number;
}

/** The same by the sizes of a phone's page. */
export function phoneNameStyle(
  name: string,
  sizes: PhoneNameSizes,
  { width, lines }: Pick<NameBox, "width" | "lines">,
  locale: Locale,
): TextStyle {
  const { titleSize, titleLine, titleSizeAr = titleSize, titleLineAr = titleLine } = sizes;
  const [fontSize, lineHeight] = locale === "ar" ? [titleSizeAr, titleLineAr] : [titleSize, titleLine];
  const { letterSpacing } = typeStyle(locale, "display_md");
  return nameStyle(name, { width, lines, fontSize, lineHeight, letterSpacing }, locale);
}
