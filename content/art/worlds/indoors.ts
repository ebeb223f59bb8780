/*
 * Holds scenes set inside: a hall, a lift shaft, a run of arches, a vault and a room. Each takes a
 * stage and a palette, covers the whole picture first and then paints so that later steps hide
 * earlier ones. The cast comes last, on a floor line worked out from the horizon and the height.
 * The helpers draw single parts and rely on being called at the right moment, as boxes before the
 * vault door and carpet after the floor.
 */
import { Path2D } from "@napi-rs/canvas";
import { type Actor, act } from "../cast";
import { faded, mix } from "../kit/colour";
import { box, disc, polygon } from "../kit/curve";
import { drift } from "../kit/land";
import { glow, rays } from "../kit/light";
import { apart, radial, type Stage, vertical } from "../kit/stage";
import type { Palette } from "../palettes";
import { gear } from "../subjects/things";

export interface Indoors {
  cast?: readonly Actor[];
}

/**
 * Corridor, shaft and arches call this first, so anything their shapes leave open shows this one
 * colour.
 */
const ground = (stage: Stage, colour: string) => {
  stage.ctx.fillStyle = colour;
  stage.ctx.fillRect(0, 0, stage.w, stage.h);
};

/** A long hall seen from its middle, doors on both sides, light at its end. */
export function corridor(
  stage: Stage,
  palette: Palette,
  { cast = [], tiled = true }: Indoors & { tiled?: boolean },
) {
  const { ctx, cx, h, w, random } = stage;
  const eye = stage.horizon - h * 0.12;
  ground(stage, palette.dark);
  const steps = 17;
  // The longer side decides, so the first frame lies past the sides: at 1600 by 900 reach is 1520
  // and the frame extends 942 to each side of cx.
  const reach = Math.max(w, h) * 0.95;
  const frame = (depth: number) => {
    const size = reach / depth;
    return {
      left: cx - size * 0.62,
      right: cx + size * 0.62,
      top: eye - size * 0.5,
      foot: eye + size * 0.52,
    };
  };
  for (let at = 0; at < steps; at++) {
    // Depth grows by 0.62 a slice. The far frame of one is the near frame of the next, which keeps
    // the walls joined.
    const [near, far] = [frame(1 + at * 0.62), frame(1 + (at + 1) * 0.62)];
    const share = at / steps;
    const wall = mix(mix(palette.shade, palette.dark, 0.45), palette.haze, share ** 1.4 * 0.85);
    const side = (x1: number, x2: number, colour: string) => {
      ctx.fillStyle = colour;
      ctx.fill(polygon([x1, near.top], [x2, far.top], [x2, far.foot], [x1, near.foot]));
    };
    side(near.left, far.left, at % 2 ? wall : mix(wall, palette.dark, 0.12));
    side(near.right, far.right, at % 2 ? mix(wall, palette.dark, 0.22) : mix(wall, palette.dark, 0.32));
    ctx.fillStyle = mix(wall, palette.dark, 0.42);
    ctx.fill(
      polygon([near.left, near.top], [near.right, near.top], [far.right, far.top], [far.left, far.top]),
    );
    ctx.fillStyle = tiled && at % 2 ? mix(wall, palette.lit, 0.2) : mix(wall, palette.dark, 0.18);
    ctx.fill(
      polygon([near.left, near.foot], [near.right, near.foot], [far.right, far.foot], [far.left, far.foot]),
    );
    if (at % 3 === 1) {
      const lamp = random() < 0.82 ? palette.light : palette.shade;
      const half = (near.right - near.left) * 0.12;
      const halfFar = (far.right - far.left) * 0.12;
      const middle = (near.left + near.right) / 2;
      ctx.fillStyle = lamp;
      ctx.fill(
        polygon(
          [middle - half, near.top],
          [middle + half, near.top],
          [middle + halfFar, far.top],
          [middle - halfFar, far.top],
        ),
      );
      glow(stage, cx, near.top, half * 7, palette.glow, 0.3);
    }
    if (at % 3 === 2) {
      const door = (x1: number, x2: number) => {
        // Only the top corners are moved, to 70% of the wall's height; the lower ones stay on the
        // floor line of each frame.
        const rise = (foot: number, top: number) => foot - (foot - top) * 0.7;
        ctx.fillStyle = mix(wall, palette.dark, 0.55);
        ctx.fill(
          polygon(
            [x1, rise(near.foot, near.top)],
            [x2, rise(far.foot, far.top)],
            [x2, far.foot],
            [x1, near.foot],
          ),
        );
      };
      door(near.left, far.left);
      door(near.right, far.right);
    }
  }
  const end = frame(1 + steps * 0.62);
  ctx.fillStyle = palette.light;
  ctx.fillRect(end.left, end.top, end.right - end.left, end.foot - end.top);
  glow(stage, cx, eye, reach * 0.3, palette.glow, 0.85);
  const floor = frame(2.4);
  apart(ctx, () => {
    // Screen blending can only lighten, so the strip brightens the slices beneath without hiding
    // them, and it fades out at the lower edge.
    ctx.globalCompositeOperation = "screen";
    ctx.fillStyle = vertical(stage, end.foot, h, [
      [0, faded(palette.glow, 0.5)],
      [1, faded(palette.glow, 0)],
    ]);
    ctx.fill(
      polygon([end.left, end.foot], [end.right, end.foot], [cx + reach * 0.18, h], [cx - reach * 0.18, h]),
    );
  });
  act(stage, palette, floor.foot, cast);
}

