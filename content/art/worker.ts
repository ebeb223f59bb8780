import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { sha256 } from "../ids";
import { draw } from "./draw";
import type { ArtJob } from "./plan";
import { VARIANTS, variantsOf } from "./variants";

export interface DrawnImage {
  sha256: string;
  w: number;
  h: number;
  bytes: number;
}

export type Drawn = Record<string, DrawnImage>;

const WEBP_QUALITY = 74;

function drawAll(job: ArtJob, folder: string): Drawn {
  const target = join(folder, job.id);
  mkdirSync(target, { recursive: true });
  return Object.fromEntries(
    variantsOf(job.role).map((variant) => {
      const canvas = draw(job, VARIANTS[variant]);
      const bytes = canvas.toBuffer("image/webp", WEBP_QUALITY);
      writeFileSync(join(target, `${variant}.webp`), bytes);
      return [variant, { sha256: sha256(bytes), w: canvas.width, h: canvas.height, bytes: bytes.length }];
    }),
  );
}

process.on("message", ({ job, folder }: { job: ArtJob; folder: string }) => {
  process.send?.(drawAll(job, folder));
});
