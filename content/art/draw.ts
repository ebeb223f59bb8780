import { type Canvas, createCanvas } from "@napi-rs/canvas";
import { framingOf } from "./framing";
import { faded } from "./kit/colour";
import { bloom, finish } from "./kit/light";
import { apart, createStage, type Stage, vertical } from "./kit/stage";
import { drawTitle, type Lettering } from "./lettering";
import { PALETTES } from "./palettes";
import type { ScenePicture } from "./plan";
import { paintScene } from "./scene";
import type { Size } from "./variants";

const BLOOM = 0.35;

/** The title in the lower part of a card or poster, on a ground dark enough to read it. */
function letter(stage: Stage, lettering: Lettering, dark: string) {
  const { ctx, w, h, upright } = stage;
  const height = h * (upright ? 0.29 : w > h ? 0.35 : 0.36);
  const foot = h * (upright ? 0.955 : 0.935);
  const from = foot - height * 1.5;
  ctx.fillStyle = vertical(stage, from, h, [
    [0, faded(dark, 0)],
    [0.5, faded(dark, 0.5)],
    [1, faded(dark, 0.86)],
  ]);
  ctx.fillRect(0, from, w, h - from);
  drawTitle(ctx, lettering, { x: w / 2, foot, w: w * (upright ? 0.86 : w > h ? 0.56 : 0.86), h: height });
}

/** Out of focus and darker towards the middle, where the channel's logo is laid over it. */
function recede({ canvas, ctx, w, h }: Stage, dark: string) {
  const copy = createCanvas(canvas.width, canvas.height);
  copy.getContext("2d").drawImage(canvas, 0, 0);
  apart(ctx, () => {
    ctx.filter = `blur(${canvas.height / 90}px)`;
    ctx.drawImage(copy, 0, 0, w, h);
  });
  ctx.fillStyle = faded(dark, 0.4);
  ctx.fillRect(0, 0, w, h);
  const shade = ctx.createRadialGradient(w / 2, h / 2, 0, w / 2, h / 2, h * 0.6);
  shade.addColorStop(0, faded(dark, 0.5));
  shade.addColorStop(1, faded(dark, 0));
  ctx.fillStyle = shade;
  ctx.fillRect(0, 0, w, h);
}

export function draw(job: ScenePicture, size: Size): Canvas {
  const stage = createStage(size, framingOf(job.role, size), job.seed);
  paintScene(stage, job.scene);
  bloom(stage, BLOOM);
  finish(stage, {});
  const { dark } = PALETTES[job.scene.palette];
  if (job.role === "channel") recede(stage, dark);
  if (job.lettering) letter(stage, job.lettering, dark);
  return stage.canvas;
}
