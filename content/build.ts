import { mkdirSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import { parseArgs } from "node:util";
import { validateRelease } from "vyx-common/models/content";
import { releaseArt } from "./art/plan";
import { drawAll } from "./art/studio";
import { sha256 } from "./ids";
import { buildRelease, type ReleaseArt } from "./release";
import { MEDIA_ORIGIN } from "./streams";

const ROOT = join(dirname(dirname(fileURLToPath(import.meta.url))), ".run");

async function build() {
  const { values } = parseArgs({ options: { day: { type: "string" } } });
  const day = values.day ?? new Date().toISOString().slice(0, 10);

  const jobs = releaseArt();
  console.log(`Drawing the pictures of ${jobs.length} …`);
  const { images, drawn } = await drawAll(jobs, join(ROOT, "media", "assets"), () => {});
  console.log(`${drawn} drawn`);

  const art: ReleaseArt = Object.fromEntries(
    jobs.map(({ id, alt }) => [
      id,
      Object.fromEntries(
        Object.entries(images[id] ?? {}).map(([variant, image], at) => [
          variant,
          { url: `${MEDIA_ORIGIN}/media/assets/${id}/${variant}.webp`, ...image, ...(at === 0 && { alt }) },
        ]),
      ),
    ]),
  );
  const release = buildRelease(day, art);
  const { ok, errors } = validateRelease(release);
  if (!ok) throw new Error(`The release is not valid:\n${errors.join("\n")}`);
  const text = JSON.stringify(release);
  mkdirSync(join(ROOT, "content"), { recursive: true });
  writeFileSync(join(ROOT, "content", "release.json"), text);
  console.log(`release.json: ${(text.length / 1e6).toFixed(1)} MB, ${sha256(text).slice(0, 12)}`);
}

build().catch((error) => {
  console.error(error);
  process.exit(1);
});
