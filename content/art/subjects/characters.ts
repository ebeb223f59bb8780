/*
 * Paints single subjects onto a stage: children, animals, a glass of tea and a ball. Each exported
 * function hands place a callback that draws in the subject's own units, with the ground at y 0
 * and up being negative. Paint goes on from back to front, so the order of the fills decides what
 * covers what. The children share child, which ends by calling face; the animals and the glass get
 * their silhouettes as paths from the imported modules and fill or clip with them. Fixed colours
 * give a subject its own look, while the palette ties some parts to the scene.
 */
import type { SKRSContext2D } from "@napi-rs/canvas";
import { faded, mix } from "../kit/colour";
import { box, disc, limb, outline } from "../kit/curve";
import { glow } from "../kit/light";
import { apart, type Place, place, type Stage } from "../kit/stage";
import type { Palette } from "../palettes";
import * as animals from "./animals";
import { gear, teaGlass as glass, windUpKey } from "./things";

/** Those with a face: the friends of the youngest viewers. They are 100 high, like every subject. */

interface Dress {
  skin: string;
  hair: string;
  cloth: string;
  /**
   * Legs and shoes are mixed from this colour too, so a change reaches further than the belt.
   */
  trim: string;
}

function face(ctx: SKRSContext2D, x: number, y: number, size: number, ink: string) {
  ctx.fillStyle = ink;
  for (const side of [-1, 1]) ctx.fill(disc(x + side * size * 0.36, y, size * 0.09, 1.5));
  ctx.strokeStyle = ink;
  ctx.lineWidth = size * 0.07;
  ctx.lineCap = "round";
  ctx.beginPath();
  // As y grows downwards, the sweep from 0.35 to PI - 0.35 passes through the bottom of the
  // circle, which makes a smile.
  ctx.arc(x, y + size * 0.16, size * 0.24, 0.35, Math.PI - 0.35);
  ctx.stroke();
  ctx.fillStyle = "rgba(240,110,100,0.45)";
  for (const side of [-1, 1]) ctx.fill(disc(x + side * size * 0.62, y + size * 0.26, size * 0.15, 0.7));
}

/**
 * Builds the figure from back to front: legs, arms, plait, clothes, belt, hair, skin of the face,
 * features. Each layer hides the ends of those before it, such as the shoulders at x 10 and -10
 * under the clothes, so a new part has to be put in at the right depth.
 */
function child(ctx: SKRSContext2D, { skin, hair, cloth, trim }: Dress, girl: boolean) {
  const part = (colour: string, path: ReturnType<typeof disc>) => {
    ctx.fillStyle = colour;
    ctx.fill(path);
  };
  const legs = mix(trim, "#20203a", 0.55);
  for (const side of [-1, 1]) {
    part(
      legs,
      limb([
        [side * 6, -34, 8],
        [side * 7, -14, 7],
        [side * 7, -5, 6],
      ]),
    );
    // The shoes reach from 1.5 to 14.5 on either side and end exactly on the ground, as -7 + 7 is
    // 0.
    part(mix(trim, "#ffffff", 0.2), box(side * 8 - 6.5, -7, 13, 7, 3.4));
  }
  // This arm is raised, its hand at -64 above the elbow at -54; the other one hangs down to -40.
  part(
    skin,
    limb([
      [10, -62, 6],
      [21, -54, 5.4],
      [28, -64, 5],
    ]),
  );
  part(
    skin,
    limb([
      [-10, -62, 6],
      [-18, -50, 5.4],
      [-22, -40, 5],
    ]),
  );
  // The plait comes before the clothes and the hair, so that its thick upper end disappears under
  // the head.
  if (girl) {
    part(
      hair,
      limb([
        [-8, -94, 12],
        [-22, -88, 11],
        [-29, -74, 8],
        [-31, -62, 3],
      ]),
    );
    part(trim, disc(-15, -93, 3.4));
  }
  part(
    cloth,
    outline(
      girl
        ? [
            [-8, -70],
            [8, -70],
            [11, -58],
            [19, -30],
            [0, -26],
            [-19, -30],
            [-11, -58],
          ]
        : [
            [-10, -69],
            [10, -69],
            [13, -56],
            [12.6, -30],
            [0, -28],
            [-12.6, -30],
            [-13, -56],
          ],
    ),
  );
  part(trim, box(girl ? -12 : -12.6, girl ? -52 : -42, girl ? 24 : 25.2, 4, 1));
  // A full disc behind the face. The face is 14 wide to each side and the hair 17.4, which leaves
  // a rim of hair showing.
  part(hair, disc(0, -87, 17.4, 1.02));
  part(
    skin,
    outline([
      [-14, -88],
      [-6, -93],
      [6, -95],
      [14, -88],
      [14, -78],
      [0, -69.6],
      [-14, -78],
    ]),
  );
  // Set 1 to the right of the middle, so the child seems to look slightly that way.
  face(ctx, 1, -82, 15, "#2a1a2e");
}