/** Straight down a lift shaft: frame within frame, a light at the bottom. */
export function shaft(stage: Stage, palette: Palette, { cast = [] }: Indoors) {
  const { ctx, cx, horizon, w, h, random } = stage;
  const eye = horizon - h * 0.06;
  ground(stage, palette.dark);
  const reach = Math.max(w, h) * 1.05;
  const floors = 26;
  for (let at = 0; at < floors; at++) {
    // Each floor is 0.86 of the one before, turned 0.028 radians further and shifted by up to 7,
    // so the shaft twists: the last of 26 has turned by 0.7, about 40 degrees.
    const size = reach * 0.86 ** at;
    const turn = at * 0.028;
    apart(ctx, () => {
      ctx.translate(cx + Math.sin(at * 0.22) * 7, eye);
      ctx.rotate(turn);
      const share = at / floors;
      ctx.fillStyle = mix(
        mix(palette.shade, palette.dark, 0.62 - 0.3 * (at % 2)),
        palette.glow,
        share ** 2 * 0.75,
      );
      ctx.fillRect(-size * 0.62, -size * 0.62, size * 1.24, size * 1.24);
      ctx.strokeStyle = mix(palette.dark, palette.rim, 0.1 + share * 0.8);
      ctx.lineWidth = Math.max(0.8, size * 0.012);
      ctx.strokeRect(-size * 0.62, -size * 0.62, size * 1.24, size * 1.24);
      // Floors 1 to 21 get one lit opening, on a side chosen by quarter turns. It reaches from
      // -0.2 to at most 0.18 of size, so it stays on its side.
      if (at > 0 && at < floors - 4) {
        const side = Math.floor(random() * 4);
        ctx.rotate((side * Math.PI) / 2);
        ctx.fillStyle = faded(palette.windows, 0.25 + random() * 0.6);
        ctx.fillRect(-size * 0.2, -size * 0.6, size * (0.1 + random() * 0.28), size * 0.045);
      }
    });
  }
  // After 26 steps this is about 0.02 of reach. The square is twice that across and is larger than
  // the innermost frame, whose half width is about 0.014.
  const foot = reach * 0.86 ** floors;
  glow(stage, cx, eye, reach * 0.26, palette.glow, 0.9);
  ctx.fillStyle = palette.light;
  ctx.fillRect(cx - foot, eye - foot, foot * 2, foot * 2);
  rays(stage, cx, eye, palette.glow, 0.34, 18);
  ctx.strokeStyle = palette.dark;
  // Each cable starts above the picture at nine times its offset and closes in on the light: -14
  // goes from 126 left of cx to about 4.
  for (const [offset, width] of [
    [-14, 5],
    [9, 4],
  ] as const) {
    ctx.lineWidth = width;
    ctx.beginPath();
    ctx.moveTo(cx + offset * 9, -10);
    ctx.quadraticCurveTo(cx + offset * 2.5, eye * 0.5, cx + offset * 0.3, eye);
    ctx.stroke();
  }
  act(stage, palette, eye + 60, cast);
}

