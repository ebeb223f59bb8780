/*
 * Runs as a script that draws the pictures of the built-in and the next edition, turns them into
 * two releases, and packs the built-in one into the application's bundle. Drawing comes first
 * because the releases record what was drawn about each picture. The built-in release travels on
 * as the exact text that was written, so the published file and the bundle agree to the byte.
 * Everything lands under one generated folder.
 */
import { mkdirSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import { parseArgs } from "node:util";
import { type ContentRelease, validateRelease } from "vyx-common/models/content";
import type { ArtJob } from "./art/plan";
import { drawAll } from "./art/studio";
import type { Drawn } from "./art/worker";
import { writeBundle } from "./bundle";
import { assetUrl } from "./home-screens";
import { ids } from "./ids";
import { NEXT } from "./next-edition";
import { builtInPictures, nextPictures } from "./pictures";
import { BUILT_IN, buildRelease, type ReleaseArt } from "./release";
import { inTurn } from "./turn";

/**
 * Found from the module's own place, one level above its folder, so the result does not depend on
 * the directory the script is started in.
 */
const GENERATED = join(dirname(dirname(fileURLToPath(import.meta.url))), ".run");
const ART = join(GENERATED, "media", "assets");

/** Channels whose logo was delivered as PNG. */
const PNG_LOGOS: ReadonlySet<string> = new Set(["midan-1", "midan-2"].map((slug) => ids.art("logo", slug)));

/**
 * Decimal megabytes: 1 500 000 bytes read as "1.5 MB".
 */
const megabytes = (bytes: number) => `${(bytes / 1e6).toFixed(1)} MB`;

function artOf(pictures: readonly ArtJob[], images: Record<string, Drawn>): ReleaseArt {
  // Only the first variant of a picture carries the alternative text; spreading false adds nothing
  // to the others. A picture without drawn images gets an empty record instead of failing.
  return Object.fromEntries(
    pictures.map(({ id, alt }) => [
      id,
      Object.fromEntries(
        Object.entries(images[id] ?? {}).map(([variant, image], at) => [
          variant,
          { url: assetUrl(id, `${variant}.webp`), ...image, ...(at === 0 && { alt }) },
        ]),
      ),
    ]),
  );
}

/** Writes a release as the content host serves it. */
function publish(file: string, release: ContentRelease): string {
  // Checked before anything is written, so an invalid release leaves the earlier file as it was.
  const { ok, errors } = validateRelease(release);
  if (!ok) throw new Error(`Release ${release.v} is not valid:\n${errors.join("\n")}`);
  const text = JSON.stringify(release);
  mkdirSync(join(GENERATED, "content"), { recursive: true });
  writeFileSync(join(GENERATED, "content", file), text);
  console.log(
    `${file}: release ${release.v}, ${Object.keys(release.titles).length} titles, ${megabytes(text.length)}`,
  );
  return text;
}

async function build(day: string) {
  const began = Date.now();
  const [builtIn, next] = [builtInPictures(), nextPictures()];
  // Both editions are drawn in one run. Progress is printed at every fiftieth picture and at the
  // last: 120 pictures give lines at 50, 100 and 120.
  const { images, drawn } = await drawAll([...builtIn, ...next], ART, (done, of) => {
    if (done % 50 === 0 || done === of) console.log(`  ${done} of ${of} pictures drawn`);
  });

  const art = artOf(builtIn, images);
  const release = buildRelease(BUILT_IN, day, art);
  const releaseText = publish("release.json", release);
  // The next edition keeps the built-in pictures and adds its own; where an id occurs in both, its
  // own picture wins because it is spread last.
  publish("next-release.json", buildRelease(NEXT, day, { ...art, ...artOf(next, images) }));

  const manifest = writeBundle({
    releaseText,
    release,
    artFolder: ART,
    logoFile: (artId) => (PNG_LOGOS.has(artId) ? "original.png" : "original.webp"),
    folder: join(GENERATED, "content-bundle"),
  });
  const { files, bytes } = manifest.release;
  const seconds = ((Date.now() - began) / 1000).toFixed(0);
  console.log(
    `Packed ${files} pictures and the release: ${megabytes(bytes)}. ${drawn} drawn anew, ${seconds} s`,
  );
}

const { values } = parseArgs({ options: { day: { type: "string" } } });
/**
 * Without --day the current date in UTC is taken, which near midnight can differ from the local
 * one.
 */
const day = values.day ?? new Date().toISOString().slice(0, 10);
// The build is passed as a function, so it starts when inTurn calls it and not before. A rejection
// is printed and ends the process with code 1, which lets a calling script notice it.
inTurn(join(GENERATED, "content", "building"), () => build(day)).catch((error) => {
  console.error(error);
  process.exit(1);
});
