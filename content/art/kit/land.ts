import { Path2D } from "@napi-rs/canvas";
import { faded, mix } from "./colour";
import { apart, type Stage, vertical } from "./stage";
import { cloudTile, wave } from "./textures";

export interface Ridge {
  /** Height of its middle line, in points from the top. */
  y: number;
  /** How far it rises and falls. */
  height: number;
  /** Width of a rise. */
  span: number;
  colour: string;
  /** Colour at its foot, where haze lies. */
  foot?: string;
  /** Sharp peaks in place of soft ones. */
  rugged?: boolean;
  /** Light or foam along the top. */
  crest?: string;
  seed?: string;
}

/** Hills or mountains across the whole picture. */
export function ridge(stage: Stage, { y, height, span, colour, foot, rugged, crest, seed = "" }: Ridge) {
  const { ctx, w, h, cx } = stage;
  const line = wave(`${stage.seed} ridge ${y.toFixed(0)} ${seed}`, rugged ? 6 : 3);
  const path = new Path2D();
  path.moveTo(0, h);
  const step = rugged ? 3 : 6;
  const top = new Path2D();
  for (let x = 0; x <= w + step; x += step) {
    const rise = line((x - cx) / span);
    const level = y - height * (rugged ? Math.abs(rise) * 1.6 : rise);
    path.lineTo(x, level);
    if (x === 0) top.moveTo(x, level);
    else top.lineTo(x, level);
  }
  path.lineTo(w, h);
  path.closePath();
  ctx.fillStyle = vertical(stage, y - height, y + height * 2.2, [
    [0, colour],
    [1, foot ?? colour],
  ]);
  ctx.fill(path);
  if (!crest) return;
  for (const [width, opacity] of [
    [26, 0.05],
    [12, 0.07],
    [4, 0.1],
    [1.4, 0.34],
  ] as const) {
    ctx.lineWidth = width;
    ctx.strokeStyle = faded(crest, opacity);
    ctx.stroke(top);
  }
}

export interface Dune {
  /** The peak. */
  x: number;
  y: number;
  /** Where its foot lies. */
  base: number;
  width: number;
  lit: string;
  shade: string;
  /** The colour that both sides sink into. */
  foot?: string;
  /** Wind ripples on the lit side, from 0 to 1. */
  ripples?: number;
}

/**
 * A sand dune with its crest: the light side, the shadow side, and between them the line that winds from the peak down
 * to the foot.
 */
export function dune(stage: Stage, { x, y, base, width, lit, shade, foot, ripples = 0 }: Dune) {
  const { ctx, light } = stage;
  const height = base - y;
  const side = -light;
  const path = new Path2D();
  const [left, right] = [x - width * (light > 0 ? 0.42 : 0.58), x + width * (light > 0 ? 0.58 : 0.42)];
  path.moveTo(left, base);
  path.bezierCurveTo(left + width * 0.2, base - height * 0.12, x - width * 0.12, y + height * 0.06, x, y);
  path.bezierCurveTo(
    x + width * 0.12,
    y + height * 0.06,
    right - width * 0.2,
    base - height * 0.12,
    right,
    base,
  );
  path.lineTo(right + width, base + height * 0.3);
  path.lineTo(right + width, stage.h + 10);
  path.lineTo(left - width, stage.h + 10);
  path.lineTo(left - width, base + height * 0.3);
  path.closePath();
  const below = foot ?? mix(lit, shade, 0.3);
  ctx.fillStyle = vertical(stage, y, base + height * 0.5, [
    [0, lit],
    [0.7, mix(lit, below, 0.5)],
    [1, below],
  ]);
  ctx.fill(path);
  apart(ctx, () => {
    ctx.clip(path);
    if (ripples > 0) sandRipples(stage, { x, y, base, width, opacity: ripples, colour: shade });
    const far = x + side * width * 2;
    const shadow = new Path2D();
    shadow.moveTo(x, y - 1);
    shadow.bezierCurveTo(
      x - side * width * 0.03,
      y + height * 0.3,
      x + side * width * 0.16,
      y + height * 0.42,
      x + side * width * 0.05,
      y + height * 0.72,
    );
    shadow.bezierCurveTo(
      x,
      base,
      x + side * width * 0.2,
      base + height * 0.2,
      x + side * width * 0.1,
      base + height * 0.7,
    );
    shadow.lineTo(far, base + height);
    shadow.lineTo(far, y - 1);
    shadow.closePath();
    ctx.fillStyle = vertical(stage, y, base + height * 0.3, [
      [0, shade],
      [0.6, mix(shade, below, 0.25)],
      [1, below],
    ]);
    ctx.fill(shadow);
  });
}

function sandRipples(
  { ctx, random }: Stage,
  at: { x: number; y: number; base: number; width: number; opacity: number; colour: string },
) {
  ctx.lineWidth = 1.1;
  const rows = 34;
  for (let row = 1; row < rows; row++) {
    const share = row / rows;
    const y = at.y + (at.base - at.y) * (0.2 + share ** 1.5 * 1.9);
    ctx.strokeStyle = faded(at.colour, at.opacity * (0.12 + 0.3 * share));
    ctx.beginPath();
    const phase = random() * 6;
    for (let x = at.x - at.width; x < at.x + at.width; x += 14) {
      const lift = Math.sin(x / (26 + 40 * share) + phase) * (2 + 5 * share) + Math.sin(x / 90 + row) * 4;
      ctx.lineTo(x, y + lift);
    }
    ctx.stroke();
  }
}

/** Haze that thickens around one height. */
export function haze(stage: Stage, y: number, depth: number, colour: string, opacity: number) {
  const { ctx, w } = stage;
  ctx.fillStyle = vertical(stage, y - depth, y + depth, [
    [0, faded(colour, 0)],
    [0.5, faded(colour, opacity)],
    [1, faded(colour, 0)],
  ]);
  ctx.fillRect(0, y - depth, w, depth * 2);
}

/** Drifting mist, smoke or dust over a part of the picture. */
export function drift(
  { ctx, random }: Stage,
  area: { x: number; y: number; w: number; h: number },
  opacity: number,
  operation: "screen" | "multiply" | "soft-light" = "screen",
) {
  const tile = cloudTile();
  const from = random() * 200;
  apart(ctx, () => {
    ctx.globalAlpha = opacity;
    ctx.globalCompositeOperation = operation;
    ctx.drawImage(tile, from, from / 2, 300, 200, area.x, area.y, area.w, area.h);
  });
}
