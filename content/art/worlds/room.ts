/*
 * Paints an interior from back to front: wall, window light, drifting air, rays, then the optional
 * table and radio, and the cast last. Horizontal offsets of the light are multiplied by the
 * stage's light value, so its sign decides the side the light comes from. The table's top edge
 * also places the radio and the cast, even when no table is drawn.
 */
import { act, type Company } from "../cast";
import { faded, mix } from "../kit/colour";
import { box, disc } from "../kit/curve";
import { drift } from "../kit/land";
import { glow, rays } from "../kit/light";
import { apart, radial, type Stage, vertical } from "../kit/stage";
import type { Palette } from "../palettes";

/** A wall with the light of a window on it, and a table or a sill in front. */
export function room(
  stage: Stage,
  palette: Palette,
  {
    cast = [],
    panes = 3,
    table = true,
    radio,
  }: Company & { panes?: number; table?: boolean; radio?: boolean },
) {
  const { ctx, cx, h, w, horizon, light } = stage;
  ctx.fillStyle = radial(stage, cx + 120 * light, horizon - 220, Math.max(w, h) * 0.85, [
    [0, palette.lit],
    [0.5, mix(palette.lit, palette.shade, 0.6)],
    [1, mix(palette.shade, palette.dark, 0.6)],
  ]);
  ctx.fillRect(0, 0, w, h);
  apart(ctx, () => {
    ctx.globalCompositeOperation = "screen";
    // Canvas filters ignore the current transform, so the blur is multiplied by the scale to keep
    // its proportion at other sizes.
    ctx.filter = `blur(${3 * stage.scale}px)`;
    // The two skew terms lean the grid of panes as slanting light would, and both flip with the
    // light.
    ctx.transform(1, -0.16 * light, 0.2 * light, 1, cx - 40 * light, horizon - 470);
    const [paneW, paneH] = [92, 128];
    for (let column = 0; column < panes; column++) {
      for (let row = 0; row < 3; row++) {
        ctx.fillStyle = faded(palette.light, 0.62 - row * 0.1);
        // Each pane takes 104 points with its gap, so three columns start at -156, -52 and 52. The
        // rows fade downwards from 0.62 to 0.52 and 0.42.
        ctx.fillRect((column - panes / 2) * (paneW + 12), row * (paneH + 12), paneW, paneH);
      }
    }
  });
  drift(stage, { x: 0, y: 0, w, h: horizon }, 0.14);
  rays(stage, cx + 700 * light, -160, palette.light, 0.2, 12);
  const top = horizon + h * 0.1;
  if (table) {
    ctx.fillStyle = vertical(stage, top, h, [
      [0, mix(palette.shade, palette.lit, 0.35)],
      [0.05, mix(palette.shade, palette.dark, 0.35)],
      [1, palette.dark],
    ]);
    ctx.fillRect(0, top, w, h);
  }
  if (radio) wireless(stage, palette, cx - 60, top + 18);
  act(stage, palette, top + 16, cast);
}

/** A radio of the old kind: walnut, cloth and one lit dial. */
function wireless(stage: Stage, palette: Palette, x: number, foot: number) {
  const { ctx } = stage;
  const [w, h] = [380, 230];
  // The given x is the middle of the cabinet and foot its underside, so everything below is
  // measured from the top left corner.
  const [left, top] = [x - w / 2, foot - h];
  ctx.fillStyle = vertical(stage, top, foot, [
    [0, mix(palette.shade, palette.lit, 0.55)],
    [1, mix(palette.shade, palette.dark, 0.5)],
  ]);
  ctx.fill(box(left, top, w, h, 34));
  ctx.fillStyle = mix(palette.lit, palette.light, 0.25);
  ctx.fill(box(left + 22, top + 24, 206, h - 52, 18));
  ctx.fillStyle = faded(palette.shade, 0.4);
  // Thirteen slats, 15 points apart, run from left + 34 to left + 219, which keeps them within the
  // cloth that ends at left + 228.
  for (let slat = 0; slat < 13; slat++) ctx.fillRect(left + 34 + slat * 15, top + 34, 5, h - 72);
  glow(stage, left + 300, top + 74, 120, palette.windows, 0.8);
  ctx.fillStyle = mix(palette.windows, "#ffffff", 0.4);
  // The dial is filled after its glow so that its face stays crisp.
  ctx.fill(box(left + 246, top + 30, 112, 86, 10));
  ctx.fillStyle = palette.shade;
  // Even marks are 20 points long and odd ones 12, and the last ends at left + 346, inside the
  // dial's edge at left + 358.
  for (let mark = 0; mark < 9; mark++) ctx.fillRect(left + 256 + mark * 11, top + 62, 2, mark % 2 ? 12 : 20);
  ctx.fillStyle = "#c0392b";
  ctx.fillRect(left + 309, top + 38, 3, 70);
  for (const knob of [272, 330]) {
    ctx.fillStyle = palette.dark;
    ctx.fill(disc(left + knob, top + 158, 21));
    ctx.fillStyle = mix(palette.dark, palette.rim, 0.45);
    ctx.fill(disc(left + knob - 3, top + 155, 13));
  }
  ctx.strokeStyle = palette.rim;
  ctx.lineWidth = 3;
  ctx.beginPath();
  ctx.moveTo(left + 330, top + 4);
  // The aerial ends 60 points beyond the right side of the cabinet and 210 above it, so a radio
  // moved to the right needs that much room.
  ctx.lineTo(left + 440, top - 210);
  ctx.stroke();
}
