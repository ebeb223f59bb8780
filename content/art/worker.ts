/*
 * Turns each message from a parent process into the image files of one art job. The handler
 * empties the job's own folder, drawJob picks the drawing by the kind of job, and keep encodes and
 * writes each size; the parent gets back the size and hash of each variant. The work is
 * synchronous, so jobs are done one after another.
 */
import { linkSync, mkdirSync, rmSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import type { Canvas } from "@napi-rs/canvas";
import { sha256 } from "../ids";
import { draw } from "./draw";
import { drawChannelLogo } from "./logo";
import type { ArtJob, LogoPicture, ScenePicture } from "./plan";
import { drawTitleLogo } from "./title-logo";
import { type Size, VARIANTS, type Variant } from "./variants";

export interface DrawnImage {
  sha256: string;
  w: number;
  h: number;
  bytes: number;
}

export type Drawn = Record<string, DrawnImage>;

const PICTURE_QUALITY = 80;
const LOGO_QUALITY = 92;
/** Logos are never shown larger, so their largest sizes share one file. */
const LOGO_WIDTH = 640;
/** Screens name the picture as it was delivered, too. */
const ORIGINAL_ROLES: ReadonlySet<string> = new Set(["heroMobile", "heroTV", "heroTVAr"]);
const LOGO_ORIGINAL: Size = { w: 960, h: 540 };

function keep(folder: string, variant: string, canvas: Canvas, quality: number): DrawnImage {
  // Hash and length are taken from the very bytes written, and width and height from the canvas,
  // so the record fits the file even where a logo is drawn smaller than its variant.
  const bytes = canvas.toBuffer("image/webp", quality);
  writeFileSync(join(folder, `${variant}.webp`), bytes);
  return { sha256: sha256(bytes), w: canvas.width, h: canvas.height, bytes: bytes.length };
}

const each = ({ variants }: ArtJob, make: (variant: Variant) => DrawnImage): Drawn =>
  Object.fromEntries(variants.map((variant) => [variant, make(variant)]));

function drawPicture(picture: ScenePicture, folder: string): Drawn {
  const drawn = each(picture, (variant) =>
    keep(folder, variant, draw(picture, VARIANTS[variant]), PICTURE_QUALITY),
  );
  const largest = Object.entries(drawn).sort(([, one], [, other]) => other.w - one.w)[0];
  if (largest && ORIGINAL_ROLES.has(picture.role)) {
    // A hard link gives the same WebP bytes a second name without another encoding. It fails if
    // that name exists, hence the emptied folder.
    linkSync(join(folder, `${largest[0]}.webp`), join(folder, "original.png"));
  }
  return drawn;
}

function drawLogo(picture: LogoPicture, folder: string): Drawn {
  const { logo } = picture;
  writeFileSync(join(folder, "original.png"), drawChannelLogo(logo, LOGO_ORIGINAL).toBuffer("image/png"));
  keep(folder, "original", drawChannelLogo(logo, LOGO_ORIGINAL), LOGO_QUALITY);
  return each(picture, (variant) => {
    const { w, h } = VARIANTS[variant];
    // A variant of 1280 by 720 gets a share of 0.5 and is drawn at 640 by 360; narrower ones keep
    // their size, as the share never passes 1.
    const share = Math.min(1, LOGO_WIDTH / w);
    return keep(folder, variant, drawChannelLogo(logo, { w: w * share, h: h * share }), LOGO_QUALITY);
  });
}

function drawJob(job: ArtJob, folder: string): Drawn {
  if ("scene" in job) return drawPicture(job, folder);
  if ("logo" in job) return drawLogo(job, folder);
  const lang = job.role === "logoAr" ? "ar" : "en";
  return each(job, (variant) =>
    keep(folder, variant, drawTitleLogo(job.lettering, lang, VARIANTS[variant]), LOGO_QUALITY),
  );
}

process.on("message", ({ job, folder }: { job: ArtJob; folder: string }) => {
  const target = join(folder, job.id);
  rmSync(target, { recursive: true, force: true });
  mkdirSync(target, { recursive: true });
  const drawn = drawJob(job, target);
  // Sent only after the files are written. Without an open channel to a parent, the files are the
  // only result.
  if (process.connected) process.send?.(drawn);
});
