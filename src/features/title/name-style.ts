import type { TextStyle } from "react-native";
import type { Locale } from "vyx-common/brand";
import type { TypeBox } from "../../tv/tv-size";
import { fontFor } from "../../ui/type-style";
import { fittedTitle } from "../home";

/** Words don't fill their lines to the end. */
const FILLED = 0.8;
/** Lines are set so tight that a clipped box would cut off the feet of letters. */
const DESCENDER_EM = 0.15;
/** Arabic letters reach further above and below the line. */
const ARABIC_LINE_EM = 1.3;

export interface NameBox extends TypeBox {
  width: number;
  lines: number;
  letterSpacing: number;
}

/** Sets a title's name as large as its box allows, and smaller when it would not show whole. */
export function nameStyle(name: string, box: NameBox, locale: Locale): TextStyle {
  const { width, lines } = box;
  const room = lines === 1 ? width : width * lines * FILLED;
  const { fontSize, letterSpacing } = fittedTitle(name, room, box, locale);
  const line = Math.max(box.lineHeight / box.fontSize, locale === "ar" ? ARABIC_LINE_EM : 0);
  const descender = Math.round(DESCENDER_EM * fontSize);
  return {
    fontFamily: fontFor(locale, 600),
    fontSize,
    letterSpacing,
    lineHeight: Math.round(line * fontSize),
    paddingBottom: descender,
    marginBottom: -descender,
  };
}
