/*
 * Paints the figures of a scene on its stage. A role is looked up in one of two tables: an outline
 * is only a shape, which `act` fills, rims and creases itself, while a painted role has a function
 * that does all its own drawing. Figures are painted in list order, so a later one covers an
 * earlier one. Depth mixes the colours towards the haze, but doesn't change size or order.
 */
import type { Path2D } from "@napi-rs/canvas";
import { faded, mix } from "./kit/colour";
import { type Place, place, type Stage, silhouette } from "./kit/stage";
import type { Palette } from "./palettes";
import * as animals from "./subjects/animals";
import * as children from "./subjects/children";
import * as creatures from "./subjects/creatures";
import * as people from "./subjects/people";
import * as props from "./subjects/props";
import * as things from "./subjects/things";
import * as vehicles from "./subjects/vehicles";

/**
 * Functions rather than paths, so a shape is built when it is asked for. The literal keys are
 * kept, and a new entry becomes a `Role` by itself.
 */
const OUTLINES = {
  man: people.man,
  walkingMan: people.walkingMan,
  woman: people.woman,
  stillWoman: people.stillWoman,
  standing: people.standing,
  child: people.child,
  girl: people.girl,
  seatedMan: people.seatedMan,
  diver: people.diver,
  manProfile: people.manProfile,
  womanProfile: people.womanProfile,
  camel: animals.camel,
  fox: animals.fox,
  goat: animals.goat,
  falcon: animals.falcon,
  perchedFalcon: animals.perchedFalcon,
  oryx: animals.oryx,
  // Wrapped because `palm` can take an argument: this role leaves it out, the next passes 22.
  palm: () => things.palm(),
  leaningPalm: () => things.palm(22),
  islet: things.islet,
  lighthouse: things.lighthouse,
  umbrella: things.umbrella,
  dish: things.dish,
  abra: things.abra,
  lantern: things.lantern,
} as const satisfies Record<string, () => Path2D>;

/**
 * Points in the figure's own coordinates, with y negative upwards: -97 is near the top of the man,
 * -4 near his feet.
 */
type Stroke = readonly (readonly [number, number])[];

const cord: readonly Stroke[] = [
  [
    [-4.7, -97.6],
    [0, -96.6],
    [4.7, -97.6],
  ],
  [
    [-5.2, -96.2],
    [0, -95.1],
    [5.2, -96.2],
  ],
];

/** Folds and seams, which only show on figures that stand near. */
const FOLDS: Partial<Record<Role, readonly Stroke[]>> = {
  man: [
    ...cord,
    [
      [0, -80],
      [0.4, -62],
    ],
    [
      [-5, -50],
      [-6, -28],
      [-7, -4],
    ],
    [
      [4, -56],
      [5, -30],
      [6.4, -4],
    ],
  ],
  stillWoman: [
    [
      [-3, -82],
      [2, -74],
      [7, -70],
    ],
    [
      [-5, -62],
      [-6, -34],
      [-9, -5],
    ],
    [
      [2, -58],
      [3, -32],
      [4, -5],
    ],
    [
      [7, -46],
      [9, -24],
      [11, -5],
    ],
  ],
  woman: [
    [
      [4, -80],
      [-4, -77],
      [-16, -76],
    ],
    [
      [4, -60],
      [0, -34],
      [-8, -6],
    ],
    [
      [-4, -54],
      [-12, -32],
      [-22, -14],
    ],
    [
      [8, -48],
      [9, -26],
      [9, -5],
    ],
  ],
  walkingMan: [
    [
      [3, -78],
      [2, -50],
      [-4, -14],
    ],
    [
      [7, -60],
      [7, -36],
      [11, -10],
    ],
  ],
  seatedMan: [
    [
      [-7, -93],
      [2, -91],
      [9, -93],
    ],
    [
      [2, -76],
      [4, -56],
      [-4, -30],
    ],
    [
      [12, -66],
      [14, -48],
      [24, -38],
    ],
    [
      [-10, -50],
      [-14, -28],
      [-18, -8],
    ],
    [
      [6, -30],
      [18, -16],
      [34, -8],
    ],
  ],
  standing: [
    [
      [-4, -82],
      [0, -70],
      [0.4, -46],
    ],
    [
      [4, -82],
      [0, -70],
    ],
    [
      [-9, -45],
      [0, -43.6],
      [9, -45],
    ],
  ],
  camel: [
    [
      [-30, -60],
      [-18, -52],
      [0, -49],
      [22, -54],
    ],
    [
      [40, -64],
      [47, -74],
      [52, -82],
    ],
  ],
};

