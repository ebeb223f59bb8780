/*
 * Builds the scene from back to front: sky and far ridge, then everything inside the glass, then
 * the ribs and glint of the glass, and at last the ground and the cast. Bubble and ribs share one
 * radius and one centre, 60 below the horizon, and both are cut off just under the horizon, where
 * the ground takes over.
 */
import { act, type Company, outlineOf } from "../cast";
import { skyline } from "../kit/city";
import { faded, mix } from "../kit/colour";
import { disc } from "../kit/curve";
import { haze, ridge } from "../kit/land";
import { glow } from "../kit/light";
import { stars } from "../kit/sky";
import { apart, place, type Stage, vertical } from "../kit/stage";
import type { Palette } from "../palettes";
import { backdrop } from "./backdrop";

/** A city and its gardens under glass, the desert outside. */
export function dome(stage: Stage, palette: Palette, { cast = [] }: Company) {
  const { ctx, cx, w, h, horizon, light } = stage;
  backdrop(stage, palette);
  stars(stage, 160);
  glow(stage, cx, horizon - 90, 640, palette.glow, 0.55);
  ridge(stage, {
    y: horizon - 24,
    height: 110,
    span: 190,
    colour: mix(palette.shade, palette.haze, 0.25),
    rugged: true,
  });
  const radius = 372;
  const bubble = disc(cx, horizon + 60, radius);
  apart(ctx, () => {
    ctx.beginPath();
    ctx.rect(0, 0, w, horizon + 18);
    ctx.clip();
    // The second clip narrows the first, leaving the part of the circle above horizon + 18.
    ctx.clip(bubble);
    ctx.fillStyle = vertical(stage, horizon - radius, horizon, [
      [0, mix(palette.glow, palette.shade, 0.45)],
      [1, mix(palette.light, palette.glow, 0.35)],
    ]);
    ctx.fillRect(0, 0, w, h);
    // at is the layer and far its share of glow. The first layer is taller and has the landmark;
    // the second is lower, deeper in colour and painted over it. There the landmark spread is
    // false, which adds nothing.
    for (const [at, far] of [0.55, 0.2].entries()) {
      const colour = mix(palette.deep, palette.glow, far);
      skyline(stage, {
        base: horizon + 20,
        height: 330 - at * 110,
        colour,
        foot: mix(colour, palette.light, 0.35),
        windows: palette.windows,
        lit: 0.3,
        seed: `dome ${at}`,
        size: 36 + at * 8,
        ...(at === 0 && { landmark: { x: cx + 20, height: 0.95 } }),
      });
    }
    for (let at = 0; at < 13; at++) {
      // The remainder varies the size without randomness: 80, 117, 104 and 91 for the first four.
      place(stage, { x: cx - 330 + at * 55, y: horizon + 22, size: 80 + ((at * 37) % 50) }, (local) => {
        local.fillStyle = palette.dark;
        local.fill(outlineOf(at % 3 ? "palm" : "leaningPalm"));
      });
    }
  });
  apart(ctx, () => {
    ctx.beginPath();
    ctx.rect(0, 0, w, horizon + 18);
    ctx.clip();
    ctx.strokeStyle = faded(palette.rim, 0.55);
    ctx.lineWidth = 2;
    // Cosine narrows the ellipses from 372 at the rim to almost nothing in the middle, like
    // meridians on a globe.
    for (let at = 0; at <= 8; at++) {
      ctx.beginPath();
      ctx.ellipse(
        cx,
        horizon + 60,
        Math.abs(radius * Math.cos((at / 8) * Math.PI)),
        radius,
        0,
        0,
        Math.PI * 2,
      );
      ctx.stroke();
    }
    for (const rise of [0.3, 0.58, 0.8]) {
      // Half the chord of the circle at that height: a rise of 0.8 gives 0.6 of the radius, about
      // 223.
      const half = radius * Math.sqrt(1 - rise * rise);
      ctx.beginPath();
      ctx.ellipse(cx, horizon + 60 - radius * rise, half, half * 0.12, 0, 0, Math.PI * 2);
      ctx.stroke();
    }
    ctx.lineWidth = 7;
    ctx.strokeStyle = faded(palette.light, 0.75);
    ctx.beginPath();
    ctx.arc(
      cx,
      horizon + 60,
      radius - 12,
      light > 0 ? -1.15 : Math.PI + 0.5,
      light > 0 ? -0.5 : Math.PI + 1.15,
    );
    ctx.stroke();
  });
  ctx.fillStyle = vertical(stage, horizon + 14, h, [
    [0, mix(palette.lit, palette.glow, 0.35)],
    [0.3, palette.shade],
    [1, palette.dark],
  ]);
  // Starts 2 above the edge of the clips, so no seam is left.
  ctx.fillRect(0, horizon + 16, w, h);
  haze(stage, horizon + 30, 70, palette.glow, 0.5);
  ridge(stage, {
    y: h - (h - horizon) * 0.42,
    height: 60,
    span: 400,
    colour: mix(palette.shade, palette.dark, 0.35),
    foot: palette.dark,
  });
  act(stage, palette, horizon + 64, cast);
}