export function noora(stage: Stage, at: Place, palette: Palette) {
  place(stage, at, (ctx) => {
    // The child has to be finished first, because the cap is painted over the hair.
    child(ctx, { skin: "#d99a72", hair: "#2b1c2c", cloth: "#e8483f", trim: "#ffd45e" }, true);
    ctx.fillStyle = "#fdfaf0";
    ctx.fill(
      outline([
        [-17, -98],
        [-14, -108],
        [0, -113],
        [16, -108],
        [19, -98],
      ]),
    );
    ctx.fillStyle = mix(palette.deep, "#16324f", 0.5);
    // Runs from y -100.5 to -94.5 and so covers the lower edge of the cap at -98.
    ctx.fill(box(-17.4, -100.5, 36, 6, 2));
    ctx.fillStyle = "#ffd45e";
    ctx.fill(disc(2, -105, 3.4));
  });
}

/**
 * Takes no palette: all of his colours are fixed, whatever the scene.
 */
export function hamdoon(stage: Stage, at: Place) {
  place(stage, at, (ctx) =>
    child(ctx, { skin: "#c98a62", hair: "#241722", cloth: "#f6f1e4", trim: "#4fb0a8" }, false),
  );
}

export function mira(stage: Stage, at: Place) {
  place(stage, at, (ctx) => {
    apart(ctx, () => {
      // Moves the pivot to half height, turns, and moves back, so that the point (0, -50) stays
      // where it is. The turn of 0.34, about 19 degrees, tips the head to the right and swings the
      // feet some 17 units to the left.
      ctx.translate(0, -50);
      ctx.rotate(0.34);
      ctx.translate(0, 50);
      child(ctx, { skin: "#d39069", hair: "#26172a", cloth: "#ff9d4a", trim: "#ffe07a" }, true);
    });
  });
}

/** Zayna of the souk: brass all over, her key in her back. */
export function zayna(stage: Stage, at: Place, palette: Palette) {
  place(stage, at, (ctx) => {
    // The key goes first so that the body covers its near end. The child afterwards is drawn in
    // plain units again, which relies on apart undoing the shift, turn and scale.
    apart(ctx, () => {
      ctx.translate(-13, -46);
      // The key points up by itself; almost a quarter turn back makes it point left, out of her
      // back. At scale 0.36 its length of 85 becomes about 31.
      ctx.rotate(-1.5);
      ctx.scale(0.36, 0.36);
      ctx.fillStyle = "#8a5a2c";
      ctx.fill(windUpKey());
    });
    child(ctx, { skin: "#f0b45c", hair: "#a8632c", cloth: "#c9803a", trim: "#ffe3a0" }, true);
    ctx.fillStyle = faded(palette.dark, 0.55);
    ctx.save();
    // The gear is built around the origin, so it has to be moved to the belly.
    ctx.translate(0, -42);
    ctx.fill(gear(6.4, 9));
    ctx.restore();
  });
}