function archPath(x: number, foot: number, width: number, height: number) {
  const path = new Path2D();
  const spring = foot - height * 0.58;
  path.moveTo(x - width / 2, foot);
  path.lineTo(x - width / 2, spring);
  path.bezierCurveTo(
    x - width * 0.56,
    foot - height * 0.84,
    x - width * 0.14,
    foot - height * 0.9,
    x,
    foot - height,
  );
  path.bezierCurveTo(
    x + width * 0.14,
    foot - height * 0.9,
    x + width * 0.56,
    foot - height * 0.84,
    x + width / 2,
    spring,
  );
  path.lineTo(x + width / 2, foot);
  path.closePath();
  return path;
}

/** Courtyard behind courtyard, arch within arch, each a little lighter. */
export function arches(
  stage: Stage,
  palette: Palette,
  { cast = [], count = 9 }: Indoors & { count?: number },
) {
  const { ctx, cx, h, w, horizon } = stage;
  const foot = horizon + h * 0.2;
  ground(stage, mix(palette.dark, palette.shade, 0.3));
  // On tall pictures the height decides: 720 by 1280 gives 922 instead of 648.
  const widest = Math.max(w * 0.9, h * 0.72);
  for (let at = 0; at < count; at++) {
    // Runs from 0 for the nearest arch to 1 for the farthest and drives colour, line strength and
    // the height of the foot. A count of 1 would make it 0 / 0, so callers have to pass 2 or more.
    const share = at / (count - 1);
    const size = 0.8 ** at;
    const [width, height] = [widest * 0.86 * size, h * 1.04 * size];
    // Written with an underscore because ground is the helper above. The factor 1.5 puts the first
    // arch's foot below the picture, and 1 - share brings the last one to foot exactly.
    const ground_ = foot + (h - foot) * 1.5 * size * (1 - share);
    const opening = archPath(cx, ground_, width, height);
    const colour = mix(mix(palette.dark, palette.shade, 0.5), palette.haze, share ** 1.2);
    ctx.fillStyle = vertical(stage, ground_ - height, ground_, [
      [0, mix(colour, palette.dark, 0.25)],
      [0.7, colour],
      [1, mix(colour, palette.glow, 0.3 * share)],
    ]);
    ctx.fill(opening);
    ctx.strokeStyle = faded(palette.rim, 0.12 + share * 0.5);
    ctx.lineWidth = 5 * size + 0.6;
    ctx.stroke(opening);
    apart(ctx, () => {
      ctx.clip(opening);
      ctx.fillStyle = faded(palette.rim, 0.07 + share * 0.14);
      ctx.fill(
        polygon(
          [cx - width * 0.08, ground_ - height * 0.2],
          [cx + width * 0.08, ground_ - height * 0.2],
          [cx + width * 0.36, ground_],
          [cx - width * 0.36, ground_],
        ),
      );
    });
  }
  const small = 0.8 ** (count - 1);
  ctx.fillStyle = palette.light;
  ctx.fill(archPath(cx, foot + 4, widest * 0.5 * small, h * 0.62 * small));
  glow(stage, cx, foot - h * 0.1, h * 0.36, palette.glow, 0.8);
  act(stage, palette, foot + h * 0.1, cast);
}

