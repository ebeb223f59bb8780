/*
 * Draws two kinds of town along a base line: rows of modern towers and an old quarter. Both walk
 * from beyond the left edge to beyond the right, taking each building's measures from a generator
 * seeded by the stage and the options, so equal input gives an equal picture. The calls to
 * `random` share one sequence: adding, removing or reordering one changes everything drawn after
 * it. Each row has a single gradient, so lower buildings show only its lower part.
 */
import { Path2D } from "@napi-rs/canvas";
import { seeded } from "../../random";
import { faded, mix } from "./colour";
import { disc } from "./curve";
import { apart, type Stage, vertical } from "./stage";

export interface Skyline {
  /** Where the buildings stand. */
  base: number;
  /**
   * A scale rather than a limit: ordinary towers take from 0.25 to 0.8 of it, and those beside a
   * landmark up to 1.05.
   */
  height: number;
  colour: string;
  /** Colour at their feet. */
  foot?: string;
  windows?: string;
  /** Share of the windows that are lit. */
  lit?: number;
  seed: string;
  /** Width of a building. */
  size?: number;
  /** A tower to stand out: its place and its height as a multiple of the others'. */
  landmark?: { x: number; height: number };
}

/** Towers of a modern city, one row deep; rows of different colours make its depth. */
export function skyline(stage: Stage, options: Skyline) {
  const { base, height, colour, foot, windows, lit = 0.4, seed, size = 62, landmark } = options;
  const { ctx, w } = stage;
  const random = seeded(`${stage.seed} ${seed}`);
  const fill = vertical(stage, base - height, base, [
    [0, colour],
    [0.6, mix(colour, foot ?? colour, 0.35)],
    [1, foot ?? colour],
  ]);
  // Starts one building width outside the picture, so that the edge has no gap. `size` must be
  // above 0, or x never advances.
  for (let x = -size; x < w + size; ) {
    const width = size * (0.55 + random() * 0.9);
    // 1 at the landmark, falling to 0 at three tenths of the picture's width away, so the towers
    // rise towards it.
    const near = landmark ? Math.max(0, 1 - Math.abs(x + width / 2 - landmark.x) / (w * 0.3)) : 0;
    const tall = height * (0.25 + random() * 0.55 + near * 0.25);
    // `tower` has special roofs for kinds 0 to 2, while 3 and 4 are both flat, so two towers in
    // five are flat on average.
    tower(stage, { x, width, tall, base, kind: Math.floor(random() * 5), fill });
    if (windows) lights(stage, { x, width, tall, base, colour: windows, lit, random });
    x += width + size * random() * 0.25;
  }
  // Comes last to stand in front of the row.
  if (landmark) spire(stage, landmark.x, base, height * landmark.height, fill, windows, random);
  ctx.globalAlpha = 1;
}

type Fill = ReturnType<typeof vertical>;

function tower(
  { ctx }: Stage,
  {
    x,
    width,
    tall,
    base,
    kind,
    fill,
  }: { x: number; width: number; tall: number; base: number; kind: number; fill: Fill },
) {
  const top = base - tall;
  const path = new Path2D();
  path.moveTo(x, base);
  if (kind === 0) {
    path.lineTo(x, top);
    path.lineTo(x + width, top + width * 0.55);
  } else if (kind === 1) {
    // The curve peaks 0.15 of the width above `top`, since it only goes halfway to its control
    // point.
    path.lineTo(x, top + width * 0.2);
    path.quadraticCurveTo(x + width / 2, top - width * 0.5, x + width, top + width * 0.2);
  } else if (kind === 2) {
    // Shoulders, a raised middle and a thin mast. For a width of 60 the shoulders lie 30 below
    // `top` and the mast ends 54 above it.
    path.lineTo(x, top + width * 0.5);
    path.lineTo(x + width * 0.2, top + width * 0.5);
    path.lineTo(x + width * 0.2, top);
    path.lineTo(x + width * 0.48, top);
    path.lineTo(x + width * 0.5, top - width * 0.9);
    path.lineTo(x + width * 0.52, top);
    path.lineTo(x + width * 0.8, top);
    path.lineTo(x + width * 0.8, top + width * 0.5);
    path.lineTo(x + width, top + width * 0.5);
  } else {
    path.lineTo(x, top);
    path.lineTo(x + width, top);
  }
  path.lineTo(x + width, base);
  path.closePath();
  ctx.fillStyle = fill;
  ctx.fill(path);
}

function lights(
  { ctx }: Stage,
  at: {
    x: number;
    width: number;
    tall: number;
    base: number;
    colour: string;
    lit: number;
    random: () => number;
  },
) {
  const [stepX, stepY] = [7, 9];
  // Each building has its own share of lit windows: with `lit` at 0.4, between 0.16 and 0.64.
  const busy = at.lit * (0.4 + at.random() * 1.2);
  // Starts below the roof by 0.6 of the width and 8 more, which clears the slanted roof's drop of
  // 0.55 and the shoulders' 0.5.
  for (let y = at.base - at.tall + at.width * 0.6 + 8; y < at.base - 6; y += stepY) {
    // About one floor in twelve is almost fully lit, whatever the building's share.
    const floor = at.random() < 0.08 ? 0.95 : busy;
    for (let x = at.x + 5; x < at.x + at.width - 6; x += stepX) {
      if (at.random() > floor) continue;
      ctx.fillStyle = faded(at.colour, 0.25 + at.random() * 0.75);
      ctx.fillRect(x, y, stepX - 3.4, stepY - 5);
    }
  }
}

