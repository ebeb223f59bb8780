/*
 * Paints a house front from the sky forward. house sets the measures, draws walls and windows and
 * then hands over to facade and garden, which add the details on top. The order carries the
 * picture: the vine may hang over windows, and the ground covers the feet of the wall and the
 * palms. Facade and garden take their random numbers from the same stage, one after the other.
 */
import { act, type Company, outlineOf } from "../cast";
import { faded, mix } from "../kit/colour";
import { box, disc, polygon } from "../kit/curve";
import { ridge } from "../kit/land";
import { glow } from "../kit/light";
import { clouds, stars } from "../kit/sky";
import { apart, place, type Stage, vertical } from "../kit/stage";
import type { Palette } from "../palettes";
import { backdrop } from "./backdrop";

/** A guesthouse at nightfall, somebody in every window. */
export function house(stage: Stage, palette: Palette, { cast = [] }: Company) {
  const { ctx, cx, w, h, horizon } = stage;
  backdrop(stage, palette);
  stars(stage, 90);
  clouds(stage, { colour: palette.haze, opacity: 0.35 });
  ridge(stage, { y: horizon - 20, height: 80, span: 220, colour: mix(palette.shade, palette.haze, 0.4) });
  glow(stage, cx, horizon - 190, 560, palette.windows, 0.42);
  // The wall ends at horizon + 100, while the ground painted later begins at horizon + 98, so the
  // two meet without a gap.
  const [left, top, wide, tall] = [cx - 290, horizon - 420, 580, 520];
  ctx.fillStyle = vertical(stage, top, top + tall, [
    [0, mix(palette.lit, palette.shade, 0.35)],
    [1, mix(palette.shade, palette.dark, 0.2)],
  ]);
  ctx.fill(box(left, top, wide, tall, 10));
  ctx.fill(box(left - 12, top - 14, wide + 24, 22, 4));
  // Fifteen teeth, 22 wide on a step of 39, fill the 580 of the wall. Their feet reach 6 into the
  // ledge, top - 8 against top - 14, so nothing shows between.
  for (let tooth = 0; tooth < 15; tooth++) ctx.fill(box(left + 4 + tooth * 39, top - 38, 22, 30, 3));
  ctx.fillStyle = faded(palette.dark, 0.24);
  ctx.fillRect(left, top + 250, wide, 14);
  for (let column = 0; column < 4; column++) {
    for (let row = 0; row < 2; row++) {
      const [x, y] = [left + 78 + column * 141, top + 66 + row * 226];
      // Windows are numbered 0 to 3 above and 4 to 7 below; the number decides what is seen in
      // each.
      litWindow(stage, palette, x, y, column + row * 4);
    }
  }
  facade(stage, palette, { left, top, wide, tall });
  for (const side of [-1, 1]) {
    // Placed 22 below the ground's upper edge and drawn before it, so the ground hides the foot of
    // each trunk.
    place(stage, { x: cx + side * 372, y: horizon + 120, size: 420, mirrored: side < 0 }, (local) => {
      local.fillStyle = palette.dark;
      local.fill(outlineOf("palm"));
    });
  }
  ctx.fillStyle = vertical(stage, horizon + 96, h, [
    [0, mix(palette.dark, palette.shade, 0.5)],
    [1, palette.dark],
  ]);
  ctx.fillRect(0, horizon + 98, w, h);
  glow(stage, cx, horizon + 110, 420, palette.windows, 0.3);
  garden(stage, palette);
  act(stage, palette, horizon + 150, cast);
}

/** The door, its lamps, the vine over one corner and the weathered plaster. */
function facade(
  stage: Stage,
  palette: Palette,
  at: { left: number; top: number; wide: number; tall: number },
) {
  const { ctx, cx, random } = stage;
  const foot = at.top + at.tall;
  for (let crack = 0; crack < 70; crack++) {
    // Two of three streaks are dark and the third light, all of them faint, at 0.05 to 0.12.
    ctx.fillStyle = faded(crack % 3 ? palette.dark : palette.rim, 0.05 + random() * 0.07);
    ctx.fillRect(
      at.left + random() * at.wide,
      at.top + random() * at.tall,
      8 + random() * 60,
      2 + random() * 3,
    );
  }
  ctx.fillStyle = mix(palette.shade, palette.dark, 0.45);
  ctx.fill(box(cx - 36, foot - 112, 72, 112, 30));
  ctx.fillStyle = faded(palette.windows, 0.9);
  ctx.fill(box(cx - 27, foot - 103, 54, 24, 14));
  for (const side of [-1, 1]) {
    const [x, y] = [cx + side * 62, foot - 86];
    glow(stage, x, y, 84, palette.windows, 0.8);
    ctx.fillStyle = mix(palette.windows, "#ffffff", 0.5);
    ctx.fill(box(x - 6, y - 11, 12, 22, 5));
  }
  for (let leaf = 0; leaf < 620; leaf++) {
    const down = random();
    // The exponent crowds the leaves toward the left edge, 0.5 becoming 0.31, and the last factor
    // narrows the vine from 190 at the top to about 105 at its lowest.
    const x = at.left - 8 + random() ** 1.7 * 190 * (1 - down * 0.45);
    const y = at.top - 26 + down * 330 + random() * 26;
    const flower = random() < 0.3;
    ctx.fillStyle = flower
      ? mix("#e2558a", palette.haze, random() * 0.3)
      : mix(palette.shade, palette.dark, random() * 0.8);
    ctx.fill(disc(x, y, 2.6 + random() * 4.6, 0.8));
  }
}

