import type { Path2D } from "@napi-rs/canvas";
import { faded, mix } from "./kit/colour";
import { type Place, place, type Stage, silhouette } from "./kit/stage";
import type { Palette } from "./palettes";
import * as animals from "./subjects/animals";
import * as people from "./subjects/people";
import * as things from "./subjects/things";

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
  whale: animals.whale,
  lanternFish: animals.lanternFish,
  palm: () => things.palm(),
  leaningPalm: () => things.palm(22),
  lighthouse: things.lighthouse,
  umbrella: things.umbrella,
  dish: things.dish,
  abra: things.abra,
  lantern: things.lantern,
  windUpKey: things.windUpKey,
  fullCar: things.fullCar,
  teaGlass: things.teaGlass,
} as const satisfies Record<string, () => Path2D>;

const PAINTED = { dhow, sandYacht, paperCamel } as const;

export type Role = keyof typeof OUTLINES | keyof typeof PAINTED;

/** One figure: its place from the subject's middle and from the ground, in points, and its height. */
export interface Actor {
  role: Role;
  dx?: number;
  dy?: number;
  size: number;
  mirrored?: boolean;
  /** 0 is near; towards 1 the air takes its colour. */
  depth?: number;
}

export function act(stage: Stage, palette: Palette, ground: number, actors: readonly Actor[]) {
  for (const actor of actors) {
    const { role, dx = 0, dy = 0, size, mirrored, depth = 0 } = actor;
    const at: Place = { x: stage.cx + dx, y: ground + dy, size, ...(mirrored && { mirrored }) };
    const fill = mix(palette.dark, palette.haze, depth);
    if (role in PAINTED) {
      PAINTED[role as keyof typeof PAINTED](stage, at, palette, fill);
      continue;
    }
    silhouette(stage, at, OUTLINES[role as keyof typeof OUTLINES](), {
      fill,
      rim: mix(palette.rim, palette.haze, depth),
      rimWidth: 90 / size + 0.35,
      foot: mix(fill, palette.shade, 0.35),
    });
  }
}

export const outlineOf = (role: keyof typeof OUTLINES) => OUTLINES[role]();

function dhow(stage: Stage, at: Place, palette: Palette, fill: string) {
  silhouette(stage, at, things.masts(), { fill });
  place(stage, at, (ctx) => {
    for (const sail of things.sails()) {
      const light = ctx.createLinearGradient(-30, -100, 40, -20);
      light.addColorStop(0, mix(palette.rim, palette.haze, 0.2));
      light.addColorStop(1, mix(palette.lit, palette.shade, 0.45));
      ctx.fillStyle = light;
      ctx.fill(sail);
      ctx.save();
      ctx.clip(sail);
      ctx.strokeStyle = faded(palette.shade, 0.28);
      ctx.lineWidth = 0.5;
      for (let seam = -60; seam < 60; seam += 9) {
        ctx.beginPath();
        ctx.moveTo(seam, -110);
        ctx.quadraticCurveTo(seam + 16, -60, seam + 8, -18);
        ctx.stroke();
      }
      ctx.restore();
    }
  });
  silhouette(stage, at, things.hull(), { fill, rim: palette.rim, rimWidth: 0.7 });
}

function sandYacht(stage: Stage, at: Place, palette: Palette, fill: string) {
  const { hull, sail } = things.sandYacht();
  place(stage, at, (ctx) => {
    ctx.fillStyle = palette.light;
    ctx.fill(sail);
    ctx.save();
    ctx.clip(sail);
    const patches = ["#d8503f", "#2f8fa3", "#f2b33d", "#7a5aa6", "#e98a5a"];
    patches.forEach((colour, index) => {
      ctx.fillStyle = colour;
      ctx.fillRect(-52 + (index % 2) * 22 + index * 3, -98 + index * 14, 20 + index * 3, 12);
    });
    ctx.restore();
  });
  silhouette(stage, at, hull, { fill, rim: palette.rim, rimWidth: 0.8 });
}

function paperCamel(stage: Stage, at: Place, palette: Palette) {
  place(stage, at, (ctx) => {
    for (const { path, light } of animals.paperCamel()) {
      ctx.fillStyle = mix(palette.shade, palette.light, light);
      ctx.fill(path);
      ctx.strokeStyle = ctx.fillStyle;
      ctx.lineWidth = 0.3;
      ctx.stroke(path);
    }
  });
}