function spire(
  stage: Stage,
  x: number,
  base: number,
  height: number,
  fill: Fill,
  windows: string | undefined,
  random: () => number,
) {
  const { ctx } = stage;
  const steps = 7;
  for (let at = 0; at < steps; at++) {
    // Seven nested blocks, all standing on the base, each narrower and taller than the one before.
    // For a height of 300 the widths go from 45 to 9.9 and the heights from 90 to about 249.
    const width = height * (0.15 - at * 0.0195);
    const top = base - height * (0.3 + (at / steps) * 0.62);
    ctx.fillStyle = fill;
    ctx.fillRect(x - width / 2 + (at % 2 ? 2 : -2), top, width, base - top);
  }
  // The mast runs from 0.76 to 1.06 of the height, so its foot is hidden in the top block.
  ctx.fillRect(x - 1.5, base - height * 1.06, 3, height * 0.3);
  if (!windows) return;
  for (let y = base - height * 0.88; y < base - 10; y += 10) {
    // The rows of windows keep their full width up to 0.35 of the height, then narrow with the
    // tower.
    const half = height * 0.07 * ((base - y) / height < 0.35 ? 1 : 1 - (base - y) / height + 0.25);
    for (let wx = x - half; wx < x + half; wx += 7) {
      if (random() < 0.55) {
        ctx.fillStyle = faded(windows, 0.3 + random() * 0.7);
        ctx.fillRect(wx, y, 3.6, 4);
      }
    }
  }
}

export interface OldTown {
  base: number;
  height: number;
  colour: string;
  foot?: string;
  windows?: string;
  seed: string;
  /** Share of houses with a wind tower. */
  windTowers?: number;
}

/** Flat roofs, wind towers, a dome and a slender minaret of an old quarter on the coast. */
export function oldTown(
  stage: Stage,
  { base, height, colour, foot, windows, seed, windTowers = 0.3 }: OldTown,
) {
  const { ctx, w } = stage;
  const random = seeded(`${stage.seed} ${seed}`);
  const fill = vertical(stage, base - height, base, [
    [0, colour],
    [1, foot ?? colour],
  ]);
  // Houses stand wall to wall, as x advances by exactly one width. `height` sets that width, so it
  // must be above 0.
  for (let x = -40; x < w + 40; ) {
    const width = height * (0.32 + random() * 0.5);
    const tall = height * (0.34 + random() * 0.32);
    const top = base - tall;
    ctx.fillStyle = fill;
    ctx.fillRect(x, top, width, tall + 2);
    for (let tooth = x; tooth < x + width - 4; tooth += 11) ctx.fillRect(tooth, top - 5, 6, 6);
    // The dome is drawn only from houses without a wind tower: at the default 0.3 that makes 0.7 ×
    // 0.12, about 8 in 100.
    if (random() < windTowers)
      windTower(stage, x + width * (0.15 + random() * 0.4), top, height * 0.16, height * 0.4, fill);
    else if (random() < 0.12) {
      // Centred on the roof line in the wall's own fill, so only the upper half shows.
      ctx.fill(disc(x + width / 2, top, width * 0.26, 0.95));
      ctx.fillRect(x + width / 2 - 1, top - width * 0.4, 2, width * 0.2);
    }
    if (windows) {
      for (let wx = x + 12; wx < x + width - 12; wx += 22) {
        if (random() < 0.42) {
          ctx.fillStyle = faded(windows, 0.5 + random() * 0.5);
          const wy = top + tall * (0.2 + random() * 0.35);
          const arch = new Path2D();
          arch.moveTo(wx, wy + 14);
          arch.lineTo(wx, wy + 4);
          arch.quadraticCurveTo(wx + 4, wy - 4, wx + 8, wy + 4);
          arch.lineTo(wx + 8, wy + 14);
          arch.closePath();
          ctx.fill(arch);
        }
      }
    }
    x += width;
  }
}

/**
 * `foot` is the roof line of the house below. `apart` encloses the changed blending and fill,
 * which the next house mustn't inherit.
 */
function windTower({ ctx }: Stage, x: number, foot: number, width: number, height: number, fill: Fill) {
  apart(ctx, () => {
    ctx.fillStyle = fill;
    ctx.fillRect(x, foot - height, width, height);
    ctx.fillRect(x - 3, foot - height - 4, width + 6, 6);
    ctx.globalCompositeOperation = "multiply";
    ctx.fillStyle = "rgba(0,0,0,0.45)";
    const slots = 3;
    for (let at = 0; at < slots; at++) {
      // Slots start at 0.14, 0.42 and 0.70 of the width and are 0.16 wide, leaving 0.14 free on
      // either side.
      ctx.fillRect(x + width * (0.14 + at * 0.28), foot - height * 0.9, width * 0.16, height * 0.5);
    }
  });
}
