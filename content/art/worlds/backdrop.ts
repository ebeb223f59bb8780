/*
 * Spreads the sky colours evenly from the top edge down to foot, so three of them sit at 0, 0.5
 * and 1.
 */
import { type Stage, vertical } from "../kit/stage";
import type { Palette } from "../palettes";

/** The palette's sky alone, over the whole picture. */
export function backdrop(stage: Stage, palette: Palette, foot = stage.horizon) {
  const { ctx, w, h } = stage;
  const last = palette.sky.length - 1;
  ctx.fillStyle = vertical(
    stage,
    0,
    foot,
    palette.sky.map((colour, at) => [at / last, colour] as const),
  );
  ctx.fillRect(0, 0, w, h);
}
