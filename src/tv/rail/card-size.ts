import type { CardShape } from "vyx-common/models/content";
import { tokens } from "../../ui/theme/tokens";
import { RING_REACH } from "../focus-look";
import { reachBelow } from "../focus-reach";
import { type TvWindow, tvScale, tvTypeBox } from "../tv-size";

interface Size {
  width: number;
  height: number;
}

const { cardWLandscapeTv, cardWPortraitTv } = tokens.size;

const boardSize = (width: number, ratio: number): Size => ({ width, height: Math.round(width * ratio) });

/** Board px. */
export const TV_CARD_SIZES: Readonly<Record<CardShape, Size>> = {
  "landscape-240": boardSize(cardWLandscapeTv, 9 / 16),
  "portrait-128": boardSize(cardWPortraitTv, 3 / 2),
  top10: boardSize(cardWPortraitTv, 3 / 2),
  square: boardSize(cardWPortraitTv, 1),
  "vertical-132": boardSize(cardWPortraitTv, 16 / 9),
};

/** Measures of a rail in layout units, the same at every window size. */
export const TV_RAIL_TITLE_GAP = tokens.space[6];
/** A focused card grows downwards: only its ring reaches above it. */
export const TV_RAIL_PAD_TOP = RING_REACH;
export const TV_RAIL_PAD_BOTTOM = 0;
export const TV_CARD_LABEL_GAP = tokens.space[2];

export function tvCardSize(shape: CardShape, window?: TvWindow): Size {
  const { width, height } = TV_CARD_SIZES[shape];
  const scale = tvScale(window);
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}

/** The room under a card for its title and meta line, clear of the card at its focused size. */
export function tvCardLabel(shape: CardShape, window?: TvWindow) {
  const offset = reachBelow(tvCardSize(shape, window).height) + TV_CARD_LABEL_GAP;
  const block = 2 * tvTypeBox("tv_label", window).lineHeight;
  return { offset, block, reserve: offset + block };
}