/** The whale that works by clockwork: plates, rivets, lit portholes. */
export function tinWhale(stage: Stage, at: Place, palette: Palette) {
  place(stage, at, (ctx) => {
    const body = animals.whale();
    // Drawn ahead of the body, which hides the foot of the key, and ahead of the clip below, which
    // would cut off all that stands above the back.
    apart(ctx, () => {
      ctx.translate(-28, -88);
      ctx.scale(0.5, 0.5);
      ctx.fillStyle = "#f2b33d";
      ctx.fill(windUpKey());
    });
    const tin = ctx.createLinearGradient(0, -100, 0, 20);
    tin.addColorStop(0, "#a9e3e6");
    tin.addColorStop(0.45, "#4ba7bd");
    tin.addColorStop(1, "#23607f");
    ctx.fillStyle = tin;
    ctx.fill(body);
    // Stays in force to the end of the callback. Belly, seams and face may therefore run past the
    // silhouette without showing outside it.
    ctx.clip(body);
    ctx.fillStyle = "#f4ead2";
    ctx.fill(
      outline([
        [136, -30],
        [96, -34],
        [40, -20],
        [-30, -16],
        [-70, -4],
        [0, 20],
        [120, 14],
      ]),
    );
    ctx.strokeStyle = "rgba(18,60,84,0.4)";
    ctx.lineWidth = 1;
    // Eleven seams, 21 apart, from x -95 to 115.
    for (let at_ = -5; at_ < 6; at_++) {
      const x = 10 + at_ * 21;
      ctx.beginPath();
      ctx.moveTo(x - 8, -104);
      ctx.quadraticCurveTo(x + 9, -56, x - 4, -14);
      ctx.stroke();
      ctx.fillStyle = "rgba(255,255,255,0.6)";
      // The square bends the row of rivets along with its seam: the middle one sits at x + 3, the
      // first and the last at x - 5.1.
      for (let rivet = 0; rivet < 7; rivet++)
        ctx.fill(disc(x + 3 - (rivet - 3) ** 2 * 0.9, -92 + rivet * 12, 1.1));
    }
    // Each porthole is a brass disc with a smaller lit one on top, which leaves a rim of 2.4.
    for (const x of [-18, 12, 42]) {
      ctx.fillStyle = "#8a5a2c";
      ctx.fill(disc(x, -56, 9.4));
      ctx.fillStyle = mix(palette.windows, "#ffcf5e", 0.5);
      ctx.fill(disc(x, -56, 7));
    }
    ctx.fillStyle = "#fdfaf0";
    ctx.fill(disc(92, -54, 8.4));
    ctx.fillStyle = "#16263a";
    ctx.fill(disc(94, -53, 5));
    ctx.fillStyle = "#ffffff";
    ctx.fill(disc(96, -55.4, 1.7));
    ctx.strokeStyle = "#16384f";
    ctx.lineWidth = 2;
    ctx.lineCap = "round";
    ctx.beginPath();
    ctx.moveTo(128, -36);
    ctx.quadraticCurveTo(106, -26, 84, -34);
    ctx.stroke();
    ctx.fillStyle = "rgba(240,110,100,0.4)";
    ctx.fill(disc(82, -41, 6, 0.7));
  });
}

/** A fish that carries its own lantern. */
export function lanternFish(stage: Stage, at: Place, palette: Palette) {
  // Stage units for one unit of the subject, which is 100 high.
  const unit = at.size / 100;
  // The glow is painted on the stage itself, outside place, so position and mirroring have to be
  // worked out by hand. With size 200 at (500, 800) the lamp is at (684, 616), or at x 316 if
  // mirrored. The 92s must agree with the lamp disc drawn below.
  const lamp = { x: at.x + 92 * unit * (at.mirrored ? -1 : 1), y: at.y - 92 * unit };
  // Comes before the fish, so the light lies behind it. The added 60 keeps the glow wide even
  // around a tiny fish.
  glow(stage, lamp.x, lamp.y, 150 * unit + 60, "#ffd98a", 0.95);
  place(stage, at, (ctx) => {
    const body = animals.lanternFish();
    const skin = ctx.createLinearGradient(0, -90, 0, 0);
    skin.addColorStop(0, "#ffd27a");
    skin.addColorStop(0.5, "#f0783f");
    skin.addColorStop(1, "#a83b58");
    ctx.strokeStyle = "#f0a04a";
    ctx.lineWidth = 2.4;
    ctx.beginPath();
    ctx.moveTo(30, -76);
    // The rod starts inside the body, which is filled later and hides that end; the lamp covers
    // the other.
    ctx.bezierCurveTo(40, -112, 78, -122, 92, -96);
    ctx.stroke();
    ctx.fillStyle = "#fff6cf";
    ctx.fill(disc(92, -92, 7));
    ctx.fillStyle = skin;
    ctx.fill(body);
    ctx.save();
    ctx.clip(body);
    ctx.strokeStyle = "rgba(120,30,60,0.28)";
    ctx.lineWidth = 1.2;
    for (let row = 0; row < 6; row++) {
      for (let column = 0; column < 8; column++) {
        ctx.beginPath();
        // Odd rows move by 5, half the column step of 10, so that the scales interlock.
        ctx.arc(-44 + column * 10 + (row % 2) * 5, -68 + row * 10, 5.4, -1.2, 1.2);
        ctx.stroke();
      }
    }
    // Lifts the clip, which was meant for the scales alone, before the eye and mouth are drawn.
    ctx.restore();
    ctx.fillStyle = "#fffaf0";
    ctx.fill(disc(40, -53, 9.4));
    ctx.fillStyle = "#2a1a3a";
    ctx.fill(disc(43, -52, 5.6));
    ctx.fillStyle = palette.light;
    ctx.fill(disc(45, -54.6, 1.9));
    ctx.strokeStyle = "#7a2448";
    ctx.lineWidth = 1.8;
    ctx.lineCap = "round";
    ctx.beginPath();
    ctx.arc(50, -39, 8, 0.7, 2.4);
    ctx.stroke();
  });
}

