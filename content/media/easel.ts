/*
 * Draws pictures as raw pixels on a single canvas that the whole process shares. Fonts are
 * registered on import, before anything can be drawn.
 */
import { createRequire } from "node:module";
import { dirname, join } from "node:path";
import { createCanvas, GlobalFonts } from "@napi-rs/canvas";
import { PICTURE } from "./encode";

const resolve = createRequire(import.meta.url).resolve;

for (const [family, face] of [
  ["ibm-plex-sans", "600SemiBold/IBMPlexSans_600SemiBold"],
  ["ibm-plex-mono", "500Medium/IBMPlexMono_500Medium"],
] as const) {
  const folder = dirname(resolve(`@expo-google-fonts/${family}/package.json`));
  GlobalFonts.registerFromPath(join(folder, `${face}.ttf`), family);
}

const canvas = createCanvas(PICTURE.width, PICTURE.height);
const ctx = canvas.getContext("2d");
export type Brush = typeof ctx;

/** One picture as the encoder takes it. */
export function paint(draw: (brush: Brush) => void): Buffer {
  // A reset drops the previous picture along with its styles. The callback must finish its drawing
  // synchronously, because the pixels are copied out right after it.
  ctx.reset();
  draw(ctx);
  return Buffer.from(canvas.data());
}

export function write(
  brush: Brush,
  text: string,
  { x, y, size, colour, family = "ibm-plex-sans" }: Lettering,
): void {
  brush.font = `${size}px ${family}`;
  brush.fillStyle = colour;
  // The width limit keeps a right margin equal to x: at 120, longer text is squeezed into 1040
  // pixels.
  brush.fillText(text, x, y, PICTURE.width - 2 * x);
}

interface Lettering {
  x: number;
  /** The line that the letters stand on. */
  y: number;
  size: number;
  colour: string;
  family?: "ibm-plex-sans" | "ibm-plex-mono";
}
