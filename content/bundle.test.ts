import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, expect, test } from "vitest";
import { isAudienceScreen } from "vyx-common/models/home";
import type { BundleManifest } from "../src/app/content/content-bundle-types";
import { writeBundle } from "./bundle";
import { assetUrl } from "./home-screens";
import { sha256 } from "./ids";
import { builtInPictures } from "./pictures";
import { BUILT_IN, buildRelease, type ReleaseArt } from "./release";

const work = mkdtempSync(join(tmpdir(), "content-bundle-"));
const [artFolder, folder] = [join(work, "art"), join(work, "bundle")];
const root = join(folder, "android-tv");
const read = (file: string) => readFileSync(join(root, file));
let manifest: BundleManifest;

function pack({ drawn = true } = {}) {
  const art: ReleaseArt = {};
  for (const { id, variants } of builtInPictures()) {
    mkdirSync(join(artFolder, id), { recursive: true });
    if (drawn) writeFileSync(join(artFolder, id, "original.webp"), `${id} original`);
    art[id] = {};
    for (const variant of variants) {
      const text = `${id} ${variant}`;
      if (drawn) writeFileSync(join(artFolder, id, `${variant}.webp`), text);
      const url = assetUrl(id, `${variant}.webp`);
      art[id][variant] = { url, sha256: sha256(text), w: 1, h: 1, bytes: text.length };
    }
  }
  const release = buildRelease(BUILT_IN, "2026-03-10", art);
  const releaseText = JSON.stringify(release);
  return writeBundle({ releaseText, release, artFolder, folder, logoFile: () => "original.webp" });
}

beforeAll(() => {
  manifest = pack();
});
afterAll(() => rmSync(work, { recursive: true }));

test("the manifest describes the files that are there", () => {
  const { content, artwork, release } = manifest;
  const documents = Object.values(content).flatMap(({ config, home }) => [config, home]);
  for (const { file, sha256: digest } of [...documents, ...artwork, release, ...release.artwork]) {
    expect(sha256(read(file))).toBe(digest);
  }
  expect(release.etag).toBe(`W/"${sha256(read(release.file)).slice(0, 32)}"`);
});

test("everything in the bundle stands at one content version", () => {
  const versions = ["en", "ar"].flatMap((lang) => [
    JSON.parse(read(`content/${lang}/config.json`).toString()).contentVersion,
    JSON.parse(read(`content/${lang}/home.json`).toString()).contentVersion,
  ]);
  expect(new Set([...versions, manifest.contentVersion, manifest.release.v])).toEqual(
    new Set([BUILT_IN.version]),
  );
});

test("the home screens differ in language alone, and every picture that they draw is packed", () => {
  const [en, ar] = ["en", "ar"].map((lang) => JSON.parse(read(`content/${lang}/home.json`).toString()));
  expect([en, ar].every(isAudienceScreen)).toBe(true);
  const shape = (home: typeof en) =>
    home.sections.map((section: { id: string; items: { id: string; rank?: number }[] }) => [
      section.id,
      section.items.map(({ id, rank }) => [id, rank]),
    ]);
  expect(shape(ar)).toEqual(shape(en));
  expect(manifest.rails).toEqual({ en: 5, ar: 5 });
  expect(manifest.artwork).toHaveLength(38);
});

test("the application's module names every picture once", () => {
  const entry = readFileSync(join(folder, "index.js"), "utf8");
  const named = [...entry.matchAll(/require\("\.\/android-tv\/([^"]+\.webp)"\)/g)].map(([, file]) => file);
  const packed = [...manifest.artwork, ...manifest.release.artwork].map(({ file }) => file);
  expect(named.sort()).toEqual(packed.sort());
});

test("a picture that was drawn anew takes the place of the packed one", () => {
  const [poster] = manifest.artwork;
  const source = join(artFolder, ...new URL(poster?.url ?? "").pathname.split("/").slice(-2));
  rmSync(source);
  writeFileSync(source, "another picture");
  const [again] = pack({ drawn: false }).artwork;
  expect(read(again?.file ?? "").toString()).toBe("another picture");
});
