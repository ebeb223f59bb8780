import { type Canvas, createCanvas } from "@napi-rs/canvas";
import { drawEmblem } from "./emblems";
import type { Size } from "./variants";

export interface ChannelMark {
  slug: string;
  colours: readonly [string, string];
}

/** A channel's mark on nothing, as large as it goes: its name always stands beside it. */
export function drawChannelLogo({ slug, colours }: ChannelMark, size: Size): Canvas {
  const canvas = createCanvas(size.w, size.h);
  const ctx = canvas.getContext("2d");
  const side = Math.min(size.w, size.h);
  const [x, y] = [size.w / 2, size.h / 2];
  const ink = ctx.createLinearGradient(x - side / 2, y - side / 2, x + side / 2, y + side / 2);
  ink.addColorStop(0, colours[0]);
  ink.addColorStop(1, colours[1]);
  ctx.fillStyle = ink;
  drawEmblem(ctx, slug, x, y, side * 0.96);
  return canvas;
}
