import { StyleSheet } from "react-native";
import { useI18n } from "../app/locale-provider";
import { withLetterRoom } from "../ui/theme/letter-room";
import { useTheme } from "../ui/theme/theme";
import type { TypeRole } from "../ui/theme/tokens";
import { type TypeStyle, typeStyle } from "../ui/theme/type-style";
import { TV_MIN_BOARD_TYPE, type TvWindow, tvScale, tvSizeBox } from "./tv-size";

export type TvTypeStyle = ReturnType<typeof withLetterRoom<TypeStyle>>;

/** A text style on the TV board, raised to the readable minimum. */
export function tvType(
  locale: string | undefined,
  role: TypeRole,
  window?: TvWindow,
  weight?: number,
): TvTypeStyle {
  const { fontFamily, fontSize, lineHeight, letterSpacing } = typeStyle(locale, role, weight);
  const raised = Math.max(TV_MIN_BOARD_TYPE, fontSize) / fontSize;
  return withLetterRoom(locale, {
    fontFamily,
    ...tvSizeBox(fontSize, lineHeight * raised, window),
    letterSpacing: letterSpacing * raised * tvScale(window),
  });
}

/** The same for a size that no type role has. */
export const tvTypeSize = (
  locale: string | undefined,
  fontSize: number,
  lineHeight: number,
  window?: TvWindow,
  weight?: number,
): TvTypeStyle =>
  withLetterRoom(locale, {
    fontFamily: typeStyle(locale, "tv_body", weight).fontFamily,
    ...tvSizeBox(fontSize, lineHeight, window),
    letterSpacing: 0,
  });

export interface TvType {
  scale: number;
  type(role: TypeRole, weight?: number): TvTypeStyle;
  size(fontSize: number, lineHeight: number, weight?: number): TvTypeStyle;
}

function createTvType(locale: string, width: number): TvType {
  const window = { width };
  const styles = new Map<string, TypeStyle>();
  return {
    scale: tvScale(window),
    type(role, weight) {
      const key = `${role} ${weight}`;
      const style = styles.get(key) ?? StyleSheet.create({ text: tvType(locale, role, window, weight) }).text;
      styles.set(key, style);
      return style;
    },
    size: (fontSize, lineHeight, weight) => tvTypeSize(locale, fontSize, lineHeight, window, weight),
  };
}

let shared: { locale: string; width: number; tvType: TvType } | undefined;

/** TV text in the language and the window of now. All controls share its styles. */
export function useTvType(): TvType {
  const { locale } = useI18n();
  const { width } = useTheme();
  if (shared?.locale !== locale || shared.width !== width) {
    shared = { locale, width, tvType: createTvType(locale, width) };
  }
  return shared.tvType;
}
