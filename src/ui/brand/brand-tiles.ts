import type { ColourName } from "../theme/tokens";

/** The mark is drawn in a square of this side. */
export const BRAND_MARK_BOX = 100;
export const BRAND_TILE = { side: 38, radius: 6 } as const;

export const BRAND_TILES = [
  { x: 6, y: 10, colour: "brand" },
  { x: 6, y: 56, colour: "brand" },
  { x: 52, y: 56, colour: "brand" },
  { x: 58, y: 4, colour: "tileCopper" },
] as const satisfies readonly { x: number; y: number; colour: ColourName }[];