/** Below this height a fold is thinner than a pixel. */
const FOLDS_FROM_SIZE = 150;

/**
 * The strokes know nothing of position, size or mirroring. `place` applies those, so the drawing
 * has to happen inside its callback. `colour` must be six-digit hex, which `mix` returns and
 * `faded` can parse.
 */
function drawFolds(stage: Stage, at: Place, folds: readonly Stroke[], colour: string) {
  place(stage, at, (ctx) => {
    ctx.strokeStyle = faded(colour, 0.26);
    ctx.lineWidth = 0.45;
    ctx.lineCap = "round";
    for (const points of folds) {
      ctx.beginPath();
      // Inner points steer the curve instead of lying on it; each piece ends halfway to the next
      // point, so the pieces meet without a kink. For (-5, -50), (-6, -28), (-7, -4), the curve
      // bends towards the second, ends at (-6.5, -16), and a straight line finishes it. Two points
      // give a plain line.
      points.forEach(([x, y], index) => {
        const next = points[index + 1];
        if (index === 0) ctx.moveTo(x, y);
        else if (next) ctx.quadraticCurveTo(x, y, (x + next[0]) / 2, (y + next[1]) / 2);
        else ctx.lineTo(x, y);
      });
      ctx.stroke();
    }
  });
}

/**
 * Each export of these modules becomes a role, so a helper with another signature breaks the type
 * check. If two modules share a name, the later spread wins.
 */
const PAINTED = { ...vehicles, ...children, ...creatures, ...props } as const satisfies Record<
  string,
  (stage: Stage, at: Place, palette: Palette, fill: string) => void
>;

export type Role = keyof typeof OUTLINES | keyof typeof PAINTED;

/** One figure: its place from the subject's middle and from the ground, in points, and its height. */
export interface Actor {
  role: Role;
  dx?: number;
  /**
   * Positive values move the figure down the picture, below the ground line.
   */
  dy?: number;
  size: number;
  mirrored?: boolean;
  /** 0 is near; towards 1 the air takes its colour. */
  depth?: number;
}

/** Who is in a scene; every world takes some. */
export interface Company {
  cast?: readonly Actor[];
}

export function act(stage: Stage, palette: Palette, ground: number, actors: readonly Actor[]) {
  for (const actor of actors) {
    const { role, dx = 0, dy = 0, size, mirrored, depth = 0 } = actor;
    const at: Place = { x: stage.cx + dx, y: ground + dy, size, ...(mirrored && { mirrored }) };
    // Depth 0 keeps the dark colour and 1 gives pure haze. Stay within that range, as `mix`
    // doesn't clamp.
    const fill = mix(palette.dark, palette.haze, depth);
    if (role in PAINTED) {
      PAINTED[role as keyof typeof PAINTED](stage, at, palette, fill);
      continue;
    }
    // The rim value falls as the figure grows: 1.85 at size 60, 0.65 at size 300. Size therefore
    // can't be 0.
    silhouette(stage, at, OUTLINES[role as keyof typeof OUTLINES](), {
      fill,
      rim: mix(palette.rim, palette.haze, depth),
      rimWidth: 90 / size + 0.35,
      foot: mix(fill, palette.shade, 0.35),
    });
    // Drawn after the silhouette, which would otherwise cover them. Roles without an entry simply
    // stay plain.
    const folds = FOLDS[role];
    if (folds && size >= FOLDS_FROM_SIZE) drawFolds(stage, at, folds, mix(palette.rim, palette.haze, depth));
  }
}

export const outlineOf = (role: keyof typeof OUTLINES) => OUTLINES[role]();
