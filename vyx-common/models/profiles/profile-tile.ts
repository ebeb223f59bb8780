import type { Profile } from "../service/me";

/** For adult profiles, in the order in which they are offered. */
export const TILE_COLOURS = [
  "tile-lapis",
  "tile-verdigris",
  "tile-plum",
  "tile-olive",
  "tile-slate",
] as const;
export type TileColour = (typeof TILE_COLOURS)[number];

export const isTileColour = (colour: string | undefined): colour is TileColour =>
  (TILE_COLOURS as readonly unknown[]).includes(colour);

export const firstProfileColour = (profile: Pick<Profile, "avatarColour"> | null): TileColour =>
  isTileColour(profile?.avatarColour) ? profile.avatarColour : TILE_COLOURS[0];

/** The letter on a profile's tile. */
export function initialOf(name: string): string {
  const [first = "?"] = name.trim();
  return first.toLocaleUpperCase();
}

/** The theme's key of a colour that the service names: "tile-lapis" is `tileLapis`. */
export const colourToken = (colour: string): string =>
  colour.replace(/-([a-z])/g, (_hyphen, letter: string) => letter.toUpperCase());
