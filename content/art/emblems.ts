/*
 * Builds the channel marks as paths and fills one at a chosen place and size. The table holds
 * functions, so a path is made anew for each drawing. Marks are composed by uniting shapes and
 * cutting holes, and the nesting matters: a hole affects only what was united before it. The
 * colour, opacity and blending are those already set on the context, so the caller sets them
 * first.
 */
import { Path2D, type SKRSContext2D } from "@napi-rs/canvas";
import { box, disc, joined, limb, outline, pierced, polygon } from "./kit/curve";
import { gear } from "./subjects/things";

const TURN = Math.PI * 2;

/**
 * Unites `count` shapes spaced evenly round the middle. The first angle is 0, which points right;
 * six shapes stand 60 degrees apart.
 */
function round(count: number, each: (angle: number, at: number) => Path2D): Path2D {
  return joined(...Array.from({ length: count }, (_, at) => each((at / count) * TURN, at)));
}

/**
 * The third number is the thickness, so the band swells from 1 at its ends to about 10. For y = 12
 * its middle line swings between 17 and 5.
 */
const wave = (y: number) =>
  limb([
    [-46, y + 5, 1],
    [-26, y - 7, 9],
    [-4, y + 5, 10],
    [18, y - 7, 9],
    [46, y + 5, 1],
  ]);

const shield = () =>
  outline([
    [0, -48, 1],
    [24, -40],
    [42, -40, 1],
    [41, -4],
    [26, 30],
    [0, 48, 1],
    [-26, 30],
    [-41, -4],
    [-42, -40, 1],
    [-24, -40],
  ]);

const star = (x: number, y: number, size: number) =>
  polygon(
    ...Array.from({ length: 8 }, (_, at): [number, number] => {
      // Even points are the tips and odd ones the notches, at 0.34 of the reach. The quarter turn
      // back puts the first tip on top: size 11 at (34, -36) starts at (34, -47).
      const [angle, reach] = [(at / 8) * TURN - Math.PI / 2, at % 2 ? size * 0.34 : size];
      return [x + Math.cos(angle) * reach, y + Math.sin(angle) * reach];
    }),
  );

/** The marks of the channels, 100 wide and high round the middle, by slug. */
export const EMBLEMS: Readonly<Record<string, () => Path2D>> = {
  sahil: () => joined(disc(0, -22, 19), wave(12), wave(32)),
  "sahil-news": () => joined(box(-46, -38, 92, 15, 7), wave(0), box(-46, 22, 58, 15, 7), disc(38, 30, 8)),
  "midan-1": () =>
    pierced(shield(), box(-6, -26, 12, 52, 2), polygon([-6, -26], [-18, -14], [-18, -4], [-6, -12])),
  "midan-2": () =>
    pierced(
      shield(),
      limb([
        [-14, -14, 9],
        [0, -25, 10],
        [13, -12, 10],
        [-4, 8, 10],
        [-15, 21, 9],
      ]),
      box(-16, 17, 32, 10, 2),
    ),
  // Two mirrored halves, with a gap of 6 between x = -3 and x = 3.
  riwaya: () =>
    joined(
      outline([
        [-3, -26, 1],
        [-24, -38],
        [-46, -34, 1],
        [-46, 30, 1],
        [-24, 26],
        [-3, 38, 1],
      ]),
      outline([
        [3, -26, 1],
        [24, -38],
        [46, -34, 1],
        [46, 30, 1],
        [24, 26],
        [3, 38, 1],
      ]),
    ),
  "silver-reel": () =>
    pierced(
      disc(0, 0, 47),
      disc(0, 0, 7),
      ...Array.from({ length: 5 }, (_, at) => {
        // Holes of radius 12 on a circle of 27 reach from 15 to 39, which leaves 8 to the centre
        // hole and 8 to the rim at 47.
        const angle = (at / 5) * TURN - Math.PI / 2;
        return disc(Math.cos(angle) * 27, Math.sin(angle) * 27, 12);
      }),
    ),
  lamma: () => round(7, (angle, at) => disc(Math.cos(angle) * 33, Math.sin(angle) * 33, at % 2 ? 12 : 15)),
  darb: () =>
    joined(
      disc(0, -14, 24),
      outline([
        [-8, 12, 1],
        [8, 12, 1],
        [46, 46, 1],
        [-46, 46, 1],
      ]),
    ),
  falak: () => {
    const ring = new Path2D();
    ring.ellipse(0, 0, 50, 15, -0.42, 0, TURN);
    const gap = new Path2D();
    gap.ellipse(0, 0, 41, 8.5, -0.42, 0, TURN);
    // The ring is pierced before the disc joins it. Cutting the gap afterwards would slice through
    // the disc as well.
    return joined(disc(0, 0, 28), pierced(ring, gap), star(34, -36, 11));
  },
  tannour: () =>
    pierced(
      outline([
        [4, -50, 1],
        [14, -24],
        [36, -6],
        [34, 28],
        [12, 47],
        [-14, 46],
        [-34, 24],
        [-30, -6],
        [-16, -14],
        [-8, -30],
      ]),
      outline([
        [2, 0, 1],
        [12, 16],
        [12, 32],
        [0, 40],
        [-13, 32],
        [-12, 16],
      ]),
    ),
  // Bars 7.4 wide every 12, centred on the middle line. The corner radius is half the width, which
  // makes the ends round.
  naghma: () =>
    joined(
      ...[20, 46, 76, 96, 62, 84, 40, 22].map((height, at) =>
        box(-47 + at * 12, -height / 2, 7.4, height, 3.7),
      ),
    ),
  // Each ellipse lies along its own angle, 24 out with a half-length of 24, so all six meet in the
  // middle and reach 48.
  khuyoot: () =>
    round(6, (angle) => {
      const loop = new Path2D();
      loop.ellipse(Math.cos(angle) * 24, Math.sin(angle) * 24, 24, 9, angle, 0, TURN);
      const hole = new Path2D();
      hole.ellipse(Math.cos(angle) * 24, Math.sin(angle) * 24, 18, 4.4, angle, 0, TURN);
      return pierced(loop, hole);
    }),
  zaatoor: () =>
    pierced(
      joined(
        disc(0, 10, 36),
        limb([
          [0, -22, 3],
          [-8, -40, 15],
          [-26, -48, 2],
        ]),
        limb([
          [0, -22, 3],
          [10, -42, 15],
          [28, -46, 2],
        ]),
      ),
      disc(-13, 4, 5.4),
      disc(13, 4, 5.4),
      outline([
        [-15, 18, 1],
        [0, 22],
        [15, 18, 1],
        [0, 34],
      ]),
    ),
  // The stripes are cut before the other discs join, so those stay whole. The boxes overrun the
  // body above and below to cut right through.
  nahla: () =>
    joined(
      pierced(disc(4, 12, 34, 0.74), box(-8, -20, 8, 66), box(10, -20, 8, 66)),
      disc(-10, -24, 17, 1.25),
      disc(16, -26, 17, 1.25),
      disc(-36, 10, 12),
    ),
};

/**
 * An unknown slug gets a gear instead of failing. The marks are 100 units wide, so size 250 scales
 * by 2.5; `restore` undoes the shift and scale.
 */
export function drawEmblem(ctx: SKRSContext2D, slug: string, x: number, y: number, size: number) {
  const path = (EMBLEMS[slug] ?? (() => gear(46, 12)))();
  ctx.save();
  ctx.translate(x, y);
  ctx.scale(size / 100, size / 100);
  ctx.fill(path);
  ctx.restore();
}
