/*
 * Paints a world inside the outline of a head and shoulders. The backdrop goes straight on to the
 * stage, while the scene is painted by the caller's function on a second stage with the same pixel
 * size. That second canvas is then drawn through a clip of the outline, and the fade and the cast
 * go on last.
 */
import { type Actor, act, outlineOf } from "../cast";
import { faded, mix } from "../kit/colour";
import { drift, ridge } from "../kit/land";
import { glow } from "../kit/light";
import { birds } from "../kit/sky";
import { createStage, place, radial, SHORT_SIDE, type Stage } from "../kit/stage";
import type { Palette } from "../palettes";

export interface Portrait<Scene> {
  who: "manProfile" | "womanProfile";
  /** Height of the head and shoulders in points. */
  size?: number;
  mirrored?: boolean;
  /** The scene that is seen inside them. */
  inside: Scene;
  cast?: readonly Actor[];
}

/** Left free above the head, as a share of the height. */
const HEADROOM = 0.07;

/** Someone in profile, with their world exposed inside them. */
export function portrait<Scene>(
  stage: Stage,
  palette: Palette,
  { who, size: wanted = 660, mirrored, inside, cast = [] }: Portrait<Scene>,
  paintScene: (stage: Stage, scene: Scene) => void,
) {
  const { ctx, cx, w, h, horizon, scale } = stage;
  const middle = horizon - h * 0.14;
  const foot = horizon + h * 0.22;
  // The figure stands on foot and shrinks when its head would enter the headroom. With h 700 and
  // horizon 420, foot is 574 and the limit 525, so a wanted 660 becomes 525.
  const size = Math.min(wanted, foot - h * HEADROOM);
  ctx.fillStyle = radial(stage, cx, middle, Math.max(w, h) * 0.78, [
    [0, palette.haze],
    [0.35, mix(palette.haze, palette.lit, 0.55)],
    [1, palette.shade],
  ]);
  ctx.fillRect(0, 0, w, h);
  glow(stage, cx, middle, 560, palette.light, 0.5);
  drift(stage, { x: 0, y: 0, w, h: horizon * 1.1 }, 0.5);
  for (const [at, near] of [0.25, 0.5].entries()) {
    const colour = mix(palette.haze, palette.shade, near * 0.5);
    ridge(stage, {
      y: horizon - 40 + at * 44,
      height: 90,
      span: 230,
      colour,
      foot: mix(colour, palette.haze, 0.4),
      rugged: true,
    });
  }
  birds(stage, cx - 430 * stage.light, middle - 60, 9, palette.shade);
  const pixels = { w: stage.canvas.width, h: stage.canvas.height };
  const inner = createStage(
    pixels,
    {
      cx: cx / w,
      horizon: (horizon - size * 0.12) / h,
      light: stage.light,
      zoom: (scale * SHORT_SIDE) / Math.min(pixels.w, pixels.h),
    },
    `${stage.seed} inside`,
  );
  paintScene(inner, inside);
  const path = outlineOf(who);
  place(stage, { x: cx, y: foot, size, ...(mirrored && { mirrored }) }, (local) => {
    local.fillStyle = palette.rim;
    // The outline is filled with the rim colour first. Clipping again to a slightly shifted copy
    // leaves a sliver of that fill uncovered along the edge. The shift changes sign when mirrored,
    // so the sliver stays on the lit side.
    local.fill(path);
    local.clip(path);
    local.translate(-0.35 * stage.light * (mirrored ? -1 : 1), 0.3);
    local.clip(path);
    // A clip keeps its place when the transform is reset, so the inner canvas lands pixel for
    // pixel on the outer one.
    local.setTransform(1, 0, 0, 1, 0, 0);
    local.drawImage(inner.canvas, 0, 0);
  });
  const fade = ctx.createLinearGradient(0, foot - size * 0.3, 0, foot);
  fade.addColorStop(0, faded(palette.dark, 0));
  fade.addColorStop(1, faded(palette.dark, 0.95));
  ctx.fillStyle = fade;
  // The rectangle runs past the foot, where the last stop carries on at 0.95.
  ctx.fillRect(0, foot - size * 0.3, w, h);
  act(stage, palette, foot - 20, cast);
}
