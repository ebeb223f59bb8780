/*
 * Paints four open-air scenes, desert, sea, city and creek, straight onto the stage's canvas from
 * the farthest layer to the nearest. Each begins with heavens, which lays down the sky and the
 * optional sun or moon, then adds land or buildings, haze and water, and hands the cast to act at
 * a ground line measured from the horizon. Where act is called decides what can cover the cast, so
 * moving a call changes the depth of the scene. Option types extend OpenAir, so the sky settings
 * pass through unchanged.
 */
import { act, type Company } from "../cast";
import { oldTown, skyline } from "../kit/city";
import { faded, mix } from "../kit/colour";
import { polygon } from "../kit/curve";
import { drift, dune, haze, ridge } from "../kit/land";
import { glow, rays } from "../kit/light";
import { birds, moon, orb, sky, starTrails } from "../kit/sky";
import type { Stage } from "../kit/stage";
import { water } from "../kit/water";
import type { Palette } from "../palettes";

/** What every open-air scene may set. Distances are points from the subject's middle. */
export interface OpenAir extends Company {
  /** The sun or moon: its place from the subject, its height above the horizon and its radius. */
  sun?: { dx: number; up: number; radius: number; moon?: boolean; rays?: number };
  /** The paths of the stars over one night. */
  trails?: boolean;
}

/**
 * Must run first, since the sky goes underneath the rest of the scene. The sun's place is turned
 * from offsets into canvas coordinates here: up is subtracted because y grows downwards.
 */
function heavens(stage: Stage, palette: Palette, { sun, trails }: OpenAir) {
  sky(stage, {
    colours: palette.sky,
    ...(palette.stars && { stars: palette.stars }),
    ...(palette.clouds && { clouds: palette.clouds }),
  });
  if (trails) starTrails(stage, stage.cx + 60, stage.horizon - 330, palette.light);
  // Rays and birds depend on the sun's position, so without a sun neither is drawn. Birds also
  // stay away when the sun is a moon.
  if (!sun) return;
  const [x, y] = [stage.cx + sun.dx, stage.horizon - sun.up];
  if (sun.moon) moon(stage, x, y, sun.radius, palette.light, palette.shade, palette.glow);
  else {
    orb(stage, x, y, sun.radius, palette.light, palette.glow);
    // Multiplying by stage.light swaps sides with its sign: at 1 the birds are 190 left of the
    // sun, at -1 they are 190 right of it.
    birds(stage, x - 190 * stage.light, y - 70, 6, palette.dark);
  }
  if (sun.rays) rays(stage, x, y, palette.glow, sun.rays);
}

export interface Desert extends OpenAir {
  /** Rocky mountains behind the sand. */
  mountains?: boolean;
  /**
   * Amount handed to drift; absent or 0 leaves the dust out.
   */
  dust?: number;
  /** An asphalt road in the foreground, which the cast is on. */
  road?: boolean;
}

export function desert(stage: Stage, palette: Palette, options: Desert) {
  const { cx, horizon, h, w, light } = stage;
  heavens(stage, palette, options);
  if (options.mountains) {
    // Runs from the farthest ridge to the nearest. The first sits at horizon - 62 with height 130
    // and a haze weight of 0.75; the last sits at horizon - 10 with height 86 and a weight of
    // 0.25, so nearer rock is lower and clearer.
    for (const [at, near] of [0.75, 0.5, 0.25].entries()) {
      const colour = mix(palette.shade, palette.haze, near);
      ridge(stage, {
        y: horizon - 62 + at * 26,
        height: 130 - at * 22,
        span: 210,
        colour,
        foot: mix(colour, palette.haze, 0.6),
        rugged: true,
      });
    }
  } else {
    ridge(stage, { y: horizon - 8, height: 34, span: 260, colour: mix(palette.lit, palette.haze, 0.62) });
  }
  haze(stage, horizon, 70, palette.haze, 0.5);
  const depth = h - horizon;
  // Takes x as an offset from cx that flips with the sign of light, and y and base as shares of
  // the ground's depth, so with a depth of 400 a y of -0.06 puts the crest 24 above the horizon. A
  // higher near removes haze from the colours: the foot's haze weight is 0.36 at near 0.1 and 0 at
  // near 1.
  const sand = (x: number, y: number, base: number, width: number, near: number, ripples = 0) =>
    dune(stage, {
      x: cx + x * light,
      y: horizon + y * depth,
      base: horizon + base * depth,
      width,
      lit: mix(mix(palette.lit, palette.haze, 0.5), palette.lit, near),
      shade: mix(mix(palette.shade, palette.haze, 0.5), palette.shade, near),
      foot: mix(mix(palette.lit, palette.shade, 0.45), palette.haze, 0.4 * (1 - near)),
      ripples,
    });
  sand(-520, -0.06, 0.16, w * 0.9, 0.1);
  sand(430, -0.12, 0.2, w * 0.85, 0.25);
  sand(-260, 0.02, 0.34, w * 1.05, 0.5);
  // Dust goes over the three far dunes but under the next one, which keeps it in the distance.
  if (options.dust) drift(stage, { x: 0, y: horizon - 60, w, h: depth * 0.7 }, options.dust);
  sand(150, 0.16, 0.62, w * 1.5, 0.85, 0.5);
  // The road fills 0.3 to 0.56 of the depth and the cast stands near its middle, at 0.42.
  // Returning here skips the front dune, which would otherwise be painted over the road from about
  // 0.5 down.
  if (options.road) {
    road(stage, palette, horizon + depth * 0.3, depth * 0.26);
    act(stage, palette, horizon + depth * 0.42, options.cast ?? []);
    return;
  }
  // The cast comes before the last dune, so that dune can rise in front of it.
  act(stage, palette, horizon + depth * 0.2, options.cast ?? []);
  sand(-640, 0.5, 1.1, w * 1.5, 1, 0.8);
}

