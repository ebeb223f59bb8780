/*
 * Finds and registers the fonts for titles and groups them into named hands. Calling an entry of
 * HANDS registers its two faces on the spot if need be and returns them, Latin first and Arabic
 * second, with their measures; a hand that is never called loads nothing.
 */
import { createRequire } from "node:module";
import { dirname, join } from "node:path";
import { GlobalFonts } from "@napi-rs/canvas";

/**
 * An ES module has no require of its own; this one resolves packages as seen from this file.
 */
const resolve = createRequire(import.meta.url).resolve;

function face(name: string, script: "latin" | "arabic", weight: number, slope = "normal"): string {
  // One string serves as registered family and as file name, so weight and slope are part of the
  // family: cinzel-latin-700-normal. The check matters because hands share faces, such as
  // el-messiri in romance and drama.
  const family = `${name}-${script}-${weight}-${slope}`;
  if (!GlobalFonts.has(family)) {
    const folder = dirname(resolve(`@fontsource/${name}/package.json`));
    GlobalFonts.registerFromPath(join(folder, "files", `${family}.woff2`), family);
  }
  return family;
}

export interface Letters {
  family: string;
  capitals?: boolean;
  /** Space between letters, as a share of their size. */
  spacing?: number;
  /** Line height, as a share of the size. */
  line: number;
}

/** The hand in which a title is written: one face for each script, made for each other. */
export const HANDS = {
  // Spacing is left out for the Arabic faces, whose joined letters would be pulled apart.
  epic: () => [
    { family: face("cinzel", "latin", 700), capitals: true, spacing: 0.04, line: 1.02 },
    { family: face("aref-ruqaa", "arabic", 700), line: 1.25 },
  ],
  bold: () => [
    { family: face("bebas-neue", "latin", 400), capitals: true, spacing: 0.03, line: 0.9 },
    { family: face("changa", "arabic", 800), line: 1.15 },
  ],
  romance: () => [
    { family: face("playfair-display", "latin", 600, "italic"), line: 1.02 },
    { family: face("el-messiri", "arabic", 700), line: 1.2 },
  ],
  drama: () => [
    { family: face("gloock", "latin", 400), line: 1 },
    { family: face("el-messiri", "arabic", 700), line: 1.2 },
  ],
  playful: () => [
    { family: face("lilita-one", "latin", 400), line: 0.98 },
    { family: face("baloo-bhaijaan-2", "arabic", 800), line: 1.08 },
  ],
  future: () => [
    { family: face("michroma", "latin", 400), capitals: true, spacing: 0.06, line: 1.2 },
    { family: face("reem-kufi", "arabic", 600), line: 1.2 },
  ],
  typed: () => [
    { family: face("special-elite", "latin", 400), line: 1.05 },
    { family: face("aref-ruqaa", "arabic", 700), line: 1.25 },
  ],
  calm: () => [
    { family: face("marcellus", "latin", 400), capitals: true, spacing: 0.1, line: 1.1 },
    { family: face("reem-kufi", "arabic", 500), line: 1.2 },
  ],
  comic: () => [
    { family: face("lilita-one", "latin", 400), line: 0.98 },
    { family: face("lalezar", "arabic", 400), line: 1.15 },
  ],
} as const satisfies Record<string, () => readonly [Letters, Letters]>;

export type Hand = keyof typeof HANDS;
