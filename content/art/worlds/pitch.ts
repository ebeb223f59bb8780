/*
 * Paints a floodlit pitch in layers: backdrop, curved stand, crowd, striped grass with its
 * markings, two masts, haze, and the cast last of all. The crowd is scattered with stage.random
 * inside a limit that follows the stand's curve, so those two shapes must be changed together.
 */
import { act, type Company } from "../cast";
import { faded, mix } from "../kit/colour";
import { box, disc, polygon } from "../kit/curve";
import { haze } from "../kit/land";
import { glow, rays } from "../kit/light";
import { type Stage, vertical } from "../kit/stage";
import type { Palette } from "../palettes";
import { backdrop } from "./backdrop";

/** A pitch under floodlights, the stands full. */
export function pitch(stage: Stage, palette: Palette, { cast = [] }: Company) {
  const { ctx, cx, w, h, horizon, random } = stage;
  backdrop(stage, palette);
  ctx.fillStyle = vertical(stage, horizon - 220, horizon, [
    [0, mix(palette.dark, palette.haze, 0.3)],
    [1, mix(palette.dark, palette.shade, 0.4)],
  ]);
  ctx.beginPath();
  ctx.moveTo(0, horizon);
  ctx.lineTo(0, horizon - 250);
  // A quadratic curve reaches only halfway to its control point, so the rim dips to 190 above the
  // horizon in the middle, not 130.
  ctx.quadraticCurveTo(w / 2, horizon - 130, w, horizon - 250);
  ctx.lineTo(w, horizon);
  ctx.fill();
  for (let at = 0; at < 1500; at++) {
    const x = random() * w;
    // Limits the dots by distance from the middle: 130 at the centre, 160 halfway out and 250 at
    // the sides. After the margins below, a dot at the centre rises at most 124, well under the
    // rim at 190.
    const edge = 130 + 120 * (Math.abs(x - w / 2) / (w / 2)) ** 2;
    const colours = [palette.light, palette.glow, palette.rim, palette.haze];
    ctx.fillStyle = faded(colours[at % 4] ?? palette.light, 0.16 + random() * 0.4);
    ctx.fill(disc(x, horizon - 8 - random() * (edge - 14), 2 + random() * 2));
  }
  const [near, far] = ["#2c7a4b", "#4fa266"];
  ctx.fillStyle = vertical(stage, horizon, h, [
    [0, far],
    [1, near],
  ]);
  ctx.fillRect(0, horizon, w, h);
  // The same index is scaled by 70 at the horizon and 330 at the bottom, so the nine pale stripes
  // fan out in perspective.
  for (let at = -9; at < 9; at += 2) {
    ctx.fillStyle = faded("#ffffff", 0.07);
    ctx.fill(
      polygon(
        [cx + at * 70, horizon],
        [cx + (at + 1) * 70, horizon],
        [cx + (at + 1) * 330, h],
        [cx + at * 330, h],
      ),
    );
  }
  ctx.strokeStyle = faded("#ffffff", 0.75);
  ctx.lineWidth = 5;
  ctx.beginPath();
  ctx.moveTo(0, horizon + 26);
  ctx.lineTo(w, horizon + 26);
  ctx.moveTo(cx, horizon + 26);
  ctx.lineTo(cx, h);
  ctx.stroke();
  ctx.beginPath();
  ctx.ellipse(cx, horizon + (h - horizon) * 0.6, 330, 92, 0, 0, Math.PI * 2);
  ctx.stroke();
  for (const side of [-1, 1]) {
    // Masts stand at 0.4 of the width from cx, up to 560: 432 when w is 1080, and 560 from a w of
    // 1400 upwards.
    const [x, y] = [cx + side * Math.min(w * 0.4, 560), horizon - 440];
    ctx.fillStyle = palette.dark;
    ctx.fillRect(x - 5, y, 10, 330);
    ctx.fill(box(x - 66, y - 42, 132, 70, 8));
    for (let lamp = 0; lamp < 8; lamp++) {
      // Remainder and quotient by 4 make two rows of four; lamp 5 lands at x - 15, y + 9.
      const [lx, ly] = [x - 46 + (lamp % 4) * 31, y - 24 + Math.floor(lamp / 4) * 33];
      glow(stage, lx, ly, 100, "#ffffff", 0.5);
      ctx.fillStyle = "#ffffff";
      ctx.fill(disc(lx, ly, 10));
    }
    rays(stage, x, y, "#ffffff", 0.2, 8);
  }
  haze(stage, horizon, 80, palette.haze, 0.35);
  act(stage, palette, horizon + (h - horizon) * 0.42, cast);
}
