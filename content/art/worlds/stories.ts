/*
 * Paints three outdoor worlds: hills under a large moon or sun, a sea floor, and a street in the
 * rain. Each works from back to front on one stage, so the order of calls decides what hides what,
 * and the cast goes in between layers to have something in front of it. Random draws come from the
 * stage's shared source, so an added or moved draw can change the picks after it.
 */
import { act, type Company } from "../cast";
import { oldTown } from "../kit/city";
import { faded, mix } from "../kit/colour";
import { disc, outline } from "../kit/curve";
import { haze, ridge } from "../kit/land";
import { bokeh, glow, rays } from "../kit/light";
import { moon, orb, stars } from "../kit/sky";
import { apart, type Stage, vertical } from "../kit/stage";
import type { Palette } from "../palettes";
import { backdrop } from "./backdrop";

/** Round hills, fat clouds and a moon within reach: the world of picture books. */
export function hills(
  stage: Stage,
  palette: Palette,
  { cast = [], big }: Company & { big?: { dx: number; up: number; radius: number; bitten?: boolean } },
) {
  const { ctx, cx, w, h, horizon, random } = stage;
  backdrop(stage, palette, horizon + 60);
  if (palette.stars) stars(stage, palette.stars);
  if (big) {
    const [x, y] = [cx + big.dx, horizon - big.up];
    // A palette with stars counts as night and gets a moon, and one without them gets a glowing
    // orb.
    if (palette.stars)
      moon(stage, x, y, big.radius, palette.light, mix(palette.glow, palette.shade, 0.3), palette.glow);
    else orb(stage, x, y, big.radius, palette.light, palette.glow, 3);
    if (big.bitten) {
      // The bites are painted over the disc in a colour mixed from the second and third sky
      // colours, so they match the sky only roughly. Dark stands in where a palette has fewer
      // colours.
      const sky = mix(palette.sky[1] ?? palette.dark, palette.sky[2] ?? palette.dark, 0.35);
      ctx.save();
      // The clip keeps the bites off the sky around the disc. Its extra point covers the soft
      // edge, which would otherwise remain as a thin line.
      ctx.clip(disc(x, y, big.radius + 1));
      for (const [dx, dy, size] of [
        [0.95, -0.34, 0.3],
        [0.74, -0.72, 0.27],
        [1.08, 0.04, 0.24],
      ] as const) {
        ctx.fillStyle = sky;
        // Centres lie at or just beyond the rim on the left. With a radius of 100, the first is 95
        // left and 34 up and has a radius of 30.
        ctx.fill(disc(x - dx * big.radius, y + dy * big.radius, size * big.radius));
      }
      ctx.restore();
    }
  }
  for (let at = 0; at < 7; at++)
    puff(stage, random() * w, (0.1 + random() * 0.62) * horizon, 50 + random() * 90, palette);
  const land = [0.75, 0.5, 0.25, 0];
  land.forEach((far, at) => {
    const share = at / (land.length - 1);
    // Far hills fade into the haze: the first is mixed 0.6 towards it, the last not at all.
    const colour = mix(mix(palette.lit, palette.shade, share * 0.75), palette.haze, far * 0.8);
    ridge(stage, {
      y: horizon + share * (h - horizon) * 0.5,
      height: 90 - at * 8,
      span: 240 + at * 90,
      colour,
      foot: mix(colour, palette.shade, 0.5),
      seed: `hill ${at}`,
    });
    // The cast stands on the third hill and the fourth is painted after it. With horizon 600 and h
    // 1000, the third hill is based at 733, the cast at 736 and the last hill at 800, so the last
    // can cover feet.
    if (at === 2) act(stage, palette, horizon + (h - horizon) * 0.34, cast);
  });
}

/**
 * The palette's haze is renamed because the imported haze function has the same name. A palette
 * without clouds gets puffs in that colour at 0.4 opacity.
 */
function puff(stage: Stage, x: number, y: number, size: number, { clouds, haze: air }: Palette) {
  const { ctx } = stage;
  const colour = clouds?.colour ?? air;
  apart(ctx, () => {
    ctx.globalAlpha = clouds?.opacity ?? 0.4;
    ctx.fillStyle = vertical(stage, y - size * 0.6, y + size * 0.3, [
      [0, colour],
      [1, faded(colour, 0.25)],
    ]);
    const shape = outline([
      [x - size * 1.3, y + size * 0.2],
      [x - size * 0.9, y - size * 0.12],
      [x - size * 0.5, y - size * 0.16],
      [x - size * 0.1, y - size * 0.55],
      [x + size * 0.4, y - size * 0.24],
      [x + size * 0.85, y - size * 0.2],
      [x + size * 1.3, y + size * 0.2],
      [x, y + size * 0.26],
    ]);
    ctx.fill(shape);
  });
}

