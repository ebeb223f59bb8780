/*
 * Paints five settings, a guesthouse, a lantern-lit alley, a glass dome, an office and a pitch,
 * each by one exported function that works from background to foreground. Gradients, boxes and
 * silhouettes go straight onto the stage's canvas, so a later step hides an earlier one. The
 * functions share the horizon and cx as anchors, and act paints the cast at the depth chosen by
 * each scene. Clips and moved origins are kept inside apart or place callbacks, because left in
 * force they would affect the layers that follow.
 */
import { type Actor, act, outlineOf } from "../cast";
import { skyline } from "../kit/city";
import { faded, mix } from "../kit/colour";
import { box, disc, polygon } from "../kit/curve";
import { haze, ridge } from "../kit/land";
import { bokeh, glow, rays } from "../kit/light";
import { clouds, stars } from "../kit/sky";
import { apart, place, radial, type Stage, vertical } from "../kit/stage";
import type { Palette } from "../palettes";
import { gear } from "../subjects/things";

/**
 * The cast may be left out; the scenes then pass an empty list to act.
 */
export interface Place {
  cast?: readonly Actor[];
}

/**
 * Spreads the sky colours evenly from the top of the canvas to foot, so three colours land at 0,
 * 0.5 and 1. It needs at least two colours, since the division is by the count less one. The fill
 * covers the whole canvas and has to come first.
 */
function backdrop(stage: Stage, palette: Palette, foot = stage.horizon) {
  const { ctx, w, h } = stage;
  const last = palette.sky.length - 1;
  ctx.fillStyle = vertical(
    stage,
    0,
    foot,
    palette.sky.map((colour, at) => [at / last, colour] as const),
  );
  ctx.fillRect(0, 0, w, h);
}

/** A guesthouse at nightfall, somebody in every window. */
export function house(stage: Stage, palette: Palette, { cast = [] }: Place) {
  const { ctx, cx, w, h, horizon } = stage;
  backdrop(stage, palette);
  stars(stage, 90);
  clouds(stage, { colour: palette.haze, opacity: 0.35 });
  ridge(stage, { y: horizon - 20, height: 80, span: 220, colour: mix(palette.shade, palette.haze, 0.4) });
  glow(stage, cx, horizon - 190, 560, palette.windows, 0.42);
  const [left, top, wide, tall] = [cx - 290, horizon - 420, 580, 520];
  ctx.fillStyle = vertical(stage, top, top + tall, [
    [0, mix(palette.lit, palette.shade, 0.35)],
    [1, mix(palette.shade, palette.dark, 0.2)],
  ]);
  ctx.fill(box(left, top, wide, tall, 10));
  ctx.fill(box(left - 12, top - 14, wide + 24, 22, 4));
  // Teeth are 22 wide at steps of 39. The last starts at 550 and ends at 572, inside the width of
  // 580, and their lower ends overlap the cornice.
  for (let tooth = 0; tooth < 15; tooth++) ctx.fill(box(left + 4 + tooth * 39, top - 38, 22, 30, 3));
  ctx.fillStyle = faded(palette.dark, 0.24);
  ctx.fillRect(left, top + 250, wide, 14);
  for (let column = 0; column < 4; column++) {
    for (let row = 0; row < 2; row++) {
      // Window centres fall at 78, 219, 360 and 501 across the wall, leaving almost equal margins.
      // The rows start at 66 and 292, so the upper one ends at 200, clear of the ledge at 250.
      const [x, y] = [left + 78 + column * 141, top + 66 + row * 226];
      window_(stage, palette, x, y, column + row * 4);
    }
  }
  facade(stage, palette, { left, top, wide, tall });
  for (const side of [-1, 1]) {
    // Palms are rooted at horizon + 120 and painted before the ground, which covers the lowest
    // part of their trunks.
    place(stage, { x: cx + side * 372, y: horizon + 120, size: 420, mirrored: side < 0 }, (local) => {
      local.fillStyle = palette.dark;
      local.fill(outlineOf("palm"));
    });
  }
  ctx.fillStyle = vertical(stage, horizon + 96, h, [
    [0, mix(palette.dark, palette.shade, 0.5)],
    [1, palette.dark],
  ]);
  ctx.fillRect(0, horizon + 98, w, h);
  glow(stage, cx, horizon + 110, 420, palette.windows, 0.3);
  garden(stage, palette);
  act(stage, palette, horizon + 150, cast);
}

