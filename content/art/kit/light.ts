/*
 * Adds light to a picture that is already drawn on a stage, then grades it as a whole. Each effect
 * sets its blend mode inside `apart`, so the mode does not leak into later drawing. `bloom` and
 * `rays` work on a canvas a third of the stage's size in points and stretch it back, which softens
 * them further. `bloom` copies the canvas as it stands, so what is drawn after it does not glow.
 * `rays` and `bokeh` take numbers from `stage.random`, so moving either changes whatever draws
 * random numbers later.
 */
import { createCanvas } from "@napi-rs/canvas";
import { faded } from "./colour";
import { disc } from "./curve";
import { apart, radial, type Stage, vertical } from "./stage";
import { cloudTile, grainTile } from "./textures";

/** Light that spills over the edges of everything bright. */
export function bloom({ ctx, canvas, w, h }: Stage, strength: number, radius = 14) {
  // Sized in points, not pixels: 1600 by 900 points give 534 by 300 at any output size. The blur
  // is divided by the same 3, so `radius` counts in points of the finished picture.
  const small = createCanvas(Math.ceil(w / 3), Math.ceil(h / 3));
  const paint = small.getContext("2d");
  paint.filter = `blur(${radius / 3}px) brightness(0.9) contrast(1.35)`;
  // The source rectangle is in real pixels because the stage's scale applies to drawing, not to
  // reading the canvas.
  paint.drawImage(canvas, 0, 0, canvas.width, canvas.height, 0, 0, small.width, small.height);
  apart(ctx, () => {
    ctx.globalCompositeOperation = "screen";
    ctx.globalAlpha = strength;
    ctx.imageSmoothingEnabled = true;
    ctx.drawImage(small, 0, 0, w, h);
  });
}

/** Shafts of light from one point. */
export function rays(
  stage: Stage,
  x: number,
  y: number,
  colour: string,
  opacity: number,
  count = 14,
  reach = 1,
) {
  const { ctx, w, h, random } = stage;
  // The diagonal is the longest distance in the picture, so at `reach` 1 a shaft from a point
  // inside it can get to the farthest corner.
  const length = Math.hypot(w, h) * reach;
  const layer = createCanvas(Math.ceil(w / 3), Math.ceil(h / 3));
  const paint = layer.getContext("2d");
  paint.filter = "blur(5px)";
  // From here the paths use the stage's own points, although the layer is three times smaller.
  paint.scale(1 / 3, 1 / 3);
  const light = paint.createRadialGradient(x, y, 0, x, y, length);
  light.addColorStop(0, faded(colour, 1));
  light.addColorStop(1, faded(colour, 0));
  paint.fillStyle = light;
  for (let at = 0; at < count; at++) {
    const angle = random() * Math.PI * 2;
    // Half the shaft's angle in radians, applied to both sides of `angle`. At 0.075 the shaft
    // opens by 0.15, about 9 degrees.
    const width = 0.015 + random() * 0.06;
    paint.globalAlpha = 0.25 + random() * 0.75;
    paint.beginPath();
    paint.moveTo(x, y);
    paint.lineTo(x + Math.cos(angle - width) * length, y + Math.sin(angle - width) * length);
    paint.lineTo(x + Math.cos(angle + width) * length, y + Math.sin(angle + width) * length);
    paint.fill();
  }
  apart(ctx, () => {
    ctx.globalCompositeOperation = "screen";
    ctx.globalAlpha = opacity;
    ctx.drawImage(layer, 0, 0, w, h);
  });
}

/** A pool of light, or of darkness with "multiply". */
export function glow(
  stage: Stage,
  x: number,
  y: number,
  radius: number,
  colour: string,
  opacity: number,
  operation: "screen" | "multiply" | "overlay" | "soft-light" = "screen",
) {
  apart(stage.ctx, () => {
    stage.ctx.globalCompositeOperation = operation;
    // The colour drops fast and then trails off: opacity 0.5 is 0.21 at 40% of the radius and 0 at
    // the rim. That zero hides the corners of the square filled below.
    stage.ctx.fillStyle = radial(stage, x, y, radius, [
      [0, faded(colour, opacity)],
      [0.4, faded(colour, opacity * 0.42)],
      [1, faded(colour, 0)],
    ]);
    stage.ctx.fillRect(x - radius, y - radius, radius * 2, radius * 2);
  });
}