function road({ ctx, w, cx }: Stage, palette: Palette, y: number, width: number) {
  ctx.fillStyle = mix(palette.dark, palette.shade, 0.35);
  ctx.fillRect(0, y, w, width);
  ctx.fillStyle = palette.light;
  // Starting one step left of the remainder fills the left edge: with cx 270 the first dash starts
  // at -70 and still shows up to x 22. Dashes are 92 long with gaps of 78, and one starts at cx.
  for (let x = (cx % 170) - 170; x < w; x += 170) ctx.fillRect(x, y + width * 0.62, 92, 6);
}

export interface Sea extends OpenAir {
  /** Height of the swell, 0 for a calm. */
  swell?: number;
  coast?: boolean;
  /** How far below the horizon the cast stands, as a share of the water. */
  near?: number;
  /** Two beams from a lighthouse's lamp, which the first of the cast is. */
  beam?: boolean;
}

/**
 * Has two paths after the shared sky, coast and haze. A calm sea paints the cast before and after
 * the water; a swell paints it once, between the waves.
 */
export function sea(stage: Stage, palette: Palette, options: Sea) {
  const { cx, horizon, h, random } = stage;
  const { sun, swell = 0, near = 0.14 } = options;
  heavens(stage, palette, options);
  if (options.coast) {
    ridge(stage, {
      y: horizon - 34,
      height: 90,
      span: 190,
      colour: mix(palette.shade, palette.haze, 0.6),
      rugged: true,
    });
    ridge(stage, {
      y: horizon - 10,
      height: 50,
      span: 150,
      colour: mix(palette.shade, palette.haze, 0.35),
      rugged: true,
    });
  }
  haze(stage, horizon, 80, palette.haze, 0.55);
  const ground = horizon + (h - horizon) * near;
  const place = () => act(stage, palette, ground, options.cast ?? []);
  const [tower] = options.cast ?? [];
  // The lamp is taken to be 0.81 of the first actor's size above its foot, so a size of 300 puts
  // it 243 up. With an empty cast there is no tower and no beam. The beams are painted before the
  // cast, which therefore stands in front of them.
  if (options.beam && tower)
    beams(stage, palette, cx + (tower.dx ?? 0), ground + (tower.dy ?? 0) - tower.size * 0.81);
  // On a calm sea the cast has to be on the canvas before water runs in order to be mirrored; the
  // second call below puts it back on top of the water.
  if (swell === 0) place();
  const far = mix(palette.sky.at(-1) ?? palette.haze, palette.deep, 0.35);
  // The fallbacks only keep the expression valid without a sun, because glitter is passed on only
  // when there is one. A radius of 40 gives a width of 104.
  const glitter = { x: cx + (sun?.dx ?? 0), width: (sun?.radius ?? 40) * 2.6, colour: palette.light };
  water(stage, { near: palette.deep, far, mirror: 0.5, rough: 1 + swell * 2, ...(sun && { glitter }) });
  if (swell === 0) {
    place();
    return;
  }
  const waves = 7;
  for (let at = 0; at < waves; at++) {
    const share = at / (waves - 1);
    // Waves 0 and 1 are already painted and waves 2 to 6 follow, so the cast stands in the swell
    // with water before and behind it.
    if (at === 2) place();
    const colour = mix(mix(palette.deep, palette.lit, 0.45 * (1 - share)), palette.deep, share * 0.6);
    // The power above 1 crowds waves near the horizon, as perspective does: they start at 0.06 of
    // the water's depth, wave 2 is at about 0.3 and the last, at 1.04, lies just below the canvas.
    const y = horizon + (h - horizon) * (0.06 + share ** 1.3 * 0.98);
    ridge(stage, {
      y,
      height: (14 + share * 120) * swell,
      span: 90 + share * 260,
      colour: mix(colour, palette.rim, 0.2 * (1 - share)),
      foot: mix(palette.deep, palette.dark, 0.3),
      crest: mix(palette.haze, palette.rim, 0.5),
      seed: `wave ${at} ${random().toFixed(3)}`,
    });
  }
}

