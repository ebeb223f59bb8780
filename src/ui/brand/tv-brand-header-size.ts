import { type TvWindow, tvScale, tvSizeBox } from "../../tv/tv-size";
import { tokens } from "../theme/tokens";

/** Type of the brand's name, in board px. */
export interface WordmarkBox {
  size: number;
  line: number;
}

const MARK = 56;

/** In layout units, the same at every window size. */
export const BRAND_HEADER_GAP = tokens.space[4];

export const brandMarkSize = (window?: TvWindow): number => Math.round(MARK * tvScale(window));

export const brandHeaderHeight = (window: TvWindow, { size, line }: WordmarkBox): number =>
  Math.max(brandMarkSize(window), tvSizeBox(size, line, window).lineHeight);
