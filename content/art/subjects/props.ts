/*
 * Paints a steaming glass of tea and a ball onto a stage, in units where the ground is y 0 and up
 * is negative. Both use one path twice, first to fill the shape and then to clip what is painted
 * inside it. The scene's palette tints the glass, the steam and the ball's shading.
 */
import { faded, mix } from "../kit/colour";
import { disc, limb } from "../kit/curve";
import { type Place, place, type Stage } from "../kit/stage";
import type { Palette } from "../palettes";
import { teaGlass as glass } from "./things";

/** Tea in a waisted glass, still steaming. */
export function teaGlass(stage: Stage, at: Place, palette: Palette) {
  place(stage, at, (ctx) => {
    const shape = glass();
    ctx.fillStyle = faded(palette.light, 0.28);
    ctx.fill(shape);
    ctx.save();
    // Without the clip the tea, 30 wide to each side, would spill past the glass, which is 24 at
    // its widest.
    ctx.clip(shape);
    const tea = ctx.createLinearGradient(-24, -80, 24, 0);
    tea.addColorStop(0, "#e08a2f");
    tea.addColorStop(0.5, "#b8501c");
    tea.addColorStop(1, "#6d2412");
    ctx.fillStyle = tea;
    ctx.fillRect(-30, -80, 60, 76);
    ctx.fillStyle = faded("#ffd98a", 0.65);
    ctx.fill(disc(0, -80, 24, 0.16));
    ctx.fillStyle = faded("#ffffff", 0.42);
    ctx.fill(
      limb([
        [-17, -92, 3],
        [-13, -66, 4],
        [-9, -50, 3],
        [-14, -24, 4],
        [-12, -8, 2],
      ]),
    );
    // The saucer and the full width of the outline lie outside the glass, so the clip ends here.
    ctx.restore();
    ctx.strokeStyle = faded("#ffffff", 0.5);
    ctx.lineWidth = 1.2;
    ctx.stroke(shape);
    ctx.fillStyle = faded(palette.light, 0.8);
    ctx.fill(disc(0, 0, 32, 0.16));
    ctx.lineCap = "round";
    for (const [x, sway, width] of [
      [-8, 12, 7],
      [6, -14, 9],
      [12, 10, 5],
    ] as const) {
      ctx.strokeStyle = faded(palette.light, 0.16);
      ctx.lineWidth = width;
      ctx.beginPath();
      ctx.moveTo(x, -106);
      // The wisps rise to -172, well above the usual 100, so a scene needs room over the glass.
      ctx.bezierCurveTo(x + sway, -126, x - sway, -146, x + sway * 0.7, -172);
      ctx.stroke();
    }
  });
}

export function football(stage: Stage, at: Place, palette: Palette) {
  place(stage, at, (ctx) => {
    const ball = disc(0, -50, 50);
    // The bright centre is moved up and to the left, so the light seems to come from there.
    const leather = ctx.createRadialGradient(-18, -70, 5, 0, -50, 60);
    leather.addColorStop(0, "#ffffff");
    leather.addColorStop(1, mix("#ffffff", palette.shade, 0.5));
    ctx.fillStyle = leather;
    ctx.fill(ball);
    ctx.clip(ball);
    ctx.fillStyle = "#22202c";
    for (let spot = 0; spot < 6; spot++) {
      const angle = (spot / 5) * Math.PI * 2;
      // The first spot lies at (43, -50), and the sixth, in the middle, ignores the angle.
      const [x, y] = spot === 5 ? [0, -50] : [Math.cos(angle) * 43, -50 + Math.sin(angle) * 43];
      ctx.fill(disc(x, y, spot === 5 ? 15 : 13));
    }
  });
}
