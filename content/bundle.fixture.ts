/*
 * Builds a complete bundle for tests without drawing anything: short texts stand in the picture
 * files, and a real release is built around them. The digests and sizes in the release are
 * computed from those same texts, so they match the files on disk as long as nobody replaces one.
 * The caller owns both folders and has to remove them.
 */
import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import type { ContentRelease } from "vyx-common/models/content";
import { writeBundle } from "./bundle";
import { assetUrl } from "./home-screens";
import { sha256 } from "./ids";
import { builtInPictures } from "./pictures";
import { BUILT_IN, buildRelease, type ReleaseArt } from "./release";

interface TestBundle {
  artFolder: string;
  folder: string;
  env?: ContentRelease["env"];
  /** False where the pictures are there already. */
  drawn?: boolean;
}

/** The sample catalogue with a few letters in place of each picture. */
export function writeTestBundle({ artFolder, folder, env = "local", drawn = true }: TestBundle) {
  const art: ReleaseArt = {};
  for (const { id, variants } of builtInPictures()) {
    mkdirSync(join(artFolder, id), { recursive: true });
    // Written for every picture because the logo rule below names this file for whichever logo is
    // asked for.
    if (drawn) writeFileSync(join(artFolder, id, "original.webp"), `${id} original`);
    art[id] = {};
    for (const variant of variants) {
      // Id and variant make each text different, so no two variants share a digest.
      const text = `${id} ${variant}`;
      if (drawn) writeFileSync(join(artFolder, id, `${variant}.webp`), text);
      const url = assetUrl(id, `${variant}.webp`);
      // The digest is that of the standard text even when drawn is false and the file now holds
      // something else. The size counts characters, which equals bytes only while ids and variants
      // are plain ASCII.
      art[id][variant] = { url, sha256: sha256(text), w: 1, h: 1, bytes: text.length };
    }
  }
  // The day is fixed so that runs do not depend on the calendar, and env comes after the spread so
  // that it replaces the one from the release.
  const release = { ...buildRelease(BUILT_IN, "2026-03-10", art), env };
  const releaseText = JSON.stringify(release);
  return writeBundle({ releaseText, release, artFolder, folder, logoFile: () => "original.webp" });
}
