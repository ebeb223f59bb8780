/*
 * Turns a generated content folder into modules that the application's bundler can follow. The
 * data goes one way: the folder is read and checked against its manifest, an operator's folder is
 * then copied into the project, and the modules are written last. A bundle that fails a check
 * therefore stops the build before anything is copied or written. The sample is packed where it
 * already lies, and only its stream addresses change.
 */
import { cpSync, existsSync, readFileSync, writeFileSync } from "node:fs";
import { join, resolve } from "node:path";
import { fileURLToPath } from "node:url";
import { type ContentRelease, validateRelease } from "vyx-common/models/content";
import { isAudienceScreen } from "vyx-common/models/home";
import { list, map, number, readValue, record, text, type ValueOf } from "vyx-common/models/values";
import type { BuildSettings } from "../scripts/build-settings.cjs";
import { TARGET } from "./bundle";
import { sha256 } from "./ids";
import { withStreamsAt } from "./streams";

const ROOT = fileURLToPath(new URL("..", import.meta.url));
/**
 * Has no extension, so that a resolver can choose between release.web.js for a browser and
 * release.js elsewhere.
 */
const RELEASE_MODULE = "release";

const fileFields = { file: text, sha256: text };
/**
 * The shape that a manifest must have. The Manifest type is derived from it, so the check at run
 * time and the types can't drift apart.
 */
const manifestRule = record({
  contentVersion: number,
  content: map(record({ config: record(fileFields), home: record(fileFields) })),
  artwork: list(record({ ...fileFields, url: text })),
  release: record({ ...fileFields, artwork: list(record({ ...fileFields, slot: text })) }),
});
type Manifest = ValueOf<typeof manifestRule>;

/** What the application's bundler reads: one module that names every file of the content. */
function entryModule({ content, artwork, release }: Manifest): string {
  // A bundler finds files by literal require calls, so each path is written out in full.
  // JSON.stringify adds the quotes and escapes what needs it.
  const file = (path: string) => `require(${JSON.stringify(`./${TARGET}/${path}`)})`;
  // Each require sits in a getter or an arrow function, so loading the module loads no content. In
  // the generated code, image passes a numeric asset id through and otherwise gives the asset's
  // uri, or the asset itself, as a string.
  const lines = [
    "// Written by content/pack.ts. Nothing is read before it is asked for.",
    "const image = (asset) => (typeof asset === 'number' ? asset : String(asset.uri ?? asset));",
    "const art = (sha256, asset) => ({ sha256, get asset() { return image(asset()); } });",
    "exports.bundle = {",
    `  get manifest() { return ${file("manifest.json")}; },`,
    "  content: {",
    ...Object.entries(content).map(
      ([lang, { config, home }]) =>
        `    ${JSON.stringify(lang)}: { get config() { return ${file(config.file)}; }, get home() { return ${file(home.file)}; } },`,
    ),
    "  },",
    "  artwork: {",
    ...artwork.map(
      (entry) => `    get ${JSON.stringify(entry.url)}() { return image(${file(entry.file)}); },`,
    ),
    "  },",
    "  release: {",
    `    get release() { return require("./${RELEASE_MODULE}"); },`,
    "    artwork: {",
    ...release.artwork.map(
      (entry) => `      ${JSON.stringify(entry.slot)}: art("${entry.sha256}", () => ${file(entry.file)}),`,
    ),
    "    },",
    "  },",
    "};",
  ];
  return `${lines.join("\n")}\n`;
}

