/*
 * Makes the noise textures that the other drawing code cuts from. `lattice` gives repeating noise,
 * `cloudTile` sums several sizes of it, and `tile` writes the result as the alpha of white pixels.
 * Tiles are made on first use and then shared, so callers must only read them. Their seeds are
 * fixed; variety comes from where callers cut, turn or tint them.
 */
import { type Canvas, createCanvas } from "@napi-rs/canvas";
import { seeded } from "../../random";

/**
 * Side in pixels. Callers cut at fixed offsets up to 420, so a smaller tile would leave those cuts
 * partly outside.
 */
const TILE = 512;

/**
 * Eases between grid points with no slope at either end, which hides the creases of straight
 * blending: 0.25 becomes about 0.16.
 */
const smooth = (t: number) => t * t * (3 - 2 * t);

/** Value noise that repeats after `cells`, from 0 to 1. */
function lattice(seed: string, cells: number) {
  const random = seeded(seed);
  const values = Float32Array.from({ length: cells * cells }, random);
  return (x: number, y: number) => {
    const [cellX, cellY] = [Math.floor(x), Math.floor(y)];
    const [shareX, shareY] = [smooth(x - cellX), smooth(y - cellY)];
    // The double remainder also wraps negative cells: with 4 cells, -1 reads 3 and 4 reads 0. The
    // last column therefore blends into the first.
    const value = (column: number, row: number) =>
      values[(((row % cells) + cells) % cells) * cells + (((column % cells) + cells) % cells)] ?? 0;
    const top = value(cellX, cellY) * (1 - shareX) + value(cellX + 1, cellY) * shareX;
    const foot = value(cellX, cellY + 1) * (1 - shareX) + value(cellX + 1, cellY + 1) * shareX;
    return top * (1 - shareY) + foot * shareY;
  };
}

function tile(shade: (x: number, y: number) => number): Canvas {
  const canvas = createCanvas(TILE, TILE);
  const context = canvas.getContext("2d");
  const image = context.createImageData(TILE, TILE);
  for (let at = 0; at < TILE * TILE; at++) {
    const value = shade(at % TILE, Math.floor(at / TILE));
    image.data.fill(255, at * 4, at * 4 + 3);
    // Alpha carries the shape, and values outside 0 to 1 are cut off here.
    image.data[at * 4 + 3] = Math.max(0, Math.min(255, value * 255));
  }
  context.putImageData(image, 0, 0);
  return canvas;
}

const once = <T>(make: () => T) => {
  let made: T | undefined;
  return () => {
    made ??= make();
    return made;
  };
};

/** Soft heaps of white on nothing; it repeats without a seam. */
export const cloudTile = once(() => {
  // Each count divides 512, so cells are 128 down to 4 pixels wide and every layer closes at the
  // tile's edge.
  const octaves = [4, 8, 16, 32, 64, 128].map((cells) => ({ cells, at: lattice(`cloud ${cells}`, cells) }));
  return tile((x, y) => {
    let sum = 0;
    let weight = 0;
    for (const { cells, at } of octaves) {
      const part = 1 / cells ** 0.85;
      sum += at((x / TILE) * cells, (y / TILE) * cells) * part;
      weight += part;
    }
    // An average below 0.42 is clear sky, 0.5 gives about 0.27, and from roughly 0.71 the cloud is
    // solid.
    return Math.max(0, (sum / weight - 0.42) * 3.4);
  });
});

/**
 * One canvas for each exact colour string, kept as long as the module lives.
 */
const tints = new Map<string, Canvas>();

/** The same heaps in another colour. */
export function tintedClouds(colour: string): Canvas {
  const known = tints.get(colour);
  if (known) return known;
  const canvas = createCanvas(TILE, TILE);
  const context = canvas.getContext("2d");
  context.drawImage(cloudTile(), 0, 0);
  context.globalCompositeOperation = "source-in";
  context.fillStyle = colour;
  context.fillRect(0, 0, TILE, TILE);
  tints.set(colour, canvas);
  return canvas;
}

/** Even specks from black to white, for film grain. */
export const grainTile = once(() => {
  const random = seeded("grain");
  const canvas = createCanvas(TILE, TILE);
  const context = canvas.getContext("2d");
  const image = context.createImageData(TILE, TILE);
  for (let at = 0; at < TILE * TILE; at++) {
    // The mean of three draws crowds around mid-grey, which "overlay" leaves unchanged, so the
    // grain hardly shifts the picture's brightness.
    const value = ((random() + random() + random()) / 3) * 255;
    image.data.fill(value, at * 4, at * 4 + 3);
    image.data[at * 4 + 3] = 255;
  }
  context.putImageData(image, 0, 0);
  return canvas;
});

/** A wavy line: noise along one axis, about -1 to 1. */
export function wave(seed: string, octaves = 3) {
  // Each further layer has twice the frequency and half the height. The first repeats after 64 and
  // the others fit into that, so the whole line does too.
  const layers = Array.from({ length: octaves }, (_, at) => lattice(`${seed} ${at}`, 64));
  return (x: number) =>
    layers.reduce((sum, layer, at) => sum + (layer(x * 2 ** at + 100, 0.5) - 0.5) / 2 ** at, 0) * 1.6;
}
