/*
 * Paints a sailing boat, a sand yacht and a loaded car onto a stage at a given place. The outlines
 * come from things, and ropes, seams, faces and lamps are added in the same local coordinates,
 * where upward is negative y. No state is kept here, so what hides what depends on the order of
 * the drawing steps alone.
 */
import { faded, mix } from "../kit/colour";
import { box, disc } from "../kit/curve";
import { glow } from "../kit/light";
import { type Place, place, type Stage, silhouette } from "../kit/stage";
import type { Palette } from "../palettes";
import * as things from "./things";

/**
 * Local x of each figure on deck. dhow also derives the height from this number, so moving
 * somebody sideways can raise or lower them.
 */
const CREW = [-52, -33, -20, 12, 22, 44];

export function dhow(stage: Stage, at: Place, palette: Palette, fill: string) {
  const rope = mix(fill, palette.rim, 0.25);
  place(stage, at, (ctx) => {
    ctx.strokeStyle = rope;
    ctx.lineWidth = 0.35;
    for (const [fromX, fromY, toX, toY] of [
      [1, -112, 80, -36],
      [0, -108, -58, -25],
      [-46, -84, -73, -27],
      [-46, -82, -6, -22],
      [1, -100, 44, -22],
    ] as const) {
      ctx.beginPath();
      ctx.moveTo(fromX, fromY);
      ctx.lineTo(toX, toY);
      ctx.stroke();
    }
  });
  silhouette(stage, at, things.masts(), { fill, rim: palette.rim, rimWidth: 0.4 });
  place(stage, at, (ctx) => {
    for (const sail of things.sails()) {
      const light = ctx.createLinearGradient(-30, -100, 40, -20);
      light.addColorStop(0, mix(palette.rim, palette.haze, 0.2));
      light.addColorStop(0.5, mix(palette.haze, palette.lit, 0.5));
      light.addColorStop(1, mix(palette.lit, palette.shade, 0.6));
      ctx.fillStyle = light;
      ctx.fill(sail);
      // Seams and folds are drawn wider than the sail and cut to it by the clip. The restore has
      // to come before the outline, or the outer half of that stroke would be cut away too.
      ctx.save();
      ctx.clip(sail);
      ctx.lineWidth = 0.45;
      for (let seam = -66; seam < 60; seam += 6.5) {
        ctx.strokeStyle = faded(palette.shade, 0.26);
        ctx.beginPath();
        ctx.moveTo(seam, -110);
        ctx.quadraticCurveTo(seam + 16, -60, seam + 8, -18);
        ctx.stroke();
      }
      const fold = ctx.createLinearGradient(-60, 0, 50, 0);
      // Odd steps are dark and even ones clear, so the nine stops make four soft folds.
      for (let step = 0; step <= 8; step++)
        fold.addColorStop(step / 8, faded(palette.shade, step % 2 ? 0.24 : 0));
      ctx.fillStyle = fold;
      ctx.fillRect(-70, -110, 130, 100);
      ctx.restore();
      ctx.strokeStyle = faded(palette.rim, 0.55);
      ctx.lineWidth = 0.5;
      ctx.stroke(sail);
    }
    ctx.fillStyle = fill;
    for (const x of CREW) {
      // The remainder keeps the sign of x, so heads vary both ways: 44 gives 2 and a centre at
      // -28.5, -20 gives -2 and -24.5. The body takes the same shift and stays joined to its head.
      ctx.fill(disc(x, -26.5 - (x % 3), 1.7, 1.2));
      ctx.fill(box(x - 2.2, -25.4 - (x % 3), 4.4, 12, 2));
    }
  });
  silhouette(stage, at, things.hull(), { fill, rim: palette.rim, rimWidth: 0.6 });
  place(stage, at, (ctx) => {
    ctx.clip(things.hull());
    ctx.strokeStyle = faded(palette.rim, 0.2);
    ctx.lineWidth = 0.4;
    for (let plank = 0; plank < 5; plank++) {
      ctx.beginPath();
      ctx.moveTo(-76, -22 + plank * 4);
      ctx.bezierCurveTo(-50, -11 + plank * 2.6, 40, -9 + plank * 2.6, 86, -33 + plank * 6);
      ctx.stroke();
    }
    ctx.fillStyle = faded(palette.windows, 0.9);
    for (const x of [-66, -61]) ctx.fillRect(x, -17.4, 2.4, 2.6);
  });
}

