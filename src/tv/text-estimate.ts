import { type TvWindow, type TypeBox, tvButtonSize, tvTypeBox } from "./tv-size";

/** Width of a character on average, as a share of the font size. */
export const TEXT_WIDTH_RATIO = 0.56;

/** The height that a text will take in a column, before it is laid out. */
export function textHeight(text: string, { fontSize, lineHeight }: TypeBox, width: number): number {
  const perLine = Math.max(1, Math.floor(width / (fontSize * TEXT_WIDTH_RATIO)));
  return Math.max(1, Math.ceil(text.length / perLine)) * lineHeight;
}

export const buttonWidth = (label: string, window?: TvWindow): number =>
  Math.ceil(label.length * tvTypeBox("tv_label", window).fontSize * TEXT_WIDTH_RATIO) +
  2 * tvButtonSize(window).padding;
