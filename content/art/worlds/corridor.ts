/*
 * Draws a hall in perspective as a run of slices, near to far, each made of two walls, a ceiling
 * and a floor. frame turns a depth into the edges of the hall there, and each slice starts where
 * the one before ended, so no gaps show. The bright end, its light on the floor and the cast
 * follow in that order.
 */
import { act, type Company } from "../cast";
import { faded, mix } from "../kit/colour";
import { polygon } from "../kit/curve";
import { glow } from "../kit/light";
import { apart, type Stage, vertical } from "../kit/stage";
import type { Palette } from "../palettes";

/** A long hall seen from its middle, doors on both sides, light at its end. */
export function corridor(
  stage: Stage,
  palette: Palette,
  { cast = [], tiled = true }: Company & { tiled?: boolean },
) {
  const { ctx, cx, h, w, random } = stage;
  const eye = stage.horizon - h * 0.12;
  ctx.fillStyle = palette.dark;
  ctx.fillRect(0, 0, w, h);
  const steps = 17;
  const reach = Math.max(w, h) * 0.95;
  const frame = (depth: number) => {
    // Size falls as one over depth: with a reach of 1000, depth 2 gives 500, which is 310 to each
    // side of cx, 250 above eye and 260 below.
    const size = reach / depth;
    return {
      left: cx - size * 0.62,
      right: cx + size * 0.62,
      top: eye - size * 0.5,
      foot: eye + size * 0.52,
    };
  };
  for (let at = 0; at < steps; at++) {
    const [near, far] = [frame(1 + at * 0.62), frame(1 + (at + 1) * 0.62)];
    const share = at / steps;
    const wall = mix(mix(palette.shade, palette.dark, 0.45), palette.haze, share ** 1.4 * 0.85);
    const side = (x1: number, x2: number, colour: string) => {
      ctx.fillStyle = colour;
      ctx.fill(polygon([x1, near.top], [x2, far.top], [x2, far.foot], [x1, near.foot]));
    };
    // Shades alternate from slice to slice so the depth can be read, and the right wall is darker
    // than the left throughout.
    side(near.left, far.left, at % 2 ? wall : mix(wall, palette.dark, 0.12));
    side(near.right, far.right, at % 2 ? mix(wall, palette.dark, 0.22) : mix(wall, palette.dark, 0.32));
    ctx.fillStyle = mix(wall, palette.dark, 0.42);
    ctx.fill(
      polygon([near.left, near.top], [near.right, near.top], [far.right, far.top], [far.left, far.top]),
    );
    ctx.fillStyle = tiled && at % 2 ? mix(wall, palette.lit, 0.2) : mix(wall, palette.dark, 0.18);
    ctx.fill(
      polygon([near.left, near.foot], [near.right, near.foot], [far.right, far.foot], [far.left, far.foot]),
    );
    // Lamps fall on slices 1, 4, 7 and so on, doors on 2, 5, 8, so the two never share a slice.
    if (at % 3 === 1) {
      const lamp = random() < 0.82 ? palette.light : palette.shade;
      const half = (near.right - near.left) * 0.12;
      const halfFar = (far.right - far.left) * 0.12;
      const middle = (near.left + near.right) / 2;
      ctx.fillStyle = lamp;
      ctx.fill(
        polygon(
          [middle - half, near.top],
          [middle + half, near.top],
          [middle + halfFar, far.top],
          [middle - halfFar, far.top],
        ),
      );
      glow(stage, cx, near.top, half * 7, palette.glow, 0.3);
    }
    if (at % 3 === 2) {
      const door = (x1: number, x2: number) => {
        // A door takes the lower 70% of the wall, measured at each edge, so its top slants with
        // the perspective.
        const rise = (foot: number, top: number) => foot - (foot - top) * 0.7;
        ctx.fillStyle = mix(wall, palette.dark, 0.55);
        ctx.fill(
          polygon(
            [x1, rise(near.foot, near.top)],
            [x2, rise(far.foot, far.top)],
            [x2, far.foot],
            [x1, near.foot],
          ),
        );
      };
      door(near.left, far.left);
      door(near.right, far.right);
    }
  }
  const end = frame(1 + steps * 0.62);
  ctx.fillStyle = palette.light;
  ctx.fillRect(end.left, end.top, end.right - end.left, end.foot - end.top);
  glow(stage, cx, eye, reach * 0.3, palette.glow, 0.85);
  // The cast stand where the floor lies at depth 2.4, well in front of the end at 11.54.
  const floor = frame(2.4);
  apart(ctx, () => {
    ctx.globalCompositeOperation = "screen";
    ctx.fillStyle = vertical(stage, end.foot, h, [
      [0, faded(palette.glow, 0.5)],
      [1, faded(palette.glow, 0)],
    ]);
    ctx.fill(
      polygon([end.left, end.foot], [end.right, end.foot], [cx + reach * 0.18, h], [cx - reach * 0.18, h]),
    );
  });
  act(stage, palette, floor.foot, cast);
}