/** The goat that has just eaten a piece of the moon. */
export function moonGoat(stage: Stage, at: Place, palette: Palette) {
  place(stage, at, (ctx) => {
    const body = animals.goat();
    const wool = ctx.createLinearGradient(0, -100, 0, 0);
    wool.addColorStop(0, "#ffffff");
    wool.addColorStop(1, mix(palette.haze, "#ffffff", 0.35));
    ctx.fillStyle = wool;
    ctx.fill(body);
    ctx.fillStyle = "#ffd45e";
    // The widths fall from 5 to 1, so the golden curve on the head ends in a point.
    ctx.fill(
      limb([
        [40, -90, 5],
        [34, -102, 4],
        [23, -106, 2.6],
        [13, -101, 1],
      ]),
    );
    ctx.fillStyle = "#2a1a3a";
    ctx.fill(disc(47, -84, 2.4));
    ctx.fillStyle = "#e2558a";
    ctx.fill(disc(57, -77, 2));
    ctx.fillStyle = "#e8483f";
    ctx.fill(box(33, -67, 17, 4.6, 2));
    ctx.fillStyle = "#ffd45e";
    // The bell's top at -63.4 lies over the collar, which ends at -62.4, so the two hang together.
    ctx.fill(disc(43, -60, 3.4));
  });
}

/** A camel folded from paper. */
export function paperCamel(stage: Stage, at: Place, palette: Palette) {
  place(stage, at, (ctx) => {
    for (const { path, light } of animals.paperCamel()) {
      ctx.fillStyle = mix(palette.shade, palette.light, light);
      ctx.fill(path);
      // A thin line in the facet's own colour closes the hairline gaps that antialiasing leaves
      // between neighbouring facets.
      ctx.strokeStyle = ctx.fillStyle;
      ctx.lineWidth = 0.3;
      ctx.stroke(path);
    }
  });
}

/** Tea in a waisted glass, still steaming. */
export function teaGlass(stage: Stage, at: Place, palette: Palette) {
  place(stage, at, (ctx) => {
    const shape = glass();
    ctx.fillStyle = faded(palette.light, 0.28);
    ctx.fill(shape);
    // The clip lets a plain rectangle of tea take on the curve of the glass.
    ctx.save();
    ctx.clip(shape);
    const tea = ctx.createLinearGradient(-24, -80, 24, 0);
    tea.addColorStop(0, "#e08a2f");
    tea.addColorStop(0.5, "#b8501c");
    tea.addColorStop(1, "#6d2412");
    ctx.fillStyle = tea;
    // Wider than the glass on purpose. It runs from y -80 to -4, which leaves the top fifth empty
    // and a clear base.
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
    // Outline and saucer need the clip gone: it would halve the line and cut the saucer, 32 wide
    // to each side, down to the foot of the glass.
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
      // Opposite control points give each wisp an S shape. The first starts at x -8, is pulled
      // towards 4, then towards -20, and ends at 0.4.
      ctx.bezierCurveTo(x + sway, -126, x - sway, -146, x + sway * 0.7, -172);
      ctx.stroke();
    }
  });
}

export function football(stage: Stage, at: Place, palette: Palette) {
  place(stage, at, (ctx) => {
    const ball = disc(0, -50, 50);
    const leather = ctx.createRadialGradient(-18, -70, 5, 0, -50, 60);
    leather.addColorStop(0, "#ffffff");
    leather.addColorStop(1, mix("#ffffff", palette.shade, 0.5));
    ctx.fillStyle = leather;
    ctx.fill(ball);
    // The outer spots reach 43 + 13 = 56 from the middle of a ball of 50, so the clip cuts them
    // off at its edge.
    ctx.clip(ball);
    ctx.fillStyle = "#22202c";
    for (let spot = 0; spot < 6; spot++) {
      const angle = (spot / 5) * Math.PI * 2;
      // Spots 0 to 4 stand 72 degrees apart on a ring; the last is the larger one in the middle.
      const [x, y] = spot === 5 ? [0, -50] : [Math.cos(angle) * 43, -50 + Math.sin(angle) * 43];
      ctx.fill(disc(x, y, spot === 5 ? 15 : 13));
    }
  });
}
