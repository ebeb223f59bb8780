import { colourToken } from "vyx-common/models/profiles";
import type { Palette } from "./tokens";

/** The colour of a profile's tile, by the service's name for it. */
export function profileColour(palette: Palette, name: string | null | undefined): string {
  const token = colourToken(name ?? "");
  return Object.entries(palette).find(([key]) => key === token)?.[1] ?? palette.tileLapis;
}
