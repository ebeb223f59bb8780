import { brand } from "vyx-common/brand/pandovira";
import type { CardShape } from "vyx-common/models/content";
import { RANKED_SHAPES } from "vyx-common/models/home";

export type { CardShape };

const WIDE = 9 / 16;
const UPRIGHT = 16 / 9;
const POSTER = 3 / 2;

const shape = (name: CardShape, width: number, ratio: number) => ({
  width,
  /** Height divided by width. */
  ratio,
  /** Whether its cards carry a rank number. */
  ranked: RANKED_SHAPES.has(name),
});

export const CARD_SHAPES = {
  "landscape-240": shape("landscape-240", brand.cardSizes.landscapePhone, WIDE),
  "portrait-128": shape("portrait-128", 128, POSTER),
  top10: shape("top10", 128, POSTER),
  square: shape("square", 128, 1),
  "vertical-132": shape("vertical-132", 132, UPRIGHT),
} as const satisfies Record<CardShape, unknown>;

export function cardSize(name: CardShape): { width: number; height: number } {
  const { width, ratio } = CARD_SHAPES[name];
  return { width, height: Math.round(width * ratio) };
}