/** Pots along the wall, lamps on a string, a lit path to the viewer. */
function garden(stage: Stage, palette: Palette) {
  const { ctx, cx, h, horizon, random } = stage;
  const ground = horizon + 98;
  ctx.fillStyle = vertical(stage, ground, h, [
    [0, faded(palette.windows, 0.5)],
    [1, faded(palette.windows, 0)],
  ]);
  ctx.fill(polygon([cx - 34, ground], [cx + 34, ground], [cx + 240, h], [cx - 240, h]));
  // The gap between -122 and 124 leaves the door and the start of the path free.
  for (const x of [-262, -214, -122, 124, 206, 258]) {
    const size = 26 + random() * 14;
    ctx.fillStyle = mix(palette.lit, "#b5603c", 0.6);
    ctx.fill(
      polygon(
        [cx + x - size / 2, ground - size],
        [cx + x + size / 2, ground - size],
        [cx + x + size / 3, ground + 6],
        [cx + x - size / 3, ground + 6],
      ),
    );
    for (let leaf = 0; leaf < 26; leaf++) {
      ctx.fillStyle = mix(palette.shade, palette.lit, random() * 0.7);
      ctx.fill(
        disc(cx + x + (random() - 0.5) * size * 1.5, ground - size - random() * size * 1.3, 4 + random() * 4),
      );
    }
  }
  const from = [cx - 372, horizon - 172] as const;
  const lamps = 17;
  ctx.strokeStyle = faded(palette.dark, 0.6);
  ctx.lineWidth = 1.6;
  ctx.beginPath();
  ctx.moveTo(from[0], from[1]);
  ctx.quadraticCurveTo(cx, from[1] + 230, cx + 372, from[1]);
  ctx.stroke();
  for (let at = 1; at < lamps; at++) {
    const share = at / lamps;
    const x = from[0] + share * 744;
    // Follows the cord just drawn: a quadratic curve with its control 230 lower sags by 460 *
    // share * (1 - share), about 115 near the middle. The 6 hangs each lamp under the cord, and x
    // advances evenly because the control lies halfway.
    const y = from[1] + 460 * share * (1 - share) + 6;
    glow(stage, x, y, 34, palette.windows, 0.8);
    ctx.fillStyle = "#fffbe6";
    ctx.fill(disc(x, y, 3.6));
  }
}

function litWindow(stage: Stage, palette: Palette, x: number, y: number, which: number) {
  const { ctx } = stage;
  const [w, h] = [78, 134];
  const arch = box(x - w / 2, y, w, h, 38);
  glow(stage, x, y + h / 2, 130, palette.windows, 0.45);
  ctx.fillStyle = vertical(stage, y, y + h, [
    [0, mix(palette.windows, "#ffffff", 0.45)],
    [1, mix(palette.windows, palette.glow, 0.4)],
  ]);
  ctx.fill(arch);
  apart(ctx, () => {
    ctx.clip(arch);
    ctx.fillStyle = faded(palette.shade, 0.85);
    // Windows 2 and 5 show a ledge with a disc and a box, the others a figure. Its origin lies 52
    // below the window, so the clip leaves only what rises above the sill; odd numbers are
    // mirrored by the negative scale.
    if (which % 3 !== 2) {
      ctx.translate(x + (which % 2 ? 8 : -8), y + h + 52);
      ctx.scale(which % 2 ? -1.42 : 1.42, 1.42);
      ctx.fill(outlineOf(which % 4 === 1 ? "woman" : "stillWoman"));
    } else {
      ctx.fillRect(x - w / 2, y + h - 34, w, 4);
      ctx.fill(disc(x, y + h - 44, 12));
      ctx.fill(box(x - 20, y + h - 60, 8, 26, 3));
    }
  });
  ctx.strokeStyle = mix(palette.shade, palette.dark, 0.3);
  ctx.lineWidth = 5;
  ctx.stroke(arch);
  // Reads back the colour just set for the frame, so the sill matches it.
  ctx.fillStyle = ctx.strokeStyle;
  ctx.fillRect(x - w / 2 - 8, y + h - 3, w + 16, 8);
}