/** Under the sea: shafts of daylight, weed, and lights of its own. */
export function deep(
  stage: Stage,
  palette: Palette,
  { cast = [], lamp }: Company & { lamp?: { dx: number; up: number } },
) {
  const { ctx, cx, w, h, horizon, random } = stage;
  ctx.fillStyle = vertical(stage, 0, h, [
    [0, mix(palette.haze, palette.light, 0.2)],
    [0.3, palette.lit],
    [0.7, palette.shade],
    [1, palette.dark],
  ]);
  ctx.fillRect(0, 0, w, h);
  rays(stage, cx + 160, -220, palette.light, 0.42, 22, 1.1);
  // Each reef starts a tenth of the height lower than the one before and is mixed further towards
  // dark, so the nearest is the darkest.
  for (const [at, near] of [0.15, 0.45, 0.8].entries()) {
    ridge(stage, {
      y: horizon + h * (0.14 + at * 0.1),
      height: 120,
      span: 110 + at * 60,
      colour: mix(palette.shade, palette.dark, near),
      foot: palette.dark,
      rugged: true,
      seed: `reef ${at}`,
    });
  }
  weeds(stage, palette);
  if (lamp) {
    const [x, y] = [cx + lamp.dx, horizon - lamp.up];
    // The wide glow goes under the small orb, and both come before the cast, which may therefore
    // cover the lamp.
    glow(stage, x, y, 420, palette.glow, 0.75);
    orb(stage, x, y, 15, "#fffbe0", palette.glow, 8);
  }
  act(stage, palette, horizon, cast);
  bokeh(stage, { x: 0, y: 0, w, h }, [palette.light, palette.glow], 34, 9);
  // These specks come after the cast so that the water also seems to lie in front of it.
  for (let at = 0; at < 70; at++) {
    ctx.fillStyle = faded(palette.light, 0.12 + random() * 0.5);
    ctx.fill(disc(random() * w, random() * h, 0.8 + random() * 2.4));
  }
}

function weeds({ ctx, w, h, random }: Stage, palette: Palette) {
  for (let at = 0; at < 46; at++) {
    const x = random() * w;
    // Squaring the draw favours short weed. Heights run from 0.08 to 0.34 of the stage, and a
    // middling draw of 0.5 gives 0.145 instead of 0.21.
    const height = (0.08 + random() ** 2 * 0.26) * h;
    const sway = (random() - 0.5) * 90;
    ctx.strokeStyle = mix(palette.shade, palette.dark, 0.4 + random() * 0.6);
    ctx.lineWidth = 3 + random() * 9;
    ctx.lineCap = "round";
    ctx.beginPath();
    // Roots start 10 points below the edge, which hides the round caps, at most 6 points in
    // radius.
    ctx.moveTo(x, h + 10);
    // The two control points lean to opposite sides, which bends the stem into an S.
    ctx.bezierCurveTo(x + sway, h - height * 0.4, x - sway, h - height * 0.7, x + sway * 0.5, h - height);
    ctx.stroke();
  }
}

/** Wet asphalt, falling rain and the colours of a street behind them. */
export function rain(
  stage: Stage,
  palette: Palette,
  { cast = [], heavy = 1, village }: Company & { heavy?: number; village?: boolean },
) {
  const { ctx, cx, w, h, horizon, random, light } = stage;
  backdrop(stage, palette);
  if (village) {
    glow(stage, cx, horizon - 60, 420, palette.windows, 0.4);
    // The far row is painted first and is 60 points taller, so its roofs show above the nearer
    // row. Both reach 2 points below the horizon, where the ground covers their base.
    for (const [at, far] of [0.55, 0.15].entries()) {
      const colour = mix(palette.dark, palette.haze, far);
      oldTown(stage, {
        base: horizon + 2,
        height: 300 - at * 60,
        colour,
        foot: mix(colour, palette.shade, 0.4),
        windows: palette.windows,
        seed: `roofs ${at}`,
        windTowers: 0.08,
      });
    }
  } else {
    bokeh(stage, { x: 0, y: horizon - 330, w, h: 320 }, [palette.windows, palette.glow, palette.rim], 70, 30);
    glow(stage, cx + 60 * light, horizon - 170, 430, palette.glow, 0.7);
  }
  ctx.fillStyle = vertical(stage, horizon, h, [
    [0, mix(palette.deep, palette.haze, 0.45)],
    [0.4, palette.deep],
    [1, palette.dark],
  ]);
  ctx.fillRect(0, horizon, w, h);
  apart(ctx, () => {
    // Screen blending can only lighten, so the reflections add up on the wet ground without
    // darkening it.
    ctx.globalCompositeOperation = "screen";
    for (let at = 0; at < 46; at++) {
      const x = random() * w;
      const colour = [palette.windows, palette.glow, palette.rim][at % 3] ?? palette.glow;
      const width = 6 + random() * 40;
      const length = (0.2 + random() * 0.8) * (h - horizon);
      // Each streak needs its own gradient, since it has to fade to nothing at its own length,
      // between 0.2 and 1 of the ground's depth.
      const streak = ctx.createLinearGradient(0, horizon, 0, horizon + length);
      streak.addColorStop(0, faded(colour, 0.34));
      streak.addColorStop(1, faded(colour, 0));
      ctx.fillStyle = streak;
      ctx.fillRect(x, horizon, width, length);
    }
  });
  haze(stage, horizon, 90, palette.haze, 0.4);
  act(stage, palette, horizon + (h - horizon) * 0.3, cast);
  ctx.lineCap = "round";
  // The rain falls in front of the cast. A heavy of 0.5 gives 210 drops, and 0 gives none.
  for (let at = 0; at < 420 * heavy; at++) {
    const near = random();
    // Drops may start 50 points outside either side, so their slant to the left, under 10 points,
    // leaves no dry strip at the edge.
    const [x, y] = [random() * (w + 100) - 50, random() * h];
    // One draw sets length, opacity and width together, so a drop reads as near or far: from 16
    // points long and 0.7 wide up to almost 74 and 2.
    const length = 16 + near * 58;
    ctx.strokeStyle = faded(palette.rim, 0.06 + near * 0.2);
    ctx.lineWidth = 0.7 + near * 1.3;
    ctx.beginPath();
    ctx.moveTo(x, y);
    ctx.lineTo(x - length * 0.13, y + length);
    ctx.stroke();
  }
}
