import { createCanvas } from "@napi-rs/canvas";
import type { ArtJob } from "./plan";
import type { Size } from "./variants";

export function draw(job: ArtJob, { w, h }: Size) {
  const canvas = createCanvas(w, h);
  const context = canvas.getContext("2d");
  const hue = Number.parseInt(job.id.slice(-3), 16) % 360;
  const light = context.createLinearGradient(0, 0, w, h);
  light.addColorStop(0, `hsl(${hue} 50% 40%)`);
  light.addColorStop(1, `hsl(${(hue + 40) % 360} 50% 12%)`);
  context.fillStyle = light;
  context.fillRect(0, 0, w, h);
  context.fillStyle = "white";
  context.font = `${w / 16}px sans-serif`;
  context.fillText(job.alt.en, w / 16, h / 2);
  return canvas;
}
