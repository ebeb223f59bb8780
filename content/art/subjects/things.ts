/*
 * Builds the silhouettes of things as bare paths, without colour, light or place. The callers
 * decide whether to fill, stroke or clip with them. A shape is put together from outlines, limbs,
 * boxes and discs that overlap a little, so that joined parts show no gaps. Every call makes new
 * paths, and the same arguments give the same shape. Where parts need different colours, as with a
 * sail and its hull, they come as separate paths in shared coordinates.
 */
import { Path2D } from "@napi-rs/canvas";
import { box, disc, joined, limb, outline, pierced, polygon } from "../kit/curve";

/** Things stand on y 0 and are 100 high. */

/** The hull of a dhow with its high stern; about 150 long. */
export const hull = () =>
  outline([
    [-74, -26, 1],
    [-60, -18],
    [-20, -12],
    [24, -13],
    [56, -20],
    [84, -36, 1],
    [70, -14],
    [52, 0],
    [0, 3],
    [-50, 1],
    [-64, -8],
  ]);

/** Her two lateen sails, full of wind. */
export const sails = () => [
  outline([
    [-8, -106, 1],
    [16, -88],
    [34, -60],
    [48, -24, 1],
    [14, -20],
    [-22, -22, 1],
    [-20, -60],
  ]),
  outline([
    [-42, -80, 1],
    [-32, -62],
    [-26, -24, 1],
    [-46, -22],
    [-62, -25, 1],
    [-56, -52],
  ]),
];

/**
 * Two masts and the slanting yard, in the same coordinates as hull and sails, so the three fit
 * when drawn at one place. The feet at -14 and -18 come down to about the upper edge of the hull.
 * Kept apart from the sails so that wood and cloth can differ in colour.
 */
export const masts = () =>
  joined(
    limb([
      [2, -14, 2.4],
      [0, -112, 1.6],
    ]),
    limb([
      [-46, -18, 2],
      [-46, -84, 1.4],
    ]),
    limb([
      [-26, -22, 1.2],
      [-6, -110, 1.6],
      [2, -118, 0.8],
    ]),
  );

/** A small boat with an awning, as they cross a creek; 160 long. */
export const abra = () =>
  joined(
    outline([
      [-86, -24, 1],
      [-60, -14],
      [0, -10],
      [60, -14],
      [88, -28, 1],
      [70, -4],
      [40, 2],
      [-40, 2],
      [-72, -4],
    ]),
    box(-46, -46, 92, 4, 2),
    box(-42, -44, 2.4, 34),
    box(-14, -44, 2, 34),
    box(14, -44, 2, 34),
    box(40, -44, 2.4, 34),
    disc(-28, -24, 5, 1.2),
    disc(-4, -25, 5, 1.2),
    disc(24, -24, 5, 1.2),
    box(-34, -19, 12, 12, 4),
    box(-10, -20, 12, 12, 4),
    box(18, -19, 12, 12, 4),
  );

/**
 * The lean moves the crown sideways and bends the trunk: a fifth of it is reached at y -30, the
 * whole at -68. A negative value leans to the left.
 */
export function palm(lean = 6) {
  const [x, y] = [lean, -68];
  const fronds = Array.from({ length: 15 }, (_, at) => {
    // Fans the 15 fronds over 216 degrees, from 18 degrees below level on the right, straight up
    // at the eighth, to 18 degrees below level on the left.
    const angle = -Math.PI * (-0.1 + (at / 14) * 1.2);
    // Varies the length without chance, so the palm looks the same in every run: 27, 31.8, 36.6,
    // 29.4, 34.2, and then over again.
    const length = 27 + ((at * 7) % 5) * 2.4;
    const [dx, dy] = [Math.cos(angle) * length, Math.sin(angle) * length];
    // Each frond rises and then droops, since its height is damped and up to 12 is added towards
    // the tip. The upright one climbs to about -91 and ends near -71, just above the crown.
    return limb([
      [x, y, 1.2],
      [x + dx * 0.4, y + dy * 0.62, 4.6],
      [x + dx * 0.78, y + dy * 0.66 + 3, 4],
      [x + dx * 1.04, y + dy * 0.42 + 12, 0.6],
    ]);
  });
  const trunk = limb([
    [0, 0, 5.4],
    [lean * 0.2, -30, 3.6],
    [x, y, 3],
  ]);
  // The small disc covers the point where trunk and fronds meet.
  return joined(trunk, disc(x, y, 3.4), ...fronds);
}

/** A rock in the sea, 100 high and 420 long, its top flat enough to stand on. */
export const islet = () =>
  outline([
    [-210, 0, 1],
    [-186, -26],
    [-150, -34],
    [-128, -62],
    [-84, -70],
    [-52, -92],
    [10, -98],
    [62, -96],
    [92, -74],
    [128, -66],
    [150, -36],
    [184, -26],
    [212, 0, 1],
    [0, 12],
  ]);

/**
 * Tower, gallery, lamp room, roof and spike from the ground up. Each part begins slightly inside
 * the one below, such as the gallery, which ends at -71.6 while the tower stops at -72; keep that
 * overlap when changing a height.
 */
export const lighthouse = () =>
  joined(
    polygon([-11, 0], [-7, -72], [7, -72], [11, 0]),
    box(-10.5, -75, 21, 3.4, 1),
    box(-6, -88, 12, 14),
    polygon([-7.6, -88], [0, -97], [7.6, -88]),
    box(-0.6, -102, 1.2, 6),
  );