export function sandYacht(stage: Stage, at: Place, palette: Palette, fill: string) {
  const { hull, sail } = things.sandYacht();
  place(stage, at, (ctx) => {
    ctx.fillStyle = palette.light;
    ctx.fill(sail);
    ctx.save();
    ctx.clip(sail);
    const patches = ["#d8503f", "#2f8fa3", "#f2b33d", "#7a5aa6", "#e98a5a"];
    patches.forEach((colour, index) => {
      ctx.fillStyle = colour;
      // Patches are 12 high on a step of 14, which leaves strips of the sail's own colour between
      // them. Odd ones jump 22 to the right: index 1 starts at x -27 and is 23 wide, index 2 at
      // -46 and is 26 wide.
      ctx.fillRect(-52 + (index % 2) * 22 + index * 3, -98 + index * 14, 20 + index * 3, 12);
    });
    ctx.restore();
  });
  silhouette(stage, at, hull, { fill, rim: palette.rim, rimWidth: 0.8 });
}

/** The family car: a face in every window, lamps lit. */
export function fullCar(stage: Stage, at: Place, palette: Palette, fill: string) {
  silhouette(stage, at, things.fullCar(), { fill, rim: palette.rim, rimWidth: 0.7 });
  // glow is called outside place, with stage coordinates, so the lamp's local position is scaled
  // by hand. With size 200 a unit is 2, and the light lies 212 right of at.x and 68 above at.y.
  const unit = at.size / 100;
  glow(stage, at.x + 106 * unit, at.y - 34 * unit, 130 * unit * 0.6, palette.light, 0.8);
  place(stage, at, (ctx) => {
    const luggage = ["#d8503f", "#2f8fa3", "#f2b33d", "#7a5aa6"];
    const cases = [
      [-58, -98, 36, 15],
      [-20, -104, 30, 21],
      [12, -95, 26, 12],
      [-46, -112, 40, 13],
    ] as const;
    for (const [index, [x, y, w, h]] of cases.entries()) {
      ctx.fillStyle = mix(luggage[index] ?? fill, palette.shade, 0.25);
      ctx.fill(box(x, y, w, h, 3));
      ctx.fillStyle = faded(palette.dark, 0.4);
      ctx.fillRect(x + w * 0.3, y, 2, h);
      ctx.fillRect(x + w * 0.68, y, 2, h);
    }
    for (const [x, w] of [
      [-62, 30],
      [-28, 32],
      [8, 32],
    ] as const) {
      ctx.fillStyle = mix(palette.windows, palette.light, 0.4);
      ctx.fill(box(x, -77, w, 21, 4));
      ctx.save();
      ctx.clip(box(x, -77, w, 21, 4));
      ctx.fillStyle = fill;
      for (const [dx, size] of [
        [7, 5.4],
        [17, 4.4],
        [26, 5.8],
      ] as const) {
        // Each head is centred its own size above -61, so large and small ones share a shoulder
        // line. The clip cuts whoever is too wide: in the first window, 30 wide, the third pair of
        // shoulders reaches 31.8.
        ctx.fill(disc(x + dx, -61 - size, size, 1.1));
        ctx.fill(box(x + dx - size, -61, size * 2, 12, 3));
      }
      ctx.restore();
    }
    for (const x of [-58, 64]) {
      ctx.fillStyle = mix(palette.dark, "#000000", 0.3);
      ctx.fill(disc(x, -15, 16));
      ctx.fillStyle = palette.haze;
      ctx.fill(disc(x, -15, 7));
    }
    ctx.fillStyle = palette.light;
    ctx.fill(disc(102, -34, 4.4));
    ctx.fillStyle = "#e2452f";
    ctx.fill(box(-100, -40, 5, 8, 2));
    ctx.strokeStyle = faded(palette.rim, 0.3);
    ctx.lineWidth = 0.7;
    for (const x of [-30, 6, 42]) {
      ctx.beginPath();
      ctx.moveTo(x, -54);
      ctx.lineTo(x, -20);
      ctx.stroke();
    }
  });
}
