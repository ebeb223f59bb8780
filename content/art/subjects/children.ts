/*
 * Paints the four children onto a stage. Each exported function opens a callback through place and
 * calls child with its own colours; child stacks the body from back to front and leaves the
 * features to face. Whatever belongs to one child alone, such as a cap, a tilt or a key, is added
 * around that call, before it to lie behind the body and after it to lie in front.
 */
import type { SKRSContext2D } from "@napi-rs/canvas";
import { faded, mix } from "../kit/colour";
import { box, disc, limb, outline } from "../kit/curve";
import { apart, type Place, place, type Stage } from "../kit/stage";
import type { Palette } from "../palettes";
import { gear, windUpKey } from "./things";

/**
 * The four colours that tell one child from another; the shape differs only by the girl flag.
 */
interface Dress {
  skin: string;
  hair: string;
  cloth: string;
  trim: string;
}

/**
 * The place given is the middle between the eyes. Cheeks go 0.62 of size outwards and 0.26 down,
 * which at size 15 is 9.3 and 3.9.
 */
function face(ctx: SKRSContext2D, x: number, y: number, size: number, ink: string) {
  ctx.fillStyle = ink;
  for (const side of [-1, 1]) ctx.fill(disc(x + side * size * 0.36, y, size * 0.09, 1.5));
  ctx.strokeStyle = ink;
  ctx.lineWidth = size * 0.07;
  ctx.lineCap = "round";
  ctx.beginPath();
  ctx.arc(x, y + size * 0.16, size * 0.24, 0.35, Math.PI - 0.35);
  ctx.stroke();
  ctx.fillStyle = "rgba(240,110,100,0.45)";
  for (const side of [-1, 1]) ctx.fill(disc(x + side * size * 0.62, y + size * 0.26, size * 0.15, 0.7));
}

/**
 * Leaves its last fill and stroke settings on the context, so callers set their own colour before
 * they add anything.
 */
function child(ctx: SKRSContext2D, { skin, hair, cloth, trim }: Dress, girl: boolean) {
  const part = (colour: string, path: ReturnType<typeof disc>) => {
    ctx.fillStyle = colour;
    ctx.fill(path);
  };
  const legs = mix(trim, "#20203a", 0.55);
  // Mirrors each leg and shoe by the sign of x, so both sides stay alike when a number changes.
  for (const side of [-1, 1]) {
    part(
      legs,
      limb([
        [side * 6, -34, 8],
        [side * 7, -14, 7],
        [side * 7, -5, 6],
      ]),
    );
    part(mix(trim, "#ffffff", 0.2), box(side * 8 - 6.5, -7, 13, 7, 3.4));
  }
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
  // The boy's belt is 25.2 wide to match the hem of his clothes at 12.6 to each side; the girl's
  // sits higher, at her waist.
  part(trim, box(girl ? -12 : -12.6, girl ? -52 : -42, girl ? 24 : 25.2, 4, 1));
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
  face(ctx, 1, -82, 15, "#2a1a2e");
}

export function noora(stage: Stage, at: Place, palette: Palette) {
  place(stage, at, (ctx) => {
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
    // Laid over the bottom of the cap, which it hides; the badge above ends at -101.6, just clear
    // of it.
    ctx.fill(box(-17.4, -100.5, 36, 6, 2));
    ctx.fillStyle = "#ffd45e";
    ctx.fill(disc(2, -105, 3.4));
  });
}

export function hamdoon(stage: Stage, at: Place) {
  place(stage, at, (ctx) =>
    child(ctx, { skin: "#c98a62", hair: "#241722", cloth: "#f6f1e4", trim: "#4fb0a8" }, false),
  );
}

export function mira(stage: Stage, at: Place) {
  place(stage, at, (ctx) => {
    apart(ctx, () => {
      // These three calls turn the child around (0, -50) instead of around the feet, so she seems
      // to float or leap.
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
    // Behind the body, so that only the bows and part of the shaft show.
    apart(ctx, () => {
      ctx.translate(-13, -46);
      ctx.rotate(-1.5);
      ctx.scale(0.36, 0.36);
      ctx.fillStyle = "#8a5a2c";
      ctx.fill(windUpKey());
    });
    child(ctx, { skin: "#f0b45c", hair: "#a8632c", cloth: "#c9803a", trim: "#ffe3a0" }, true);
    ctx.fillStyle = faded(palette.dark, 0.55);
    ctx.save();
    // Puts the gear, whose centre is the origin, over the belt's middle; it must follow child or
    // the clothes would cover it.
    ctx.translate(0, -42);
    ctx.fill(gear(6.4, 9));
    ctx.restore();
  });
}
