import type { Canvas, Path2D, SKRSContext2D } from "@napi-rs/canvas";
import { createCanvas } from "@napi-rs/canvas";
import { type Random, seeded } from "../../random";
import type { Size } from "../variants";

/** The shorter side of every picture in the points in which scenes are drawn. */
export const SHORT_SIDE = 900;

/**
 * Where a scene is drawn: `w` by `h` points with the subject's place in them. A scene that keeps to `cx`, `horizon`
 * and `ground` composes itself anew for every format.
 */
export interface Stage {
  canvas: Canvas;
  ctx: SKRSContext2D;
  w: number;
  h: number;
  /** Pixels to a point. */
  scale: number;
  /** The middle of the subject. */
  cx: number;
  /** Where land or sea meets the sky. */
  horizon: number;
  upright: boolean;
  /** Side on which the light stands: 1 right, -1 left. */
  light: 1 | -1;
  random: Random;
  seed: string;
}

export interface Framing {
  /** Shares of the width and the height. */
  cx: number;
  horizon: number;
  light?: 1 | -1;
  /** Above 1 the subject comes nearer. */
  zoom?: number;
}

export function createStage(size: Size, framing: Framing, seed: string): Stage {
  const canvas = createCanvas(size.w, size.h);
  const ctx = canvas.getContext("2d");
  const scale = (Math.min(size.w, size.h) / SHORT_SIDE) * (framing.zoom ?? 1);
  ctx.scale(scale, scale);
  const [w, h] = [size.w / scale, size.h / scale];
  return {
    canvas,
    ctx,
    w,
    h,
    scale,
    cx: framing.cx * w,
    horizon: framing.horizon * h,
    upright: h > w,
    light: framing.light ?? 1,
    random: seeded(seed),
    seed,
  };
}

/** Draws with its own state: what `paint` sets is forgotten after it. */
export function apart(ctx: SKRSContext2D, paint: () => void) {
  ctx.save();
  paint();
  ctx.restore();
}

export type Stops = readonly (readonly [number, string])[];

export function vertical({ ctx }: Stage, from: number, to: number, stops: Stops) {
  const gradient = ctx.createLinearGradient(0, from, 0, to);
  for (const [at, colour] of stops) gradient.addColorStop(at, colour);
  return gradient;
}

export function radial({ ctx }: Stage, x: number, y: number, radius: number, stops: Stops) {
  const gradient = ctx.createRadialGradient(x, y, 0, x, y, radius);
  for (const [at, colour] of stops) gradient.addColorStop(at, colour);
  return gradient;
}

export interface Look {
  fill: string;
  /** Light that catches one edge. */
  rim?: string;
  /** Its width in the subject's own measure. */
  rimWidth?: number;
  /** Colour at the feet, where haze or dust takes over. */
  foot?: string;
}

export interface Place {
  x: number;
  /** Its lowest point. */
  y: number;
  /** Height in points; a subject is drawn 100 high. */
  size: number;
  mirrored?: boolean;
  turn?: number;
}

/** Draws a subject whose paths stand on y 0 and reach up to y -100. */
export function place(stage: Stage, at: Place, paint: (ctx: SKRSContext2D) => void) {
  apart(stage.ctx, () => {
    stage.ctx.translate(at.x, at.y);
    if (at.turn) stage.ctx.rotate(at.turn);
    const size = at.size / 100;
    stage.ctx.scale(at.mirrored ? -size : size, size);
    paint(stage.ctx);
  });
}

/** A silhouette with light on the edge that faces the light. */
export function silhouette(stage: Stage, at: Place, path: Path2D, look: Look) {
  place(stage, at, (ctx) => {
    const { fill, foot, rim, rimWidth = 0.9 } = look;
    const body = () => {
      if (!foot) return fill;
      const gradient = ctx.createLinearGradient(0, -100, 0, 0);
      gradient.addColorStop(0, fill);
      gradient.addColorStop(0.55, fill);
      gradient.addColorStop(1, foot);
      return gradient;
    };
    if (!rim) {
      ctx.fillStyle = body();
      ctx.fill(path);
      return;
    }
    ctx.fillStyle = rim;
    ctx.fill(path);
    ctx.clip(path);
    const side = stage.light * (at.mirrored ? -1 : 1);
    ctx.translate(-side * rimWidth, rimWidth * 0.55);
    ctx.fillStyle = body();
    ctx.fill(path);
  });
}
