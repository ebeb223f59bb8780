/*
 * Packs a small generated bundle in a temporary folder and checks both what comes out and what is
 * refused. One operator's bundle, made for "prod", serves most of the tests, so a test that
 * changes it has to put it back. The sample's test writes a bundle of its own and loads the packed
 * module in Node, as an application would.
 */
import { mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from "node:fs";
import { createRequire } from "node:module";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, expect, test } from "vitest";
import { type ContentRelease, validateRelease } from "vyx-common/models/content";
import { writeTestBundle } from "./bundle.fixture";
import { packContent } from "./pack";

const work = mkdtempSync(join(tmpdir(), "packed-content-"));
const packed = join(work, "packed");
const operators = join(work, "operator", "android-tv");
const manifest = writeTestBundle({
  artFolder: join(work, "art"),
  folder: join(work, "operator"),
  env: "prod",
});
const pack = (APP_ENV: string, CONTENT_BUNDLE?: string) => packContent({ APP_ENV, CONTENT_BUNDLE }, packed);

afterAll(() => rmSync(work, { recursive: true }));

test("a build for a service without content of its own carries none", () => {
  expect(pack("prod")).toBeUndefined();
});

test("the module to bundle names every picture of the operator's content once", () => {
  const module = readFileSync(pack("prod", operators) ?? "", "utf8");
  // JSON documents are left out by the .webp ending. Both lists are sorted before they are
  // compared, so order doesn't count, but a picture named twice would make one list longer.
  const named = [...module.matchAll(/require\("\.\/android-tv\/([^"]+\.webp)"\)/g)].map(([, file]) => file);
  const pictures = [...manifest.artwork, ...manifest.release.artwork].map(({ file }) => file);
  expect(named.sort()).toEqual(pictures.sort());
});

test("the operator's folder may be a symbolic link, build after build", () => {
  const link = join(work, "latest");
  symlinkSync(operators, link);
  const packLinked = () => packContent({ APP_ENV: "prod", CONTENT_BUNDLE: link }, join(work, "from-link"));
  expect(packLinked()).toBe(packLinked());
});

test("a device that reaches this machine by its address finds the sample's streams there", () => {
  const sample = join(work, "sample");
  writeTestBundle({ artFolder: join(work, "art"), folder: sample, drawn: false });
  const entry = packContent({ APP_ENV: "local", SERVICE_HOST: "192.0.2.7" }, sample) ?? "";
  // Node resolves "./release" to release.js, and reading the release getter is what loads it. The
  // picture getters stay untouched, so Node is never asked to load a .webp.
  const { release }: { release: ContentRelease } = createRequire(entry)(entry).bundle.release;
  const streams = Object.values(release.titles).flatMap(({ stream }) => stream?.hls ?? []);
  expect(new Set(streams.map((url) => new URL(url).host))).toEqual(new Set(["192.0.2.7:5190"]));
  expect(validateRelease(release).errors).toEqual([]);
});

test("content for another environment is refused", () => {
  expect(() => pack("pre", operators)).toThrow('it is for "prod", and this build for "pre"');
});

const [picture] = manifest.release.artwork;

// An empty picture and a "{}" home document both fail on their digest, before any parsing. The
// manifest has no digest of its own, so its damage shows as bad JSON or a missing field.
test.each([
  [picture?.file ?? "", "", `${picture?.file} isn't the file that the manifest names`],
  ["content/en/home.json", "{}", "content/en/home.json isn't the file that the manifest names"],
  ["manifest.json", "{", "manifest.json isn't JSON"],
  ["manifest.json", "{}", "manifest.json: contentVersion: missing"],
])("content with a damaged %s is refused", (file, damaged, told) => {
  // Read without an encoding, so that a picture's bytes go back exactly as they were for the next
  // case.
  const whole = readFileSync(join(operators, file));
  writeFileSync(join(operators, file), damaged);
  expect(() => pack("prod", operators)).toThrow(told);
  writeFileSync(join(operators, file), whole);
});