/** The door, its lamps, the vine over one corner and the weathered plaster. */
function facade(
  stage: Stage,
  palette: Palette,
  at: { left: number; top: number; wide: number; tall: number },
) {
  const { ctx, cx, random } = stage;
  const foot = at.top + at.tall;
  // The marks fall anywhere on the wall, windows included, because the windows are already
  // painted. One in three uses the rim colour and the others the dark one, at an opacity of 0.05
  // to 0.12.
  for (let crack = 0; crack < 70; crack++) {
    ctx.fillStyle = faded(crack % 3 ? palette.dark : palette.rim, 0.05 + random() * 0.07);
    ctx.fillRect(
      at.left + random() * at.wide,
      at.top + random() * at.tall,
      8 + random() * 60,
      2 + random() * 3,
    );
  }
  ctx.fillStyle = mix(palette.shade, palette.dark, 0.45);
  ctx.fill(box(cx - 36, foot - 112, 72, 112, 30));
  ctx.fillStyle = faded(palette.windows, 0.9);
  ctx.fill(box(cx - 27, foot - 103, 54, 24, 14));
  for (const side of [-1, 1]) {
    const [x, y] = [cx + side * 62, foot - 86];
    glow(stage, x, y, 84, palette.windows, 0.8);
    ctx.fillStyle = mix(palette.windows, "#ffffff", 0.5);
    ctx.fill(box(x - 6, y - 11, 12, 22, 5));
  }
  // Scatters the vine from the top left corner. The power of 1.7 crowds leaves towards the left
  // edge, and the spread narrows from 190 at the top to about 105 at the bottom. A draw of 0.5
  // gives about 58 before narrowing, so the leaf sits 50 right of the wall's edge at the top but
  // only 24 at the bottom.
  for (let leaf = 0; leaf < 620; leaf++) {
    const down = random();
    const x = at.left - 8 + random() ** 1.7 * 190 * (1 - down * 0.45);
    const y = at.top - 26 + down * 330 + random() * 26;
    const flower = random() < 0.3;
    ctx.fillStyle = flower
      ? mix("#e2558a", palette.haze, random() * 0.3)
      : mix(palette.shade, palette.dark, random() * 0.8);
    ctx.fill(disc(x, y, 2.6 + random() * 4.6, 0.8));
  }
}

/** Pots along the wall, lamps on a string, a lit path to the viewer. */
function garden(stage: Stage, palette: Palette) {
  const { ctx, cx, h, horizon, random } = stage;
  // The same line at which house starts its ground; pots and path float or sink if only one of the
  // two is moved.
  const ground = horizon + 98;
  ctx.fillStyle = vertical(stage, ground, h, [
    [0, faded(palette.windows, 0.5)],
    [1, faded(palette.windows, 0)],
  ]);
  // The path widens from 68 at the wall, about the width of the door, to 480 at the bottom, while
  // its light fades to nothing.
  ctx.fill(polygon([cx - 34, ground], [cx + 34, ground], [cx + 240, h], [cx - 240, h]));
  for (const x of [-262, -214, -122, 124, 206, 258]) {
    const size = 26 + random() * 14;
    ctx.fillStyle = mix(palette.lit, "#b5603c", 0.6);
    // Each pot is as wide as its size at the rim and two thirds of that at the foot, and reaches 6
    // below the ground line. The leaves follow, so they overhang the rim.
    ctx.fill(
      polygon(
        [cx + x - size / 2, ground - size],
        [cx + x + size / 2, ground - size],
        [cx + x + size / 3, ground + 6],
        [cx + x - size / 3, ground + 6],
      ),
    );
    for (let leaf = 0; leaf < 26; leaf++) {
      ctx.fillStyle = mix(palette.shade, palette.lit, random() * 0.7);
      ctx.fill(
        disc(cx + x + (random() - 0.5) * size * 1.5, ground - size - random() * size * 1.3, 4 + random() * 4),
      );
    }
  }
  const from = [cx - 372, horizon - 172] as const;
  const lamps = 17;
  ctx.strokeStyle = faded(palette.dark, 0.6);
  ctx.lineWidth = 1.6;
  ctx.beginPath();
  ctx.moveTo(from[0], from[1]);
  ctx.quadraticCurveTo(cx, from[1] + 230, cx + 372, from[1]);
  ctx.stroke();
  // Starts at 1 and stops before 17, which gives 16 bulbs and none at the fixing points.
  for (let at = 1; at < lamps; at++) {
    const share = at / lamps;
    const x = from[0] + share * 744;
    // This is the wire's own curve: a control point 230 lower gives a sag of 2 * 230 * share * (1
    // - share), and x runs evenly because the control point is midway. Near the middle that is
    // about 115, plus 6 to hang the bulb below the wire. Changing the 230 or the ends of the wire
    // means changing this too.
    const y = from[1] + 460 * share * (1 - share) + 6;
    glow(stage, x, y, 34, palette.windows, 0.8);
    ctx.fillStyle = "#fffbe6";
    ctx.fill(disc(x, y, 3.6));
  }
}

