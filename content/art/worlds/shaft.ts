/*
 * Builds depth by painting ever smaller squares over one another, each turned a little further
 * than the last. The loop has to run from the largest to the smallest, or the outer frames would
 * cover the inner ones. The light at the bottom, its rays, two cables and the cast follow on top.
 */
import { act, type Company } from "../cast";
import { faded, mix } from "../kit/colour";
import { glow, rays } from "../kit/light";
import { apart, type Stage } from "../kit/stage";
import type { Palette } from "../palettes";

/** Straight down a lift shaft: frame within frame, a light at the bottom. */
export function shaft(stage: Stage, palette: Palette, { cast = [] }: Company) {
  const { ctx, cx, horizon, w, h, random } = stage;
  const eye = horizon - h * 0.06;
  ctx.fillStyle = palette.dark;
  ctx.fillRect(0, 0, w, h);
  const reach = Math.max(w, h) * 1.05;
  const floors = 26;
  for (let at = 0; at < floors; at++) {
    const size = reach * 0.86 ** at;
    const turn = at * 0.028;
    apart(ctx, () => {
      ctx.translate(cx + Math.sin(at * 0.22) * 7, eye);
      ctx.rotate(turn);
      const share = at / floors;
      // Even floors are mixed 0.62 towards dark and odd ones 0.32, which keeps neighbours apart.
      // The squared share holds the glow back until deep down: 0.19 halfway, about 0.69 on the
      // last floor.
      ctx.fillStyle = mix(
        mix(palette.shade, palette.dark, 0.62 - 0.3 * (at % 2)),
        palette.glow,
        share ** 2 * 0.75,
      );
      ctx.fillRect(-size * 0.62, -size * 0.62, size * 1.24, size * 1.24);
      ctx.strokeStyle = mix(palette.dark, palette.rim, 0.1 + share * 0.8);
      ctx.lineWidth = Math.max(0.8, size * 0.012);
      ctx.strokeRect(-size * 0.62, -size * 0.62, size * 1.24, size * 1.24);
      // The outermost frame and the last four get no lit opening. The others get one along a side
      // picked by quarter turns.
      if (at > 0 && at < floors - 4) {
        const side = Math.floor(random() * 4);
        ctx.rotate((side * Math.PI) / 2);
        ctx.fillStyle = faded(palette.windows, 0.25 + random() * 0.6);
        ctx.fillRect(-size * 0.2, -size * 0.6, size * (0.1 + random() * 0.28), size * 0.045);
      }
    });
  }
  // This is half the side of the bottom light: with a reach of 1050 it is about 21 points.
  const foot = reach * 0.86 ** floors;
  glow(stage, cx, eye, reach * 0.26, palette.glow, 0.9);
  ctx.fillStyle = palette.light;
  ctx.fillRect(cx - foot, eye - foot, foot * 2, foot * 2);
  rays(stage, cx, eye, palette.glow, 0.34, 18);
  ctx.strokeStyle = palette.dark;
  for (const [offset, width] of [
    [-14, 5],
    [9, 4],
  ] as const) {
    ctx.lineWidth = width;
    ctx.beginPath();
    // The same offset is multiplied by 9, 2.5 and 0.3 on the way down, so the cable at -14 runs
    // from 126 points left of the centre to about 4.
    ctx.moveTo(cx + offset * 9, -10);
    ctx.quadraticCurveTo(cx + offset * 2.5, eye * 0.5, cx + offset * 0.3, eye);
    ctx.stroke();
  }
  act(stage, palette, eye + 60, cast);
}
