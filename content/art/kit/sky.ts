/*
 * Paints the sky down to the horizon and the things that hang in it. `sky` lays the gradient
 * first, then stars, then clouds, so that the cover hides the stars behind it. `moon` builds on
 * `orb` and adds shade and seas inside the disc. Clouds, stars, the moon, trails and birds all
 * draw from `stage.random`, so the order of calls decides where things land for a given seed.
 */
import { createCanvas } from "@napi-rs/canvas";
import { faded } from "./colour";
import { disc } from "./curve";
import { apart, radial, type Stage, type Stops, vertical } from "./stage";
import { cloudTile, tintedClouds } from "./textures";

/**
 * What `sky` paints. Clouds and stars are left out when missing, and a star count of 0 also means
 * none.
 */
export interface Sky {
  /** From the top down to the horizon. */
  colours: readonly string[];
  clouds?: { colour: string; opacity: number };
  stars?: number;
}

export function sky(stage: Stage, { colours, clouds: cover, stars: count }: Sky) {
  // Spreads the colours evenly: three stand at 0, 0.5 and 1. The `Math.max` keeps a single colour
  // from dividing 0 by 0.
  const stops: Stops = colours.map((colour, at) => [at / Math.max(1, colours.length - 1), colour]);
  stage.ctx.fillStyle = vertical(stage, 0, stage.horizon, stops);
  // Fills the full height though the gradient ends at the horizon, so the last colour lies below
  // it until something covers it.
  stage.ctx.fillRect(0, 0, stage.w, stage.h);
  if (count) stars(stage, count);
  if (cover) clouds(stage, cover);
}

/** Cloud cover that flattens towards the horizon, as a real one does. */
export function clouds(stage: Stage, { colour, opacity }: NonNullable<Sky["clouds"]>) {
  const { ctx, w, horizon, scale, random } = stage;
  // Half the output resolution in each direction, which is enough for soft shapes and leaves a
  // quarter of the pixels to fill.
  const layer = createCanvas(Math.ceil((w * scale) / 2), Math.ceil((horizon * scale) / 2));
  const paint = layer.getContext("2d");
  const tile = cloudTile();
  const [shiftX, shiftY] = [random() * tile.width, random() * tile.height];
  // Rows of the layer painted at once: a height of 720 gives strips of 3, thus 240 of them.
  const strip = Math.max(1, Math.round(layer.height / 240));
  for (let y = 0; y < layer.height; y += strip) {
    const share = y / layer.height;
    // Perspective: about 0.89 at the top, 1.6 halfway and nearly 8.3 at the horizon. The 1.12
    // keeps the divisor above zero.
    const distance = 1 / (1.12 - share);
    // Wrapping 2 pixels early leaves room for the 1.5 pixel slice read below.
    const row = (shiftY + distance * 105) % (tile.height - 2);
    // Tile pixels that fit across the picture. At 1600 points wide it is about 170 at the top and
    // close to 1580 at the horizon, so clouds shrink with distance.
    const seen = 190 * distance * (w / 1600) ** 0.5;
    // Left end of a span centred on `shiftX`, so rows widen equally to both sides. The eight tile
    // widths keep it positive, since `%` would keep a minus sign.
    const middle = shiftX - seen / 2 + tile.width * 8;
    const start = middle % tile.width;
    // Lays pieces side by side until the row is full. The first runs from `start` to the tile's
    // end, later ones from 0; this works because the tile repeats without a seam.
    for (let x = 0, from = start; x < layer.width; from = 0) {
      const part = Math.min(tile.width - from, ((layer.width - x) * seen) / layer.width);
      const across = (part * layer.width) / seen;
      // The extra half pixel makes pieces and strips overlap, which hides hairlines between them.
      paint.drawImage(tile, from, row, part, 1.5, x, y, across + 0.5, strip + 0.5);
      // Moves on by at least half a pixel, so a tiny piece cannot stall the loop.
      x += Math.max(across, 0.5);
    }
  }
  // Swaps the white for `colour` and keeps the clouds' alpha. The next pass, "destination-in",
  // keeps that colour and multiplies its alpha by the gradient, so the cover is gone at the
  // horizon.
  paint.globalCompositeOperation = "source-in";
  paint.fillStyle = colour;
  paint.fillRect(0, 0, layer.width, layer.height);
  paint.globalCompositeOperation = "destination-in";
  const thin = paint.createLinearGradient(0, 0, 0, layer.height);
  thin.addColorStop(0, "rgba(0,0,0,1)");
  thin.addColorStop(0.7, "rgba(0,0,0,0.8)");
  thin.addColorStop(1, "rgba(0,0,0,0)");
  paint.fillStyle = thin;
  paint.fillRect(0, 0, layer.width, layer.height);
  apart(ctx, () => {
    ctx.globalAlpha = opacity;
    ctx.drawImage(layer, 0, 0, w, horizon);
  });
}