/**
 * Takes x as the middle of the window and y as its top. The arch is built once and used for the
 * fill, the clip and the frame, so the three outlines agree.
 */
function window_(stage: Stage, palette: Palette, x: number, y: number, which: number) {
  const { ctx } = stage;
  const [w, h] = [78, 134];
  const arch = box(x - w / 2, y, w, h, 38);
  glow(stage, x, y + h / 2, 130, palette.windows, 0.45);
  ctx.fillStyle = vertical(stage, y, y + h, [
    [0, mix(palette.windows, "#ffffff", 0.45)],
    [1, mix(palette.windows, palette.glow, 0.4)],
  ]);
  ctx.fill(arch);
  apart(ctx, () => {
    ctx.clip(arch);
    ctx.fillStyle = faded(palette.shade, 0.85);
    // Of the eight windows, 2 and 5 get a small still life on a table and the other six a figure.
    // Window 1 alone gets the "woman" outline.
    if (which % 3 !== 2) {
      // Odd windows are shifted right and flipped by the negative scale, even ones shifted left.
      // Translating before scaling keeps the 8 and 52 in canvas units. The origin lies 52 below
      // the opening, so the clip cuts the figure off at the sill.
      ctx.translate(x + (which % 2 ? 8 : -8), y + h + 52);
      ctx.scale(which % 2 ? -1.42 : 1.42, 1.42);
      ctx.fill(outlineOf(which % 4 === 1 ? "woman" : "stillWoman"));
    } else {
      ctx.fillRect(x - w / 2, y + h - 34, w, 4);
      ctx.fill(disc(x, y + h - 44, 12));
      ctx.fill(box(x - 20, y + h - 60, 8, 26, 3));
    }
  });
  ctx.strokeStyle = mix(palette.shade, palette.dark, 0.3);
  ctx.lineWidth = 5;
  // Stroked after the clip has been left, so the frame keeps its full width instead of losing the
  // outer half.
  ctx.stroke(arch);
  ctx.fillStyle = ctx.strokeStyle;
  ctx.fillRect(x - w / 2 - 8, y + h - 3, w + 16, 8);
}

