import { createCanvas } from "@napi-rs/canvas";

const SIZE = { width: 96, height: 64 };

/** Stripes side by side, under a disc in the middle, as the address of an image. */
export function flag(stripes: readonly string[], disc: string): string {
  const canvas = createCanvas(SIZE.width, SIZE.height);
  const context = canvas.getContext("2d");
  const width = SIZE.width / stripes.length;
  for (const [index, colour] of stripes.entries()) {
    context.fillStyle = colour;
    context.fillRect(index * width, 0, width, SIZE.height);
  }
  context.fillStyle = disc;
  context.arc(SIZE.width / 2, SIZE.height / 2, SIZE.height / 5, 0, 2 * Math.PI);
  context.fill();
  return canvas.toDataURL("image/png");
}