/** A round vault door as a halo behind whoever sits before it. */
export function vault(stage: Stage, palette: Palette, { cast = [] }: Indoors) {
  const { ctx, cx, h, w, horizon } = stage;
  // The radius never passes 330, and on narrow pictures the door takes 92% of the width.
  const [y, radius] = [horizon - h * 0.16, Math.min(w * 0.46, 330)];
  ctx.fillStyle = radial(stage, cx, y, Math.max(w, h) * 0.72, [
    [0, palette.lit],
    [0.6, palette.shade],
    [1, palette.dark],
  ]);
  ctx.fillRect(0, 0, w, h);
  boxes(stage, palette, y);
  const ring = (size: number, from: string, to: string) => {
    const metal = ctx.createLinearGradient(cx - size, y - size, cx + size, y + size);
    metal.addColorStop(0, from);
    metal.addColorStop(0.5, to);
    metal.addColorStop(1, mix(from, to, 0.35));
    ctx.fillStyle = metal;
    ctx.fill(disc(cx, y, size));
  };
  // Three discs laid on one another leave rims between them. The bolts sit in the rim from 0.86 to
  // 0.93, centred at 0.895 and small enough to stay within it.
  ring(radius, palette.rim, palette.shade);
  ring(radius * 0.93, mix(palette.shade, palette.dark, 0.4), palette.shade);
  ring(radius * 0.86, palette.glow, palette.shade);
  for (let at = 0; at < 16; at++) {
    const angle = (at / 16) * Math.PI * 2;
    const [bx, by] = [cx + Math.cos(angle) * radius * 0.895, y + Math.sin(angle) * radius * 0.895];
    ctx.fillStyle = palette.rim;
    ctx.fill(disc(bx, by, radius * 0.026));
  }
  apart(ctx, () => {
    ctx.translate(cx, y);
    ctx.fillStyle = mix(palette.shade, palette.dark, 0.3);
    ctx.fill(gear(radius * 0.62, 24));
    ctx.fillStyle = palette.glow;
    ctx.fill(disc(0, 0, radius * 0.44));
    ctx.fillStyle = mix(palette.glow, palette.light, 0.5);
    ctx.fill(disc(0, 0, radius * 0.4));
    for (let at = 0; at < 5; at++) {
      // Rotations add up, 72 degrees a time, and the fifth ends upright. The hub is drawn after
      // the loop to cover the inner ends of the spokes.
      ctx.rotate((Math.PI * 2) / 5);
      ctx.fillStyle = palette.dark;
      ctx.fill(box(-5, -radius * 0.52, 10, radius * 0.5, 5));
      ctx.fill(disc(0, -radius * 0.52, 13));
    }
    ctx.fill(disc(0, 0, 26));
  });
  glow(stage, cx, y, radius * 1.7, palette.glow, 0.4);
  // Where the radius is more than 0.32 of h, the floor covers the foot of the door.
  const floor = horizon + h * 0.16;
  ctx.fillStyle = vertical(stage, floor, h, [
    [0, mix(palette.dark, palette.shade, 0.45)],
    [1, palette.dark],
  ]);
  ctx.fillRect(0, floor, w, h);
  carpet(stage, palette, floor);
  act(stage, palette, floor + 34, cast);
}

/** The wall of numbered boxes that a vault has. */
function boxes({ ctx, cx, w, h }: Stage, palette: Palette, y: number) {
  const [wide, tall] = [86, 52];
  for (let column = -Math.ceil(w / wide); column < w / wide; column++) {
    for (let row = -10; row < 12; row++) {
      const [left, top] = [cx + column * wide, y + row * tall];
      // The ranges overshoot, and this skips boxes outside the picture: with w 1280 and cx 640,
      // columns -8 to 7 remain of the 30 tried.
      if (left > w || left < -wide || top > h) continue;
      ctx.strokeStyle = faded(palette.dark, 0.3);
      ctx.lineWidth = 2;
      ctx.strokeRect(left + 3, top + 3, wide - 6, tall - 6);
      ctx.strokeStyle = faded(palette.rim, 0.14);
      ctx.lineWidth = 1;
      ctx.strokeRect(left + 5, top + 5, wide - 8, tall - 8);
      ctx.fillStyle = faded(palette.rim, 0.3);
      ctx.fill(disc(left + wide * 0.5, top + tall * 0.5, 3.6));
      ctx.fillRect(left + wide * 0.36, top + tall * 0.24, wide * 0.28, 2);
    }
  }
}

/** A long woven carpet, its borders running away from the viewer. */
function carpet({ ctx, cx, h }: Stage, palette: Palette, floor: number) {
  const depth = h - floor;
  const band = (from: number, to: number, colour: string) => {
    const [near, far] = [floor + depth * to, floor + depth * from];
    // Half the width, 330 at the wall and 520 at h. Being linear in y, it puts the ends of every
    // band on the same two slanting edges.
    const spread = (y: number) => 330 + ((y - floor) / depth) * 190;
    ctx.fillStyle = colour;
    ctx.fill(
      polygon(
        [cx - spread(far), far],
        [cx + spread(far), far],
        [cx + spread(near), near],
        [cx - spread(near), near],
      ),
    );
  };
  const [red, pale] = [mix(palette.shade, "#a8322f", 0.5), mix(palette.glow, palette.shade, 0.45)];
  band(0.04, 0.62, mix(red, palette.dark, 0.35));
  for (const [from, to] of [
    [0.08, 0.1],
    [0.16, 0.17],
    [0.5, 0.515],
    [0.56, 0.585],
  ] as const) {
    band(from, to, pale);
  }
  for (let at = -9; at <= 9; at++) {
    const x = cx + at * 40;
    // Halfway between the stripes that end at 0.17 and begin at 0.5. The outermost diamonds reach
    // 375 from cx, inside the half width of about 394 there.
    const y = floor + depth * 0.335;
    ctx.fillStyle = faded(pale, 0.75);
    ctx.fill(polygon([x, y - 17], [x + 15, y], [x, y + 17], [x - 15, y]));
    ctx.fillStyle = mix(red, palette.dark, 0.35);
    ctx.fill(polygon([x, y - 8], [x + 7, y], [x, y + 8], [x - 7, y]));
  }
}

