import { mkdirSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import { parseArgs } from "node:util";
import { validateRelease } from "vyx-common/models/content";
import { drawAll } from "./art/studio";
import { writeBundle } from "./bundle";
import { assetUrl } from "./home-screens";
import { ids } from "./ids";
import { releasePictures } from "./pictures";
import { buildRelease, type ReleaseArt } from "./release";

const GENERATED = join(dirname(dirname(fileURLToPath(import.meta.url))), ".run");
const ART = join(GENERATED, "media", "assets");

/** Channels whose logo was delivered as PNG. */
const PNG_LOGOS: ReadonlySet<string> = new Set(["midan-1", "midan-2"].map((slug) => ids.art("logo", slug)));

const megabytes = (bytes: number) => `${(bytes / 1e6).toFixed(1)} MB`;

async function build(day: string) {
  const began = Date.now();
  const pictures = releasePictures();
  const { images, drawn } = await drawAll(pictures, ART, (done, of) => {
    if (done % 25 === 0 || done === of) console.log(`  ${done} of ${of} pictures drawn`);
  });
  const art: ReleaseArt = Object.fromEntries(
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

  const release = buildRelease(day, art);
  const { ok, errors } = validateRelease(release);
  if (!ok) throw new Error(`The release is not valid:\n${errors.join("\n")}`);
  const releaseText = JSON.stringify(release);
  mkdirSync(join(GENERATED, "content"), { recursive: true });
  writeFileSync(join(GENERATED, "content", "release.json"), releaseText);

  const manifest = writeBundle({
    releaseText,
    release,
    artFolder: ART,
    logoFile: (artId) => (PNG_LOGOS.has(artId) ? "original.png" : "original.webp"),
    folder: join(GENERATED, "content-bundle"),
  });
  console.log(
    `Release ${release.v} of ${day}: ${drawn} pictures drawn anew, ${manifest.release.files} files of ` +
      `${megabytes(manifest.release.bytes)} packed, ${((Date.now() - began) / 1000).toFixed(0)} s`,
  );
}

const { values } = parseArgs({ options: { day: { type: "string" } } });
build(values.day ?? new Date().toISOString().slice(0, 10)).catch((error) => {
  console.error(error);
  process.exit(1);
});