/** Reads what a content generator wrote. Fails where a file is missing or damaged, or made for another environment. */
function readContent(folder: string, environment: string, label: string) {
  // The return type never lets callers use fail as an expression and lets the compiler narrow what
  // follows. The emptied stack leaves just the message, which names the bundle and the problem.
  function fail(problem: string): never {
    const error = new Error(`${label} can't be packed: ${problem}.`);
    error.stack = "";
    throw error;
  }
  // Returns raw bytes, since the digests are taken over the file as it lies on the disk. Only
  // parse turns them into text.
  const read = (name: string) =>
    existsSync(join(folder, name)) ? readFileSync(join(folder, name)) : fail(`${name} is missing`);
  function parse(name: string) {
    const document = read(name).toString();
    try {
      return JSON.parse(document);
    } catch {
      return fail(`${name} isn't JSON`);
    }
  }

  const errors: string[] = [];
  const manifest = readValue(manifestRule, parse("manifest.json"), errors);
  // Any error refuses the manifest, even where a value came back, and only the first is told. For
  // "{}" that is "contentVersion: missing".
  if (!manifest || errors.length > 0) return fail(`manifest.json: ${errors[0]}`);

  const { content, artwork, release, contentVersion } = manifest;
  const documents = Object.values(content).flatMap(({ config, home }) => [config, home]);
  // Digests come before any parsing of these files, so a damaged document is reported as damaged
  // and not as bad JSON. Upper-case digests in the manifest are accepted.
  for (const { file: name, sha256: digest } of [...documents, release, ...artwork, ...release.artwork]) {
    if (sha256(read(name)) !== digest.toLowerCase()) fail(`${name} isn't the file that the manifest names`);
  }
  for (const { file: name } of documents) {
    if (parse(name).contentVersion !== contentVersion) fail(`${name} isn't of version ${contentVersion}`);
  }
  for (const { home } of Object.values(content)) {
    if (!isAudienceScreen(parse(home.file))) fail(`${home.file} isn't a home screen`);
  }
  // The type is only a claim until validateRelease has looked at the document, so the version and
  // the environment are compared after it.
  const document: ContentRelease = parse(release.file);
  const [problem] = validateRelease(document).errors;
  if (problem) fail(`${release.file}: ${problem}`);
  if (document.v !== contentVersion) fail(`${release.file} isn't of version ${contentVersion}`);
  if (document.env !== environment) fail(`it is for "${document.env}", and this build for "${environment}"`);
  // Serialised again, so the spacing of the source file doesn't matter. It stays a text because
  // the sample's streams are changed in it before it is written.
  return { manifest, releaseText: JSON.stringify(document) };
}

/** Writes the module to bundle beside the content. What hasn't changed stays, for another build may be reading it. */
function writeModules(folder: string, { manifest, releaseText }: ReturnType<typeof readContent>): string {
  function write(name: string, text: string) {
    const path = join(folder, name);
    if (!existsSync(path) || readFileSync(path, "utf8") !== text) writeFileSync(path, text);
    return path;
  }
  // Devices have the release compiled into their script; a browser reads it four times faster as a text.
  write(`${RELEASE_MODULE}.json`, releaseText);
  write(`${RELEASE_MODULE}.js`, `module.exports = require("./${RELEASE_MODULE}.json");\n`);
  // Stringified twice: the text {"v":1} is written as JSON.parse("{\"v\":1}"), a string literal
  // that the browser parses when the module runs.
  write(`${RELEASE_MODULE}.web.js`, `module.exports = JSON.parse(${JSON.stringify(releaseText)});\n`);
  // Written last, when the release module that it requires is already there.
  return write("index.js", entryModule(manifest));
}

/**
 * Chooses the content that the application carries: the sample in the local environment, elsewhere what the operator's
 * generator wrote. Returns the module to bundle; nothing where a build carries no content.
 */
export function packContent(
  { APP_ENV = "", CONTENT_BUNDLE, SERVICE_HOST = "localhost" }: BuildSettings,
  packed = join(ROOT, ".run/content-bundle"),
): string | undefined {
  if (APP_ENV === "local") {
    const label = "The sample content, which npx tsx content/build.ts writes,";
    const { manifest, releaseText } = readContent(join(packed, TARGET), APP_ENV, label);
    return writeModules(packed, { manifest, releaseText: withStreamsAt(SERVICE_HOST, releaseText) });
  }
  // An empty CONTENT_BUNDLE counts as none.
  if (!CONTENT_BUNDLE) return undefined;
  // A relative path starts from the project's root, not from the folder in which the build was
  // started. An absolute one is kept.
  const source = resolve(ROOT, CONTENT_BUNDLE);
  const content = readContent(source, APP_ENV, `CONTENT_BUNDLE ("${CONTENT_BUNDLE}")`);
  // The bundler reads nothing outside of the project.
  const folder = join(packed, APP_ENV);
  // dereference copies what links point to, so the copy holds real files inside the project. Files
  // left from an earlier bundle aren't removed, but the entry module names only those in the
  // current manifest.
  cpSync(source, join(folder, TARGET), { recursive: true, dereference: true, preserveTimestamps: true });
  return writeModules(folder, content);
}
