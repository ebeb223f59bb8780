/*
 * Turns a described scene into a picture by finding its palette and handing both to the painter of
 * its world. The types are derived from the table of painters, so the description and the code
 * that reads it stay in step.
 */
import type { Stage } from "./kit/stage";
import { PALETTES, type PaletteName } from "./palettes";
import { arches } from "./worlds/arches";
import { corridor } from "./worlds/corridor";
import { dome } from "./worlds/dome";
import { house } from "./worlds/house";
import { office } from "./worlds/office";
import { city, creek, desert, sea } from "./worlds/outdoors";
import { pitch } from "./worlds/pitch";
import { type Portrait, portrait } from "./worlds/portraits";
import { room } from "./worlds/room";
import { shaft } from "./worlds/shaft";
import { souk } from "./worlds/souk";
import { deep, hills, rain } from "./worlds/stories";
import { vault } from "./worlds/vault";

/**
 * The keys are the values that `world` may take; adding a painter here also extends `Scene`.
 */
const WORLDS = {
  arches,
  city,
  corridor,
  creek,
  deep,
  desert,
  dome,
  hills,
  house,
  office,
  pitch,
  rain,
  room,
  sea,
  shaft,
  souk,
  vault,
};

/**
 * A painter's third parameter defines what its scenes may say.
 */
type Options<Name extends keyof typeof WORLDS> = Parameters<(typeof WORLDS)[Name]>[2];

/** A picture in words: which world, in which light, and who is in it. */
export type Scene =
  | {
      /**
       * Builds one shape for each world and joins them, so a world accepts only its own options.
       */
      [Name in keyof typeof WORLDS]: { world: Name; palette: PaletteName } & Options<Name>;
    }[keyof typeof WORLDS]
  | ({ world: "portrait"; palette: PaletteName } & Portrait<Scene>);

export function paintScene(stage: Stage, scene: Scene) {
  const palette = PALETTES[scene.palette];
  // Portraits are not in `WORLDS`, so they must branch off before the lookup. `paintScene` passes
  // itself along so that a portrait can paint a scene too.
  if (scene.world === "portrait") {
    portrait(stage, palette, scene, paintScene);
    return;
  }
  // The cast is needed because TypeScript cannot link the painter found to the options of the same
  // world; `Scene` already guarantees that pairing.
  const paint = WORLDS[scene.world] as (stage: Stage, colours: typeof palette, options: Scene) => void;
  paint(stage, palette, scene);
}