/** A wall with the light of a window on it, and a table or a sill in front. */
export function room(
  stage: Stage,
  palette: Palette,
  {
    cast = [],
    panes = 3,
    table = true,
    radio,
  }: Indoors & { panes?: number; table?: boolean; radio?: boolean },
) {
  const { ctx, cx, h, w, horizon, light } = stage;
  // light sets the side: it multiplies the sideways offsets here, in the window's slant and in the
  // rays, so the three agree.
  ctx.fillStyle = radial(stage, cx + 120 * light, horizon - 220, Math.max(w, h) * 0.85, [
    [0, palette.lit],
    [0.5, mix(palette.lit, palette.shade, 0.6)],
    [1, mix(palette.shade, palette.dark, 0.6)],
  ]);
  ctx.fillRect(0, 0, w, h);
  apart(ctx, () => {
    ctx.globalCompositeOperation = "screen";
    // A canvas filter ignores the transform, so the blur is multiplied by stage.scale to keep its
    // size relative to the picture.
    ctx.filter = `blur(${3 * stage.scale}px)`;
    ctx.transform(1, -0.16 * light, 0.2 * light, 1, cx - 40 * light, horizon - 470);
    const [paneW, paneH] = [92, 128];
    for (let column = 0; column < panes; column++) {
      for (let row = 0; row < 3; row++) {
        ctx.fillStyle = faded(palette.light, 0.62 - row * 0.1);
        // Subtracting half the panes centres the window: with 3 panes the columns start at -156,
        // -52 and 52. Upper rows are brighter, 0.62, then 0.52 and 0.42.
        ctx.fillRect((column - panes / 2) * (paneW + 12), row * (paneH + 12), paneW, paneH);
      }
    }
  });
  drift(stage, { x: 0, y: 0, w, h: horizon }, 0.14);
  rays(stage, cx + 700 * light, -160, palette.light, 0.2, 12);
  const top = horizon + h * 0.1;
  if (table) {
    // The lighter colour fades within the first 5% of the depth and reads as the table's edge.
    ctx.fillStyle = vertical(stage, top, h, [
      [0, mix(palette.shade, palette.lit, 0.35)],
      [0.05, mix(palette.shade, palette.dark, 0.35)],
      [1, palette.dark],
    ]);
    ctx.fillRect(0, top, w, h);
  }
  // Drawn between table and cast, so it stands on the one and behind the other.
  if (radio) wireless(stage, palette, cx - 60, top + 18);
  act(stage, palette, top + 16, cast);
}

/** A radio of the old kind: walnut, cloth and one lit dial. */
function wireless(stage: Stage, palette: Palette, x: number, foot: number) {
  const { ctx } = stage;
  const [w, h] = [380, 230];
  const [left, top] = [x - w / 2, foot - h];
  ctx.fillStyle = vertical(stage, top, foot, [
    [0, mix(palette.shade, palette.lit, 0.55)],
    [1, mix(palette.shade, palette.dark, 0.5)],
  ]);
  ctx.fill(box(left, top, w, h, 34));
  ctx.fillStyle = mix(palette.lit, palette.light, 0.25);
  ctx.fill(box(left + 22, top + 24, 206, h - 52, 18));
  ctx.fillStyle = faded(palette.shade, 0.4);
  // Thirteen slats on a step of 15 end at 219, inside the cloth, which ends at 228.
  for (let slat = 0; slat < 13; slat++) ctx.fillRect(left + 34 + slat * 15, top + 34, 5, h - 72);
  glow(stage, left + 300, top + 74, 120, palette.windows, 0.8);
  ctx.fillStyle = mix(palette.windows, "#ffffff", 0.4);
  ctx.fill(box(left + 246, top + 30, 112, 86, 10));
  ctx.fillStyle = palette.shade;
  // Even marks are 20 long, odd ones 12; the needle drawn next stands at 309, between marks 4 and
  // 5 at 300 and 311.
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
  // Starts 4 inside the case so the aerial is joined to it, and ends 60 past its right side.
  ctx.moveTo(left + 330, top + 4);
  ctx.lineTo(left + 440, top - 210);
  ctx.stroke();
}
