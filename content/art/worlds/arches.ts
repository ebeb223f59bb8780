/*
 * Paints a row of arches running into the distance, with a lit doorway at the end. The loop goes
 * from the nearest and largest arch to the farthest, each painted over the last and closer to the
 * haze colour, and the cast comes on top. archPath gives the shape of both the arches and the
 * doorway.
 */
import { Path2D } from "@napi-rs/canvas";
import { act, type Company } from "../cast";
import { faded, mix } from "../kit/colour";
import { polygon } from "../kit/curve";
import { glow } from "../kit/light";
import { apart, type Stage, vertical } from "../kit/stage";
import type { Palette } from "../palettes";

function archPath(x: number, foot: number, width: number, height: number) {
  const path = new Path2D();
  // The sides are straight for 58% of the height. The first control point lies 0.56 of the width
  // from the middle, past the side at 0.5, so the arch swells a little before it closes to a
  // point.
  const spring = foot - height * 0.58;
  path.moveTo(x - width / 2, foot);
  path.lineTo(x - width / 2, spring);
  path.bezierCurveTo(
    x - width * 0.56,
    foot - height * 0.84,
    x - width * 0.14,
    foot - height * 0.9,
    x,
    foot - height,
  );
  path.bezierCurveTo(
    x + width * 0.14,
    foot - height * 0.9,
    x + width * 0.56,
    foot - height * 0.84,
    x + width / 2,
    spring,
  );
  path.lineTo(x + width / 2, foot);
  path.closePath();
  return path;
}

/** Courtyard behind courtyard, arch within arch, each a little lighter. */
export function arches(
  stage: Stage,
  palette: Palette,
  { cast = [], count = 9 }: Company & { count?: number },
) {
  const { ctx, cx, h, w, horizon } = stage;
  const foot = horizon + h * 0.2;
  ctx.fillStyle = mix(palette.dark, palette.shade, 0.3);
  ctx.fillRect(0, 0, w, h);
  const widest = Math.max(w * 0.9, h * 0.72);
  for (let at = 0; at < count; at++) {
    // count must be at least 2, as this divides by count - 1.
    const share = at / (count - 1);
    const size = 0.8 ** at;
    const [width, height] = [widest * 0.86 * size, h * 1.04 * size];
    // The feet rise toward foot as the arches recede: with h 1000, foot 700 and count 9 they stand
    // at 1150, below the picture, then at 792 for the fifth and 700 for the last.
    const level = foot + (h - foot) * 1.5 * size * (1 - share);
    const opening = archPath(cx, level, width, height);
    const colour = mix(mix(palette.dark, palette.shade, 0.5), palette.haze, share ** 1.2);
    ctx.fillStyle = vertical(stage, level - height, level, [
      [0, mix(colour, palette.dark, 0.25)],
      [0.7, colour],
      [1, mix(colour, palette.glow, 0.3 * share)],
    ]);
    ctx.fill(opening);
    ctx.strokeStyle = faded(palette.rim, 0.12 + share * 0.5);
    ctx.lineWidth = 5 * size + 0.6;
    ctx.stroke(opening);
    apart(ctx, () => {
      ctx.clip(opening);
      ctx.fillStyle = faded(palette.rim, 0.07 + share * 0.14);
      ctx.fill(
        polygon(
          [cx - width * 0.08, level - height * 0.2],
          [cx + width * 0.08, level - height * 0.2],
          [cx + width * 0.36, level],
          [cx - width * 0.36, level],
        ),
      );
    });
  }
  const small = 0.8 ** (count - 1);
  ctx.fillStyle = palette.light;
  ctx.fill(archPath(cx, foot + 4, widest * 0.5 * small, h * 0.62 * small));
  glow(stage, cx, foot - h * 0.1, h * 0.36, palette.glow, 0.8);
  act(stage, palette, foot + h * 0.1, cast);
}
