/*
 * Paints a vault scene on a canvas strictly from back to front, because later fills cover earlier
 * ones: wall gradient, grid of boxes, round door, light, floor, carpet and finally the cast. The
 * door's centre and the floor line both derive from the horizon, and the two helpers receive them
 * so that wall and carpet line up with the door. Colours come from the palette, apart from one
 * fixed red mixed into the carpet.
 */
import { act, type Company } from "../cast";
import { faded, mix } from "../kit/colour";
import { box, disc, polygon } from "../kit/curve";
import { glow } from "../kit/light";
import { apart, radial, type Stage, vertical } from "../kit/stage";
import type { Palette } from "../palettes";
import { gear } from "../subjects/things";

/** A round vault door as a halo behind whoever sits before it. */
export function vault(stage: Stage, palette: Palette, { cast = [] }: Company) {
  const { ctx, cx, h, w, horizon } = stage;
  // The radius follows the width until the cap: w = 600 gives 276, while w = 1000 would give 460
  // and stays at 330.
  const [y, radius] = [horizon - h * 0.16, Math.min(w * 0.46, 330)];
  ctx.fillStyle = radial(stage, cx, y, Math.max(w, h) * 0.72, [
    [0, palette.lit],
    [0.6, palette.shade],
    [1, palette.dark],
  ]);
  ctx.fillRect(0, 0, w, h);
  boxes(stage, palette, y);
  // Each call fills a whole disc, so the sizes must shrink from call to call; what stays visible
  // of a larger disc is the rim around the next one.
  const ring = (size: number, from: string, to: string) => {
    const metal = ctx.createLinearGradient(cx - size, y - size, cx + size, y + size);
    metal.addColorStop(0, from);
    metal.addColorStop(0.5, to);
    metal.addColorStop(1, mix(from, to, 0.35));
    ctx.fillStyle = metal;
    ctx.fill(disc(cx, y, size));
  };
  ring(radius, palette.rim, palette.shade);
  ring(radius * 0.93, mix(palette.shade, palette.dark, 0.4), palette.shade);
  ring(radius * 0.86, palette.glow, palette.shade);
  // Sixteen bolts, 22.5 degrees apart. Their circle at 0.895 is midway between the discs of 0.93
  // and 0.86, and with a size of 0.026 they reach from 0.869 to 0.921, inside that band.
  for (let at = 0; at < 16; at++) {
    const angle = (at / 16) * Math.PI * 2;
    const [bx, by] = [cx + Math.cos(angle) * radius * 0.895, y + Math.sin(angle) * radius * 0.895];
    ctx.fillStyle = palette.rim;
    ctx.fill(disc(bx, by, radius * 0.026));
  }
  apart(ctx, () => {
    // From here the door's centre is the origin, which lets the spokes turn about it. The glow and
    // floor use canvas coordinates again, so this shift must not outlast the block.
    ctx.translate(cx, y);
    ctx.fillStyle = mix(palette.shade, palette.dark, 0.3);
    ctx.fill(gear(radius * 0.62, 24));
    ctx.fillStyle = palette.glow;
    ctx.fill(disc(0, 0, radius * 0.44));
    ctx.fillStyle = mix(palette.glow, palette.light, 0.5);
    ctx.fill(disc(0, 0, radius * 0.4));
    for (let at = 0; at < 5; at++) {
      // The turns add up, so the spokes stand at 72, 144, 216, 288 and 360 degrees. The hub comes
      // after the loop to cover their inner ends, and it keeps the dark fill set here.
      ctx.rotate((Math.PI * 2) / 5);
      ctx.fillStyle = palette.dark;
      ctx.fill(box(-5, -radius * 0.52, 10, radius * 0.5, 5));
      ctx.fill(disc(0, -radius * 0.52, 13));
    }
    ctx.fill(disc(0, 0, 26));
  });
  glow(stage, cx, y, radius * 1.7, palette.glow, 0.4);
  // The floor line is 0.32 h below the door's centre. With h = 900 that is 288, so a door of
  // radius 330 loses its lowest 42 pixels behind the floor.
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
  // Columns count outwards from cx and rows from the door's centre, so the grid moves with the
  // door. The range is generous, and the check below drops what falls outside: with w = 1000 and
  // cx = 500, columns -6 to 5 remain.
  for (let column = -Math.ceil(w / wide); column < w / wide; column++) {
    for (let row = -10; row < 12; row++) {
      const [left, top] = [cx + column * wide, y + row * tall];
      if (left > w || left < -wide || top > h) continue;
      ctx.strokeStyle = faded(palette.dark, 0.3);
      ctx.lineWidth = 2;
      ctx.strokeRect(left + 3, top + 3, wide - 6, tall - 6);
      ctx.strokeStyle = faded(palette.rim, 0.14);
      ctx.lineWidth = 1;
      // Both outlines end at the same right and bottom edge (3 + 80 = 5 + 78), so the pale one is
      // offset by 2 pixels only at the left and top, like a lit edge.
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
  // Takes its limits as fractions of the floor's depth, 0 at the wall and 1 at the bottom. Half
  // the width grows from 330 to 520 over that depth, so a band from 0.04 to 0.62 widens from 337.6
  // to 447.8. Stripes use the same formula and therefore meet the carpet's edges.
  const band = (from: number, to: number, colour: string) => {
    const [near, far] = [floor + depth * to, floor + depth * from];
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
  // Nineteen lozenges in the middle of the gap between the stripes at 0.17 and 0.5. The outermost
  // corners lie 375 from the centre, within the carpet's half width of about 394 there.
  for (let at = -9; at <= 9; at++) {
    const x = cx + at * 40;
    const y = floor + depth * 0.335;
    ctx.fillStyle = faded(pale, 0.75);
    ctx.fill(polygon([x, y - 17], [x + 15, y], [x, y + 17], [x - 15, y]));
    // The same mix as the carpet's ground, so the smaller lozenge looks like a hole in the pale
    // one.
    ctx.fillStyle = mix(red, palette.dark, 0.35);
    ctx.fill(polygon([x, y - 8], [x + 7, y], [x, y + 8], [x - 7, y]));
  }
}
