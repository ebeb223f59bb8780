/*
 * Checks a bundle that is really written to a temporary folder, by comparing its manifest with the
 * files on disk. One bundle is made before the tests and shared by them. The last test swaps a
 * source picture and packs into the same folder again, while the shared manifest keeps the old
 * digests, so tests that compare digests have to run before it.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, expect, test } from "vitest";
import { isAudienceScreen } from "vyx-common/models/home";
import type { BundleManifest } from "../src/app/content/content-bundle-types";
import { writeTestBundle } from "./bundle.fixture";
import { sha256 } from "./ids";
import { BUILT_IN } from "./release";

const work = mkdtempSync(join(tmpdir(), "content-bundle-"));
const [artFolder, folder] = [join(work, "art"), join(work, "bundle")];
/**
 * Spelled out instead of imported, so a changed target name makes the tests fail.
 */
const root = join(folder, "android-tv");
const read = (file: string) => readFileSync(join(root, file));
let manifest: BundleManifest;

beforeAll(() => {
  manifest = writeTestBundle({ artFolder, folder });
});
afterAll(() => rmSync(work, { recursive: true }));

test("the manifest describes the files that are there", () => {
  const { content, artwork, release } = manifest;
  const documents = Object.values(content).flatMap(({ config, home }) => [config, home]);
  // Documents, pictures and the release all carry a file and its digest, so one loop can check
  // them together; file paths are relative to the target's folder.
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
  // A set drops repeats, so the six values collected here must all be the same version for the two
  // sets to be equal.
  expect(new Set([...versions, manifest.contentVersion, manifest.release.v])).toEqual(
    new Set([BUILT_IN.version]),
  );
});

test("the home screens differ in language alone, and every picture that they draw is packed", () => {
  const [en, ar] = ["en", "ar"].map((lang) => JSON.parse(read(`content/${lang}/home.json`).toString()));
  expect([en, ar].every(isAudienceScreen)).toBe(true);
  // Keeps ids, ranks and their order and leaves out the texts, which are allowed to differ between
  // the languages.
  const shape = (home: typeof en) =>
    home.sections.map((section: { id: string; items: { id: string; rank?: number }[] }) => [
      section.id,
      section.items.map(({ id, rank }) => [id, rank]),
    ]);
  expect(shape(ar)).toEqual(shape(en));
  expect(manifest.rails).toEqual({ en: 5, ar: 5 });
  expect(manifest.artwork).toHaveLength(38);
});

test("a picture that was drawn anew takes the place of the packed one", () => {
  const [poster] = manifest.artwork;
  // The last two parts of the address are the art id and the file name, which is also how the art
  // folder is laid out.
  const source = join(artFolder, ...new URL(poster?.url ?? "").pathname.split("/").slice(-2));
  // The packed picture is a hard link to this file. Writing into it in place would change both at
  // once and prove nothing, so it is removed first and the new file gets an inode of its own.
  rmSync(source);
  writeFileSync(source, "another picture");
  // With drawn set to true the fixture would write its standard text over the replacement.
  const [again] = writeTestBundle({ artFolder, folder, drawn: false }).artwork;
  expect(read(again?.file ?? "").toString()).toBe("another picture");
});
