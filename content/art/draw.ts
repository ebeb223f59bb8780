import { type Canvas, createCanvas } from "@napi-rs/canvas";
import { drawEmblem } from "./emblems";
import { framingOf } from "./framing";
import { faded, mix } from "./kit/colour";
import { bloom, finish } from "./kit/light";
import { apart, createStage, type Stage, vertical } from "./kit/stage";
import { drawTitle, type Lettering } from "./lettering";
import type { ChannelMark } from "./logo";
import { PALETTES } from "./palettes";
import type { ScenePicture } from "./plan";
import { paintScene } from "./scene";
import type { Size } from "./variants";

const BLOOM = 0.35;

/** The title in the lower part of a card or poster, on a ground dark enough to read it. */
function letter(stage: Stage, lettering: Lettering, dark: string) {
  const { ctx, w, h, upright } = stage;
  const height = h * (upright ? 0.29 : w > h ? 0.35 : 0.36);
  // A wide card has its progress under the title.
  const foot = h * (upright ? 0.955 : 0.86);
  const from = foot - height * 1.5;
  ctx.fillStyle = vertical(stage, from, h, [
    [0, faded(dark, 0)],
    [0.5, faded(dark, 0.5)],
    [1, faded(dark, 0.86)],
  ]);
  ctx.fillRect(0, from, w, h - from);
  drawTitle(ctx, lettering, { x: w / 2, foot, w: w * (upright ? 0.86 : w > h ? 0.56 : 0.86), h: height });
}

/** Steps back behind the logo that is laid over it: out of focus, in the channel's colours, its mark half seen. */
function recede({ canvas, ctx, w, h }: Stage, dark: string, { slug, colours }: ChannelMark) {
  const copy = createCanvas(canvas.width, canvas.height);
  copy.getContext("2d").drawImage(canvas, 0, 0);
  apart(ctx, () => {
    ctx.filter = `blur(${canvas.height / 130}px)`;
    ctx.drawImage(copy, 0, 0, w, h);
  });
  apart(ctx, () => {
    const wash = ctx.createLinearGradient(0, 0, w, h);
    wash.addColorStop(0, mix(colours[1], dark, 0.35));
    wash.addColorStop(0.55, mix(colours[1], dark, 0.62));
    wash.addColorStop(1, dark);
    ctx.globalAlpha = 0.74;
    ctx.fillStyle = wash;
    ctx.fillRect(0, 0, w, h);
    ctx.globalCompositeOperation = "screen";
    ctx.globalAlpha = 0.13;
    ctx.fillStyle = colours[0];
    drawEmblem(ctx, slug, w * 0.86, h * 0.66, h * 1.05);
  });
}

export function draw(job: ScenePicture, size: Size): Canvas {
  const stage = createStage(size, framingOf(job.role, size), job.seed);
  paintScene(stage, job.scene);
  bloom(stage, BLOOM);
  finish(stage, {});
  const { dark } = PALETTES[job.scene.palette];
  if (job.channel) recede(stage, dark, job.channel);
  if (job.lettering) letter(stage, job.lettering, dark);
  return stage.canvas;
}