export function stars(stage: Stage, count: number, colour = "#ffffff") {
  const { ctx, w, horizon, random } = stage;
  for (let at = 0; at < count; at++) {
    // The power gathers stars near the top: a draw of 0.5 lands at 0.38 of the way down.
    const [x, y] = [random() * w, random() ** 1.4 * horizon];
    // Nearly all stay small: a draw of 0.5 gives 0.53, and only draws close to 1 approach 2.7.
    const size = 0.5 + random() ** 6 * 2.2;
    // Stars fade on the way down and keep a fifth of their opacity at the horizon.
    ctx.fillStyle = faded(colour, (0.25 + random() * 0.75) * (1 - (0.8 * y) / horizon));
    ctx.fill(disc(x, y, size));
  }
}

/** A light with its halo. `halo` is how far it reaches, as a multiple of the radius. */
export function orb(
  stage: Stage,
  x: number,
  y: number,
  radius: number,
  colour: string,
  glow: string,
  halo = 5,
) {
  const { ctx } = stage;
  apart(ctx, () => {
    ctx.globalCompositeOperation = "screen";
    ctx.fillStyle = radial(stage, x, y, radius * halo, [
      [0, faded(glow, 0.85)],
      [0.25, faded(glow, 0.38)],
      [0.55, faded(glow, 0.12)],
      [1, faded(glow, 0)],
    ]);
    ctx.fillRect(x - radius * halo, y - radius * halo, radius * halo * 2, radius * halo * 2);
  });
  // Painted after the halo and outside its "screen" mode, so the disc shows its own colour instead
  // of a brightened one.
  ctx.fillStyle = colour;
  ctx.fill(disc(x, y, radius));
}

/** A full moon with its seas. */
export function moon(
  stage: Stage,
  x: number,
  y: number,
  radius: number,
  colour: string,
  shade: string,
  glow: string,
) {
  orb(stage, x, y, radius, colour, glow, 3.4);
  const { ctx, random } = stage;
  apart(ctx, () => {
    // Holds shade and seas to the disc; `apart` lifts the clip again.
    ctx.clip(disc(x, y, radius));
    // Centred up and to the left, so the far limb darkens to about 0.47 while the near one stays
    // almost clear.
    ctx.fillStyle = radial(stage, x - radius * 0.35, y - radius * 0.4, radius * 1.7, [
      [0, faded(shade, 0)],
      [0.6, faded(shade, 0.06)],
      [1, faded(shade, 0.6)],
    ]);
    ctx.fillRect(x - radius, y - radius, radius * 2, radius * 2);
    const seas = tintedClouds(shade);
    ctx.translate(x, y);
    ctx.rotate(random() * 6);
    // A coarse, strong layer, then a finer, weaker one. Even the smaller square reaches 1.3 radii
    // from the centre, so it covers the disc at any rotation.
    for (const [size, from, strength] of [
      [2.6, 40, 0.36],
      [1.3, 210, 0.16],
    ] as const) {
      ctx.globalAlpha = strength;
      ctx.drawImage(
        seas,
        from,
        from / 2,
        200,
        200,
        -radius * size,
        -radius * size,
        radius * size * 2,
        radius * size * 2,
      );
    }
  });
}

/** The stars of a whole night on one picture, turning round a pole. */
export function starTrails(stage: Stage, x: number, y: number, colour: string) {
  const { ctx, w, h, random } = stage;
  const reach = Math.hypot(w, h);
  ctx.lineCap = "round";
  for (let at = 0; at < 260; at++) {
    const radius = 20 + random() * reach;
    const from = random() * Math.PI * 2;
    ctx.strokeStyle = faded(colour, 0.06 + random() ** 2 * 0.55);
    ctx.lineWidth = 0.7 + random() * 1.5;
    ctx.beginPath();
    // Each trail sweeps 0.25 to 0.55 radians whatever its radius, so outer ones are longer, as in
    // one shared turn.
    ctx.arc(x, y, radius, from, from + 0.25 + random() * 0.3);
    ctx.stroke();
  }
}

/** Gulls or swallows, far off. */
export function birds({ ctx, random }: Stage, x: number, y: number, count: number, colour: string) {
  ctx.lineCap = "round";
  for (let at = 0; at < count; at++) {
    const size = 5 + random() * 9;
    // The flock spreads with its number: five birds scatter up to 115 points sideways and 55 up or
    // down.
    const [left, top] = [x + (random() - 0.5) * 46 * count, y + (random() - 0.5) * 22 * count];
    const lift = size * (0.25 + random() * 0.5);
    ctx.strokeStyle = faded(colour, 0.4 + random() * 0.4);
    ctx.lineWidth = size * 0.16;
    ctx.beginPath();
    ctx.moveTo(left - size, top - lift);
    // Each wing is one curve between a raised tip and the body at `left`, `top`; the control point
    // just above the tip arches it.
    ctx.quadraticCurveTo(left - size * 0.4, top - lift * 1.1, left, top);
    ctx.quadraticCurveTo(left + size * 0.4, top - lift * 1.1, left + size, top - lift);
    ctx.stroke();
  }
}
