import { type Canvas, createCanvas } from "@napi-rs/canvas";
import type { LocalText } from "vyx-common/models/content";
import { drawEmblem } from "./emblems";
import { HANDS } from "./typefaces";
import type { Size } from "./variants";

export interface ChannelLogo {
  slug: string;
  name: LocalText;
  colours: readonly [string, string];
}

/** A channel's mark over its name, on nothing. */
export function drawChannelLogo({ slug, name, colours }: ChannelLogo, size: Size): Canvas {
  const canvas = createCanvas(size.w, size.h);
  const ctx = canvas.getContext("2d");
  const unit = Math.min(size.w / 1.5, size.h);
  const [x, top] = [size.w / 2, (size.h - unit) / 2];
  const ink = ctx.createLinearGradient(x - unit / 3, top, x + unit / 3, top + unit * 0.6);
  ink.addColorStop(0, colours[0]);
  ink.addColorStop(1, colours[1]);
  ctx.fillStyle = ink;
  drawEmblem(ctx, slug, x, top + unit * 0.29, unit * 0.58);
  const [latin, arabic] = HANDS.bold();
  ctx.fillStyle = "#ffffff";
  ctx.textAlign = "center";
  const write = (text: string, family: string, y: number, height: number, rtl: boolean) => {
    ctx.direction = rtl ? "rtl" : "ltr";
    const faces = `"${family}", "${latin.family}"`;
    ctx.font = `${height}px ${faces}`;
    const room = Math.min(1, (unit * 1.46) / ctx.measureText(text).width);
    ctx.font = `${height * room}px ${faces}`;
    ctx.fillText(text, x, y);
  };
  write(name.ar, arabic.family, top + unit * 0.775, unit * 0.21, true);
  write(name.en.toUpperCase(), latin.family, top + unit * 0.985, unit * 0.18, false);
  return canvas;
}