/**
 * The canopy and its pole as one path. The pole ends at y -28 and not on the ground, so whoever
 * places it decides what holds it.
 */
export function umbrella() {
  const path = new Path2D();
  path.moveTo(-34, -62);
  path.bezierCurveTo(-32, -92, 32, -92, 34, -62);
  // Six scallops, drawn back from right to left. Each is about 11.3 wide and arches up towards
  // -68, and the last ends at the starting point.
  path.quadraticCurveTo(28, -68, 22.6, -62);
  path.quadraticCurveTo(17, -68, 11.3, -62);
  path.quadraticCurveTo(5.6, -68, 0, -62);
  path.quadraticCurveTo(-5.6, -68, -11.3, -62);
  path.quadraticCurveTo(-17, -68, -22.6, -62);
  path.quadraticCurveTo(-28, -68, -34, -62);
  path.closePath();
  // The top of the canopy is at -84.5, so the pole, starting at -90, sticks out as a tip.
  return joined(path, box(-0.7, -90, 1.4, 62, 0.7));
}

/** A radio telescope that looks up to the right. */
export const dish = () =>
  joined(
    polygon([-20, 0], [-7, -46], [5, -46], [20, 0], [13, 0], [0, -30], [-13, 0]),
    box(-26, -3, 52, 3),
    outline([
      [-34, -90, 1],
      [-38, -70],
      [-28, -48],
      [-8, -34],
      [16, -32],
      [36, -40, 1],
      [18, -52],
      [-8, -70],
    ]),
    limb([
      [-24, -84, 1.3],
      [20, -92, 1.3],
    ]),
    limb([
      [28, -42, 1.3],
      [20, -92, 1.3],
    ]),
    disc(20, -92, 3.4),
  );

/** A lantern of pierced brass; its light is drawn by the scene. */
export const lantern = () =>
  joined(
    box(-1, -100, 2, 18),
    polygon([-5, -78], [0, -86], [5, -78]),
    outline([
      [-6, -78, 1],
      [6, -78, 1],
      [22, -50],
      [8, -16, 1],
      [-8, -16, 1],
      [-22, -50],
    ]),
    polygon([-9, -16], [9, -16], [5, -8], [0, 0], [-5, -8]),
  );

/**
 * Centred on the origin, unlike the things that stand on the ground, so callers move it to where
 * they need it.
 */
export function gear(radius: number, teeth: number) {
  const path = new Path2D();
  for (let at = 0; at < teeth * 4; at++) {
    // Four points make up a tooth. With 9 teeth there are 36 points, 10 degrees apart; the half
    // step back puts the first two at -5 and 5 degrees, so that a tooth is centred on angle 0.
    const angle = ((at - 0.5) / (teeth * 4)) * Math.PI * 2;
    // Two points on the rim, then two in the gap at 0.84 of the radius: for a radius of 6.4 the
    // gaps lie at about 5.4.
    const reach = at % 4 < 2 ? radius : radius * 0.84;
    const [x, y] = [Math.cos(angle) * reach, Math.sin(angle) * reach];
    if (at === 0) path.moveTo(x, y);
    else path.lineTo(x, y);
  }
  path.closePath();
  return path;
}

/** The key that winds up a toy. */
export const windUpKey = () =>
  pierced(
    joined(box(-3.5, -46, 7, 46, 2), disc(-19, -64, 21), disc(19, -64, 21)),
    disc(-20, -64, 9),
    disc(20, -64, 9),
  );

/** A car, loaded to the sky; 210 long. */
export const fullCar = () =>
  joined(
    outline([
      [-100, -22],
      [-98, -44],
      [-90, -52],
      [-70, -56],
      [-56, -82, 1],
      [44, -82, 1],
      [64, -54],
      [92, -48],
      [104, -38],
      [106, -20],
      [98, -14],
      [-94, -14],
    ]),
    disc(-58, -15, 17),
    disc(64, -15, 17),
    box(-58, -98, 36, 15, 3),
    box(-20, -104, 30, 21, 4),
    box(12, -95, 26, 12, 3),
    box(-46, -112, 40, 13, 5),
  );

/** A sand yacht: a board on three wheels under one patched sail; 120 long. */
export const sandYacht = () => ({
  hull: joined(
    outline([
      [-52, -20],
      [-40, -26],
      [30, -24],
      [62, -15],
      [30, -10],
      [-46, -10],
    ]),
    disc(-38, -8, 8),
    disc(52, -6, 6),
    limb([
      [4, -20, 2],
      [-2, -104, 1.6],
    ]),
  ),
  sail: outline([
    [-2, -102, 1],
    [-30, -76],
    [-50, -34, 1],
    [-20, -31],
    [2, -32, 1],
  ]),
});

/**
 * Mirrored around x 0: 48 wide at the rim, 28 at the waist, 40 at the belly and 34 at the foot.
 * The painters clip the tea to this path, so a change of shape carries over to it, while the level
 * of the tea is set there.
 */
export const teaGlass = () =>
  outline([
    [-24, -100, 1],
    [24, -100, 1],
    [20, -72],
    [14, -50],
    [20, -22],
    [17, 0, 1],
    [-17, 0, 1],
    [-20, -22],
    [-14, -50],
    [-20, -72],
  ]);

/** A valve radio with its grille and dial left out; 150 wide. */
export const radio = () => box(-75, -100, 150, 96, 16);