function beams(stage: Stage, palette: Palette, x: number, y: number) {
  const { ctx, w } = stage;
  for (const side of [-1, 1]) {
    const light = ctx.createLinearGradient(x, y, x + side * w * 0.7, y);
    light.addColorStop(0, faded(palette.light, 0.85));
    light.addColorStop(1, faded(palette.light, 0));
    ctx.fillStyle = light;
    // Each beam widens from 10 at the lamp to 170 at its far end. The gradient is fully
    // transparent by 0.7 of w while the shape runs on to w, so its end never shows as an edge.
    ctx.fill(polygon([x, y - 5], [x + side * w, y - 130], [x + side * w, y + 40], [x, y + 5]));
  }
  glow(stage, x, y, 240, palette.light, 0.9);
}

export interface City extends OpenAir {
  /** In front of the towers: water that mirrors them, or a street in haze. */
  front?: "water" | "haze";
  landmark?: boolean;
  /**
   * Multiplier on the height of the three rows of towers; at 1 they are 430, 335 and 240.
   */
  height?: number;
}

export function city(stage: Stage, palette: Palette, options: City) {
  const { cx, horizon, h, w } = stage;
  const { front = "water", height = 1 } = options;
  heavens(stage, palette, options);
  // Haze shares from the back row to the front.
  const rows = [0.72, 0.45, 0.16];
  for (const [at, far] of rows.entries()) {
    const colour = mix(palette.dark, palette.haze, far);
    skyline(stage, {
      base: horizon + 2,
      height: (430 - at * 95) * height,
      colour,
      foot: mix(colour, palette.haze, 0.45),
      windows: palette.windows,
      lit: 0.14 + at * 0.13,
      seed: `row ${at}`,
      size: 48 + at * 16,
      ...(at === 1 && options.landmark && { landmark: { x: cx, height: 1.5 } }),
    });
    // Haze is laid after every row, so the back row ends up under three layers and the front row
    // under one.
    haze(stage, horizon, 130, palette.haze, 0.2);
  }
  if (front === "water") {
    water(stage, { near: palette.deep, far: mix(palette.deep, palette.haze, 0.4), mirror: 0.75, rough: 0.7 });
    // Painted after the water, so the cast lies on top of it.
    act(stage, palette, horizon + (h - horizon) * 0.35, options.cast ?? []);
    return;
  }
  stage.ctx.fillStyle = palette.dark;
  stage.ctx.fillRect(0, horizon, w, h - horizon);
  haze(stage, horizon, 190, palette.haze, 0.5);
  act(stage, palette, horizon + (h - horizon) * 0.4, options.cast ?? []);
}

export interface Creek extends OpenAir {
  smoke?: boolean;
}

/** The old quarter across the creek, boats before it. */
export function creek(stage: Stage, palette: Palette, options: Creek) {
  const { cx, horizon, h } = stage;
  heavens(stage, palette, options);
  // Adds 0.25 of haze at the foot, capped at 1: a far of 0.62 gives 0.87, and the cap takes effect
  // above 0.75.
  const row = (seed: string, base: number, height: number, far: number) =>
    oldTown(stage, {
      base,
      height,
      colour: mix(palette.dark, palette.haze, far),
      foot: mix(palette.dark, palette.haze, Math.min(1, far + 0.25)),
      windows: palette.windows,
      seed,
    });
  row("far", horizon - 6, 190, 0.62);
  haze(stage, horizon - 20, 110, palette.haze, 0.35);
  // Smoke and fire are painted between the far and near rows, so the near houses cover their lower
  // part. Nine puffs grow from 90 to 458 as they climb from 150 to 566 above the horizon, leaning
  // the way light points.
  if (options.smoke) {
    for (let at = 0; at < 9; at++) {
      const size = 90 + at * 46;
      glow(
        stage,
        cx + 70 + at * 34 * stage.light,
        horizon - 150 - at * 52,
        size,
        palette.dark,
        0.62,
        "multiply",
      );
    }
    // These two glows follow the multiplied smoke, so the fire brightens it instead of being
    // darkened by it.
    glow(stage, cx + 60, horizon - 80, 170, "#ff9a3d", 0.85);
    glow(stage, cx + 60, horizon - 60, 70, "#ffe0a0", 0.9);
  }
  row("near", horizon + 2, 150, 0.2);
  water(stage, { near: palette.deep, far: mix(palette.deep, palette.haze, 0.35), mirror: 0.7, rough: 0.8 });
  act(stage, palette, horizon + (h - horizon) * 0.36, options.cast ?? []);
}
