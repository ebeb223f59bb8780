/*
 * Paints an office from back to front: striped wall, framed window with a figure clipped inside
 * it, floor, cast, then desk and clutter. Later fills cover earlier ones, so statement order is
 * depth order. Positions hang off cx and horizon, while w and h set how far wall and floor reach.
 */
import { act, type Company, outlineOf } from "../cast";
import { faded, mix } from "../kit/colour";
import { box } from "../kit/curve";
import { rays } from "../kit/light";
import { apart, place, type Stage, vertical } from "../kit/stage";
import type { Palette } from "../palettes";

/** Far too large an office for one very small desk lamp. */
export function office(stage: Stage, palette: Palette, { cast = [] }: Company) {
  const { ctx, cx, w, h, horizon } = stage;
  ctx.fillStyle = vertical(stage, 0, horizon, [
    [0, mix(palette.sky[0] ?? palette.lit, palette.shade, 0.2)],
    [1, palette.sky[2] ?? palette.lit],
  ]);
  ctx.fillRect(0, 0, w, h);
  // The remainder sets the phase so that a stripe starts at cx: with cx 540 the stripes start at
  // 20, 150 and so on through 540.
  for (let x = cx % 130; x < w; x += 130) {
    ctx.fillStyle = faded(palette.shade, 0.13);
    ctx.fillRect(x, 0, 62, horizon);
  }
  const [top, wide, tall] = [horizon - 520, 300, 330];
  ctx.fillStyle = mix(palette.windows, palette.shade, 0.35);
  ctx.fill(box(cx - wide / 2 - 18, top - 18, wide + 36, tall + 36, 6));
  ctx.fillStyle = mix(palette.sky[2] ?? palette.lit, palette.light, 0.55);
  ctx.fill(box(cx - wide / 2, top, wide, tall, 3));
  apart(ctx, () => {
    ctx.clip(box(cx - wide / 2, top, wide, tall, 3));
    place(stage, { x: cx - 12, y: top + tall + 4, size: 270 }, (local) => {
      local.fillStyle = mix(palette.shade, palette.dark, 0.3);
      local.fill(outlineOf("manProfile"));
    });
  });
  ctx.fillStyle = vertical(stage, horizon, h, [
    [0, mix(palette.shade, palette.lit, 0.25)],
    [1, mix(palette.shade, palette.dark, 0.4)],
  ]);
  ctx.fillRect(0, horizon, w, h);
  // The cast stands at horizon + 84 and comes before the desk, whose body spans horizon - 10 to
  // horizon + 160 and hides what is behind it.
  act(stage, palette, horizon + 84, cast);
  const desk = horizon + 60;
  ctx.fillStyle = vertical(stage, desk - 92, desk + 120, [
    [0, mix(palette.dark, palette.lit, 0.35)],
    [0.1, palette.dark],
    [1, mix(palette.dark, palette.shade, 0.4)],
  ]);
  ctx.fill(box(cx - 360, desk - 92, 720, 26, 5));
  ctx.fill(box(cx - 330, desk - 70, 660, 170, 4));
  for (const [x, count] of [
    [-300, 9],
    [-190, 15],
    [206, 12],
    [292, 5],
  ] as const) {
    for (let sheet = 0; sheet < count; sheet++) {
      ctx.fillStyle = sheet % 3 ? palette.light : mix(palette.light, palette.shade, 0.25);
      // The shift runs 0, 7, 5, 3, 1 and so on, a ragged pile without random numbers. Steps of 11
      // leave gaps of 2 between sheets 9 high.
      ctx.fill(box(cx + x - 34 + ((sheet * 7) % 9), desk - 104 - sheet * 11, 72, 9, 1.5));
    }
  }
  for (const x of [-98, -72, 88]) {
    ctx.fillStyle = "#c23b3b";
    ctx.fill(box(cx + x, desk - 116, 20, 24, 5));
    ctx.fill(box(cx + x - 7, desk - 122, 34, 9, 4));
  }
  rays(stage, cx - 600, -200, palette.light, 0.22, 10);
}