/** An alley of shutters under strings of lanterns, wheels turning above it. */
export function souk(stage: Stage, palette: Palette, { cast = [] }: Place) {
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
    // Moving and turning the origin inside apart gives each gear a fresh start; otherwise the
    // offsets would add up from one to the next.
    apart(ctx, () => {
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
    // Half the alley's width at this row. It grows from 120 at the back to 725 at the front when w
    // is 1080; the power above 1 keeps the far rows close together, at about 320 for the middle
    // one.
    const half = 120 + near ** 1.6 * Math.max(w * 0.56, 480);
    const foot = horizon + 40 + near ** 1.8 * (h - horizon);
    const colour = mix(mix(palette.lit, palette.shade, 0.5), palette.dark, near * 0.9);
    for (const side of [-1, 1]) {
      const x = cx + side * half;
      // A rectangle is given by its left edge, so the left wall has to start 900 before its inner
      // edge, while the right wall starts on it. The doorway below is moved by its own width on
      // the left for the same reason.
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
      // Always 34 towards the middle of the alley: x - 34 on the right and x + 34 on the left.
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
  // The floor covers the feet of the walls. At the back it reaches 126 to either side, 6 past the
  // farthest walls, which closes the corner.
  ctx.fill(polygon([cx - 126, horizon + 40], [cx + 126, horizon + 40], [cx + w, h], [cx - w, h]));
  for (let at = 0; at < 11; at++) {
    const near = (at % 4) / 3;
    // Both terms cycle without random numbers, so the lanterns keep their places. For at 4, near
    // is 0 and 292 % 150 is 142, which gives x = cx - 86 and y = 212.
    const [x, y] = [cx + (at - 5) * (86 + near * 30), 70 + ((at * 73) % 150) + near * 60];
    ctx.strokeStyle = faded(palette.dark, 0.7);
    ctx.lineWidth = 1.6;
    ctx.beginPath();
    // The cord begins above the canvas so that its upper end is out of sight.
    ctx.moveTo(x, -10);
    ctx.lineTo(x, y);
    ctx.stroke();
    glow(stage, x, y + 46, 120, palette.windows, 0.6);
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

/** A city and its gardens under glass, the desert outside. */
export function dome(stage: Stage, palette: Palette, { cast = [] }: Place) {
  const { ctx, cx, w, h, horizon, light } = stage;
  backdrop(stage, palette);
  stars(stage, 160);
  glow(stage, cx, horizon - 90, 640, palette.glow, 0.55);
  ridge(stage, {
    y: horizon - 24,
    height: 110,
    span: 190,
    colour: mix(palette.shade, palette.haze, 0.25),
    rugged: true,
  });
  const radius = 372;
  const bubble = disc(cx, horizon + 60, radius);
  apart(ctx, () => {
    ctx.beginPath();
    ctx.rect(0, 0, w, horizon + 18);
    ctx.clip();
    // A second clip intersects with the first, leaving just the part of the circle above horizon +
    // 18.
    ctx.clip(bubble);
    ctx.fillStyle = vertical(stage, horizon - radius, horizon, [
      [0, mix(palette.glow, palette.shade, 0.45)],
      [1, mix(palette.light, palette.glow, 0.35)],
    ]);
    ctx.fillRect(0, 0, w, h);
    for (const [at, far] of [0.55, 0.2].entries()) {
      const colour = mix(palette.deep, palette.glow, far);
      skyline(stage, {
        base: horizon + 20,
        height: 330 - at * 110,
        colour,
        foot: mix(colour, palette.light, 0.35),
        windows: palette.windows,
        lit: 0.3,
        seed: `dome ${at}`,
        size: 36 + at * 8,
        ...(at === 0 && { landmark: { x: cx + 20, height: 0.95 } }),
      });
    }
    for (let at = 0; at < 13; at++) {
      // Thirteen trees run from cx - 330 to cx + 330. Their sizes vary by remainder, 80, 117, 104,
      // 91 and so on, and every third one leans.
      place(stage, { x: cx - 330 + at * 55, y: horizon + 22, size: 80 + ((at * 37) % 50) }, (local) => {
        local.fillStyle = palette.dark;
        local.fill(outlineOf(at % 3 ? "palm" : "leaningPalm"));
      });
    }
  });
  // A separate block, as a clip can't be widened again. Only the ground cut applies here, so
  // strokes on the outer rim keep their full width.
  apart(ctx, () => {
    ctx.beginPath();
    ctx.rect(0, 0, w, horizon + 18);
    ctx.clip();
    ctx.strokeStyle = faded(palette.rim, 0.55);
    ctx.lineWidth = 2;
    // The cosine narrows the ellipses towards the middle, as lines of longitude do: 372, 344, 263,
    // 142 and 0. Steps 5 to 8 go back through the same radii, so those ribs are stroked twice. The
    // absolute value is required because canvas rejects a negative radius.
    for (let at = 0; at <= 8; at++) {
      ctx.beginPath();
      ctx.ellipse(
        cx,
        horizon + 60,
        Math.abs(radius * Math.cos((at / 8) * Math.PI)),
        radius,
        0,
        0,
        Math.PI * 2,
      );
      ctx.stroke();
    }
    for (const rise of [0.3, 0.58, 0.8]) {
      // Half the width of the circle at that height: at 0.8 it is 0.6 of the radius, about 223, so
      // the ring ends meet the glass.
      const half = radius * Math.sqrt(1 - rise * rise);
      ctx.beginPath();
      ctx.ellipse(cx, horizon + 60 - radius * rise, half, half * 0.12, 0, 0, Math.PI * 2);
      ctx.stroke();
    }
    ctx.lineWidth = 7;
    ctx.strokeStyle = faded(palette.light, 0.75);
    ctx.beginPath();
    // The highlight sits at the upper right when light is positive and otherwise at the mirrored
    // angles on the upper left. In both cases the start is the smaller angle, which keeps the arc
    // short.
    ctx.arc(
      cx,
      horizon + 60,
      radius - 12,
      light > 0 ? -1.15 : Math.PI + 0.5,
      light > 0 ? -0.5 : Math.PI + 1.15,
    );
    ctx.stroke();
  });
  ctx.fillStyle = vertical(stage, horizon + 14, h, [
    [0, mix(palette.lit, palette.glow, 0.35)],
    [0.3, palette.shade],
    [1, palette.dark],
  ]);
  // Starts 2 above the cut at horizon + 18, so no seam shows between glass and sand.
  ctx.fillRect(0, horizon + 16, w, h);
  haze(stage, horizon + 30, 70, palette.glow, 0.5);
  ridge(stage, {
    y: h - (h - horizon) * 0.42,
    height: 60,
    span: 400,
    colour: mix(palette.shade, palette.dark, 0.35),
    foot: palette.dark,
  });
  act(stage, palette, horizon + 64, cast);
}

/** Far too large an office for one very small desk lamp. */
export function office(stage: Stage, palette: Palette, { cast = [] }: Place) {
  const { ctx, cx, w, h, horizon } = stage;
  ctx.fillStyle = vertical(stage, 0, horizon, [
    [0, mix(palette.sky[0] ?? palette.lit, palette.shade, 0.2)],
    [1, palette.sky[2] ?? palette.lit],
  ]);
  ctx.fillRect(0, 0, w, h);
  for (let x = cx % 130; x < w; x += 130) {
    ctx.fillStyle = faded(palette.shade, 0.13);
    ctx.fillRect(x, 0, 62, horizon);
  }
  const [top, wide, tall] = [horizon - 520, 300, 330];
  ctx.fillStyle = mix(palette.windows, palette.shade, 0.35);
  ctx.fill(box(cx - wide / 2 - 18, top - 18, wide + 36, tall + 36, 6));
  ctx.fillStyle = mix(palette.sky[2] ?? palette.lit, palette.light, 0.55);
  ctx.fill(box(cx - wide / 2, top, wide, tall, 3));
  apart(ctx, () => {
    // The figure is placed 4 below the window's lower edge; the clip trims it there and keeps it
    // off the frame.
    ctx.clip(box(cx - wide / 2, top, wide, tall, 3));
    place(stage, { x: cx - 12, y: top + tall + 4, size: 270 }, (local) => {
      local.fillStyle = mix(palette.shade, palette.dark, 0.3);
      local.fill(outlineOf("manProfile"));
    });
  });
  ctx.fillStyle = vertical(stage, horizon, h, [
    [0, mix(palette.shade, palette.lit, 0.25)],
    [1, mix(palette.shade, palette.dark, 0.4)],
  ]);
  ctx.fillRect(0, horizon, w, h);
  act(stage, palette, horizon + 84, cast);
  const desk = horizon + 60;
  // One gradient serves both desk boxes, since the fill isn't changed between them. Its paler
  // start turns dark after a tenth of 212, about 21, which is within the top's thickness of 26.
  ctx.fillStyle = vertical(stage, desk - 92, desk + 120, [
    [0, mix(palette.dark, palette.lit, 0.35)],
    [0.1, palette.dark],
    [1, mix(palette.dark, palette.shade, 0.4)],
  ]);
  ctx.fill(box(cx - 360, desk - 92, 720, 26, 5));
  ctx.fill(box(cx - 330, desk - 70, 660, 170, 4));
  for (const [x, count] of [
    [-300, 9],
    [-190, 15],
    [206, 12],
    [292, 5],
  ] as const) {
    // The lowest sheet ends 3 above the desk top. The tallest pile, of 15 sheets, reaches desk -
    // 258, and every third sheet is shaded so that single sheets can be told apart.
    for (let sheet = 0; sheet < count; sheet++) {
      ctx.fillStyle = sheet % 3 ? palette.light : mix(palette.light, palette.shade, 0.25);
      ctx.fill(box(cx + x - 34 + ((sheet * 7) % 9), desk - 104 - sheet * 11, 72, 9, 1.5));
    }
  }
  for (const x of [-98, -72, 88]) {
    ctx.fillStyle = "#c23b3b";
    ctx.fill(box(cx + x, desk - 116, 20, 24, 5));
    ctx.fill(box(cx + x - 7, desk - 122, 34, 9, 4));
  }
  rays(stage, cx - 600, -200, palette.light, 0.22, 10);
}

/** A pitch under floodlights, the stands full. */
export function pitch(stage: Stage, palette: Palette, { cast = [] }: Place) {
  const { ctx, cx, w, h, horizon, random } = stage;
  backdrop(stage, palette);
  ctx.fillStyle = vertical(stage, horizon - 220, horizon, [
    [0, mix(palette.dark, palette.haze, 0.3)],
    [1, mix(palette.dark, palette.shade, 0.4)],
  ]);
  ctx.beginPath();
  ctx.moveTo(0, horizon);
  ctx.lineTo(0, horizon - 250);
  ctx.quadraticCurveTo(w / 2, horizon - 130, w, horizon - 250);
  ctx.lineTo(w, horizon);
  ctx.fill();
  for (let at = 0; at < 1500; at++) {
    const x = random() * w;
    // Squaring the distance from the middle gives a dip like the stand's rim, so dots stay inside
    // the stand across the full width.
    const edge = 130 + 120 * (Math.abs(x - w / 2) / (w / 2)) ** 2;
    const colours = [palette.light, palette.glow, palette.rim, palette.haze];
    ctx.fillStyle = faded(colours[at % 4] ?? palette.light, 0.16 + random() * 0.4);
    ctx.fill(disc(x, horizon - 8 - random() * (edge - 14), 2 + random() * 2));
  }
  const [near, far] = ["#2c7a4b", "#4fa266"];
  ctx.fillStyle = vertical(stage, horizon, h, [
    [0, far],
    [1, near],
  ]);
  ctx.fillRect(0, horizon, w, h);
  for (let at = -9; at < 9; at += 2) {
    ctx.fillStyle = faded("#ffffff", 0.07);
    ctx.fill(
      polygon(
        [cx + at * 70, horizon],
        [cx + (at + 1) * 70, horizon],
        [cx + (at + 1) * 330, h],
        [cx + at * 330, h],
      ),
    );
  }
  ctx.strokeStyle = faded("#ffffff", 0.75);
  ctx.lineWidth = 5;
  // Touchline and halfway line share one path and one stroke, so their crossing isn't painted
  // twice and doesn't look brighter.
  ctx.beginPath();
  ctx.moveTo(0, horizon + 26);
  ctx.lineTo(w, horizon + 26);
  ctx.moveTo(cx, horizon + 26);
  ctx.lineTo(cx, h);
  ctx.stroke();
  ctx.beginPath();
  ctx.ellipse(cx, horizon + (h - horizon) * 0.6, 330, 92, 0, 0, Math.PI * 2);
  ctx.stroke();
  for (const side of [-1, 1]) {
    const [x, y] = [cx + side * Math.min(w * 0.4, 560), horizon - 440];
    ctx.fillStyle = palette.dark;
    ctx.fillRect(x - 5, y, 10, 330);
    ctx.fill(box(x - 66, y - 42, 132, 70, 8));
    for (let lamp = 0; lamp < 8; lamp++) {
      // Columns are 31 apart and rows 33, which keeps all eight lamps inside the panel of 132 by
      // 70.
      const [lx, ly] = [x - 46 + (lamp % 4) * 31, y - 24 + Math.floor(lamp / 4) * 33];
      glow(stage, lx, ly, 100, "#ffffff", 0.5);
      ctx.fillStyle = "#ffffff";
      ctx.fill(disc(lx, ly, 10));
    }
    rays(stage, x, y, "#ffffff", 0.2, 8);
  }
  haze(stage, horizon, 80, palette.haze, 0.35);
  act(stage, palette, horizon + (h - horizon) * 0.42, cast);
}