/** Lights out of focus. */
export function bokeh(
  stage: Stage,
  area: { x: number; y: number; w: number; h: number },
  colours: readonly string[],
  count: number,
  size: number,
) {
  const { ctx, random } = stage;
  apart(ctx, () => {
    ctx.globalCompositeOperation = "screen";
    for (let at = 0; at < count; at++) {
      // With an empty list the index finds nothing and the light is white.
      const colour = colours[Math.floor(random() * colours.length)] ?? "#ffffff";
      // From 0.35 to 1.35 times `size`: 20 gives radii from 7 to 27. Only centres are held to
      // `area`, so discs may reach beyond it.
      const radius = size * (0.35 + random());
      const [x, y] = [area.x + random() * area.w, area.y + random() * area.h];
      ctx.fillStyle = faded(colour, 0.08 + random() * 0.22);
      ctx.fill(disc(x, y, radius));
      ctx.strokeStyle = faded(colour, 0.16);
      ctx.lineWidth = 1.2;
      ctx.stroke(disc(x, y, radius));
    }
  });
}

/** How much the air's unevenness shows on plain surfaces. */
const AIR = 0.22;

/**
 * How the closing pass looks. Tinting happens only when `light` is given; `shadow` then falls back
 * to `light` if it is missing.
 */
export interface Finish {
  /** Tints of the shadows above and below. */
  shadow?: string;
  /** Tint of the lights. */
  light?: string;
  /**
   * Opacity of the black at the outer end of the gradient, from 0 to 1.
   */
  vignette?: number;
  /**
   * Opacity of the grain; 0 or less skips it.
   */
  grain?: number;
}

/** The last pass over every picture: one tint, darker corners, a little film grain. */
export function finish(stage: Stage, { shadow, light, vignette = 0.45, grain = 0.05 }: Finish) {
  const { ctx, w, h, scale } = stage;
  if (light) {
    apart(ctx, () => {
      ctx.globalCompositeOperation = "soft-light";
      ctx.fillStyle = vertical(stage, 0, h, [
        [0, faded(shadow ?? light, 0.35)],
        [0.55, faded(light, 0.4)],
        [1, faded(shadow ?? light, 0.45)],
      ]);
      ctx.fillRect(0, 0, w, h);
    });
  }
  apart(ctx, () => {
    ctx.globalCompositeOperation = "soft-light";
    ctx.globalAlpha = AIR;
    // Stretching a 330 by 190 cut of the tile over the whole picture turns its heaps into broad,
    // soft patches. The cut ends at 420 and 310, inside the 512 pixel tile.
    ctx.drawImage(cloudTile(), 90, 120, 330, 190, 0, 0, w, h);
  });
  const reach = Math.hypot(w, h) / 2;
  // At 1600 by 900 the radius is about 991 points and the first 545 stay clear. The centre lies a
  // little above the middle, so the lower corners, 936 away, get about 0.39 of the default 0.45.
  ctx.fillStyle = radial(stage, w / 2, h * 0.46, reach * 1.08, [
    [0, "rgba(0,0,0,0)"],
    [0.55, "rgba(0,0,0,0)"],
    [1, `rgba(0,0,0,${vignette})`],
  ]);
  ctx.fillRect(0, 0, w, h);
  if (grain <= 0) return;
  apart(ctx, () => {
    ctx.globalCompositeOperation = "overlay";
    ctx.globalAlpha = grain;
    // Undoes the stage's scale so that one tile pixel covers one canvas pixel. Otherwise the
    // specks would grow with the picture.
    ctx.scale(1 / scale, 1 / scale);
    ctx.fillStyle = ctx.createPattern(grainTile(), "repeat") ?? "transparent";
    ctx.fillRect(0, 0, w * scale, h * scale);
  });
}
