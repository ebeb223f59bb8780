/*
 * Paints the water from the horizon to the bottom edge, in layers: base gradient, reflection,
 * ripples, glitter. The reflection is copied from the stage's canvas, so whatever should be
 * mirrored must be drawn before `water` is called. Depth is measured as a share from 0 at the
 * horizon to 1 at the bottom, and waves grow with it.
 */
import { createCanvas } from "@napi-rs/canvas";
import { faded } from "./colour";
import { apart, type Stage, vertical } from "./stage";

export interface Water {
  /**
   * Colour at the bottom edge of the picture.
   */
  near: string;
  /**
   * Colour at the horizon.
   */
  far: string;
  /** How much of what stands above is seen in it, from 0 to 1. */
  mirror?: number;
  /** Light on the waves: where it stands and how wide it falls. */
  glitter?: { x: number; width: number; colour: string; strength?: number };
  /**
   * Scales the sway of the reflection and the strength of the ripples; at 0 the reflection lies
   * straight.
   */
  rough?: number;
}

/** Everything below the horizon as water that mirrors what has been drawn above it. */
export function water(stage: Stage, { near, far, mirror = 0.5, glitter, rough = 1 }: Water) {
  const { ctx, w, h, horizon, scale, canvas, random } = stage;
  const depth = h - horizon;
  ctx.fillStyle = vertical(stage, horizon, h, [
    [0, far],
    [1, near],
  ]);
  ctx.fillRect(0, horizon, w, depth);
  if (mirror > 0) {
    const copy = createCanvas(Math.ceil((w * scale) / 2), Math.ceil((depth * scale) / 2));
    const paint = copy.getContext("2d");
    // Turns the copy upside down, so its top row is what touches the horizon.
    paint.translate(0, copy.height);
    paint.scale(1, -1);
    // Takes up to 1.25 times the water's depth and squeezes it in, but never more than there is
    // above. A horizon at 600 of 900 mirrors 375 points in 300.
    const above = Math.min(horizon, depth * 1.25) * scale;
    paint.drawImage(canvas, 0, horizon * scale - above, canvas.width, above, 0, 0, copy.width, copy.height);
    apart(ctx, () => {
      const strip = 3;
      for (let y = 0; y < depth; y += strip) {
        const share = y / depth;
        // The sway grows from about 1 point at the horizon to under 17 at the bottom when `rough`
        // is 1. The strips below are drawn 20 points over each side, so it does not bare the
        // edges.
        const shift = Math.sin(y * 0.35 + share * 9) * (1 + share * 16) * rough * (0.6 + random() * 0.4);
        // The reflection loses three quarters of its strength on the way down: 0.5 becomes 0.125.
        ctx.globalAlpha = mirror * (1 - share * 0.75);
        ctx.drawImage(
          copy,
          0,
          share * copy.height,
          copy.width,
          (strip / depth) * copy.height + 1,
          shift - 20,
          horizon + y,
          w + 40,
          strip + 1,
        );
      }
    });
  }
  ripples(stage, near, rough);
  if (glitter) sparkle(stage, glitter);
}

function ripples({ ctx, w, h, horizon, random }: Stage, colour: string, rough: number) {
  const depth = h - horizon;
  for (let at = 0; at < 260; at++) {
    const share = random() ** 1.3;
    const y = horizon + share * depth;
    const length = (20 + random() * 150) * (0.25 + share * 1.6);
    // Centres range from half a length outside the left edge to half a length outside the right,
    // so ripples also run off the picture.
    const x = random() * (w + length) - length / 2;
    ctx.fillStyle = faded(random() < 0.35 ? "#ffffff" : colour, 0.03 + random() * 0.1 * rough);
    ctx.beginPath();
    ctx.ellipse(x, y, length / 2, (0.6 + share * 3) * (0.5 + random()), 0, 0, Math.PI * 2);
    ctx.fill();
  }
}

function sparkle(stage: Stage, { x, width, colour, strength = 1 }: NonNullable<Water["glitter"]>) {
  const { ctx, h, horizon, random } = stage;
  const depth = h - horizon;
  apart(ctx, () => {
    ctx.globalCompositeOperation = "screen";
    for (let at = 0; at < 520; at++) {
      const share = random() ** 1.7;
      const spread = width * (0.35 + share * 1.1);
      // Three draws give -1 to 1, mostly near 0, so the glitter is densest along its middle.
      const off = (random() + random() + random() - 1.5) / 1.5;
      const length = (4 + random() * 26) * (0.4 + share * 1.8);
      ctx.fillStyle = faded(colour, strength * (0.15 + random() * 0.6) * (1 - Math.abs(off) * 0.7));
      ctx.beginPath();
      ctx.ellipse(
        x + off * spread,
        horizon + 1 + share * depth,
        length / 2,
        0.7 + share * 2.2,
        0,
        0,
        Math.PI * 2,
      );
      ctx.fill();
    }
  });
}
