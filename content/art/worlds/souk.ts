/*
 * Layers an alley from the glowing sky forwards: wheels, walls, ground, lanterns, cast, and
 * blurred lights over the upper part. Depth comes from a near value between 0 and 1 that sets the
 * spread, size and colour of the walls and their doors. Walls are painted from far to near, so
 * each pair overlaps the one behind it.
 */
import { act, type Company, outlineOf } from "../cast";
import { faded, mix } from "../kit/colour";
import { box, disc, polygon } from "../kit/curve";
import { bokeh, glow } from "../kit/light";
import { apart, place, radial, type Stage, vertical } from "../kit/stage";
import type { Palette } from "../palettes";
import { gear } from "../subjects/things";

/** An alley of shutters under strings of lanterns, wheels turning above it. */
export function souk(stage: Stage, palette: Palette, { cast = [] }: Company) {
  const { ctx, cx, w, h, horizon, random } = stage;
  ctx.fillStyle = radial(stage, cx, horizon - 120, Math.max(w, h) * 0.8, [
    [0, palette.light],
    [0.12, palette.glow],
    [0.45, palette.lit],
    [0.8, palette.shade],
    [1, palette.dark],
  ]);
  ctx.fillRect(0, 0, w, h);
  for (let at = 0; at < 9; at++) {
    const side = at % 2 ? 1 : -1;
    apart(ctx, () => {
      // Wheels alternate between left and right and keep at least 150 points from the middle,
      // measured at their hubs.
      ctx.translate(cx + side * (150 + random() * 460), horizon - 470 + random() * 330);
      ctx.rotate(random());
      const size = 54 + random() * 96;
      ctx.fillStyle = faded(mix(palette.shade, palette.glow, 0.35), 0.75);
      ctx.fill(gear(size, 10 + (at % 4) * 3));
      ctx.fillStyle = faded(palette.glow, 0.55);
      ctx.fill(disc(0, 0, size * 0.46));
    });
  }
  const rows = 5;
  for (let at = 0; at < rows; at++) {
    const near = at / (rows - 1);
    // Powers above 1 bunch the far walls together as perspective does. On a stage 1000 wide, the
    // middle pair stands about 305 points from the centre, where even steps would give 400.
    const half = 120 + near ** 1.6 * Math.max(w * 0.56, 480);
    const foot = horizon + 40 + near ** 1.8 * (h - horizon);
    const colour = mix(mix(palette.lit, palette.shade, 0.5), palette.dark, near * 0.9);
    for (const side of [-1, 1]) {
      const x = cx + side * half;
      // The inner edge of the wall is x, and its 900 points always run outwards from there.
      const wall = side > 0 ? x : x - 900;
      ctx.fillStyle = colour;
      ctx.fillRect(wall, 0, 900, foot);
      const door = 46 + near * 120;
      ctx.fillStyle = faded(palette.windows, 0.65 - near * 0.25);
      ctx.fill(
        box(
          x + side * (18 + near * 30) - (side < 0 ? door : 0),
          foot - door * 2.1,
          door,
          door * 1.9,
          door * 0.5,
        ),
      );
      ctx.fillStyle = mix(palette.glow, palette.shade, 0.3 + 0.3 * (at % 2));
      // The minus sign points the awning inwards, over the alley.
      const awning = x + side * -34;
      ctx.fill(
        polygon(
          [x, foot - door * 2.5],
          [awning, foot - door * 2.15],
          [awning, foot - door * 2.05],
          [x, foot - door * 2.2],
        ),
      );
    }
  }
  ctx.fillStyle = vertical(stage, horizon + 40, h, [
    [0, mix(palette.glow, palette.lit, 0.5)],
    [0.35, palette.shade],
    [1, palette.dark],
  ]);
  // The far end is 126 points to each side, 6 more than the farthest walls, so no gap opens
  // between ground and wall.
  ctx.fill(polygon([cx - 126, horizon + 40], [cx + 126, horizon + 40], [cx + w, h], [cx - w, h]));
  for (let at = 0; at < 11; at++) {
    const near = (at % 4) / 3;
    // The heights are worked out from the index and not drawn at random, so they stay the same for
    // every seed. Lanterns 0, 1 and 2 get offsets of 0, 73 and 146 before the near term is added.
    const [x, y] = [cx + (at - 5) * (86 + near * 30), 70 + ((at * 73) % 150) + near * 60];
    ctx.strokeStyle = faded(palette.dark, 0.7);
    ctx.lineWidth = 1.6;
    ctx.beginPath();
    ctx.moveTo(x, -10);
    ctx.lineTo(x, y);
    ctx.stroke();
    glow(stage, x, y + 46, 120, palette.windows, 0.6);
    // The foot is at y + 90 and the height 92, so the top reaches just past the end of the cord.
    place(stage, { x, y: y + 90, size: 92 }, (local) => {
      local.fillStyle = mix(palette.windows, "#ffffff", 0.3);
      local.fill(outlineOf("lantern"));
      local.lineWidth = 1.6;
      local.strokeStyle = mix(palette.shade, palette.dark, 0.4);
      local.stroke(outlineOf("lantern"));
    });
  }
  glow(stage, cx, horizon + 60, 330, palette.light, 0.35);
  act(stage, palette, horizon + (h - horizon) * 0.34, cast);
  bokeh(stage, { x: 0, y: 0, w, h: horizon }, [palette.windows], 26, 12);
}
