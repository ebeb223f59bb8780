/*
 * Packs a release into the folder that ships with the application: settings and a home screen per
 * language, the pictures those screens draw, and the release itself with its pictures. Texts are
 * written and digested in one step, while pictures are hard-linked from the art folder, so both
 * folders must be on the same file system. Each step yields entries with a file and its digest,
 * and the manifest gathers them. It is written last because it depends on everything before it.
 */
import {
  existsSync,
  linkSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  writeFileSync,
} from "node:fs";
import { dirname, join } from "node:path";
import type { AudienceScreen, ContentRelease } from "vyx-common/models/content";
import { buildSettings } from "../scripts/build-settings.cjs";
import type { BundleFile, BundleManifest } from "../src/app/content/content-bundle-types";
import { APP_CONFIGURATION } from "./app-configuration";
import { drawnImages, homeScreen, type LogoFile } from "./home-screens";
import { sha256 } from "./ids";

export const TARGET = "android-tv";
const LANGUAGES = ["en", "ar"] as const;

interface Parts {
  /** The release as the content host serves it, to the byte. */
  releaseText: string;
  /**
   * Must say the same as releaseText: tag and digest come from the text, version and pictures from
   * this object.
   */
  release: ContentRelease;
  /** Holds the pictures as "{art id}/{file}". */
  artFolder: string;
  /**
   * Picks the file name of a logo from its art id, as some logos are PNG and others WebP.
   */
  logoFile: LogoFile;
  /** The bundle's folder is made in it. */
  folder: string;
}

/** The rule by which the content host tags a document. */
export const entityTag = (document: string) => `W/"${sha256(document).slice(0, 32)}"`;

/**
 * Returns UTC: 08:00 and 2 minutes give 08:02.
 */
const isoAfter = (instant: string, minutes: number) =>
  new Date(Date.parse(instant) + minutes * 60_000).toISOString();

/**
 * Hard links to one file share its inode number, so equality means that the target is already
 * linked to this source. A missing target counts as different, whereas a missing source throws
 * once the target exists.
 */
const sameFile = (one: string, other: string) => existsSync(one) && statSync(one).ino === statSync(other).ino;

/** Makes the folder hold these pictures and no others, without touching those that it has. */
function keepImages(folder: string, files: ReadonlyMap<string, string>) {
  mkdirSync(folder, { recursive: true });
  // Clears out pictures that an earlier bundle had and this one does not. The folder may hold
  // files only, since removing a directory this way throws.
  for (const name of readdirSync(folder)) if (!files.has(name)) rmSync(join(folder, name));
  for (const [name, source] of files) {
    const target = join(folder, name);
    if (sameFile(target, source)) continue;
    // A link cannot be made over an existing name. A target linked to an older drawing therefore
    // goes first, and force lets an absent one pass.
    rmSync(target, { force: true });
    linkSync(source, target);
  }
}

/** Writes the content that the application carries, and returns its manifest. */
export function writeBundle({ releaseText, release, artFolder, logoFile, folder }: Parts): BundleManifest {
  const root = join(folder, TARGET);
  const write = (file: string, text: string): BundleFile => {
    mkdirSync(dirname(join(root, file)), { recursive: true });
    writeFileSync(join(root, file), text);
    // The path stays relative to the target's folder, which keeps the manifest valid wherever the
    // bundle is moved.
    return { file, sha256: sha256(text) };
  };
  const bytesOf = (path: string) => readFileSync(join(artFolder, path));

  const configuration = { ...APP_CONFIGURATION, contentVersion: release.v };
  // The stamps follow the release minute by minute: English one minute after it, Arabic two, and
  // the manifest three.
  const homes = LANGUAGES.map((lang, at): [string, AudienceScreen] => [
    lang,
    homeScreen(release, lang, isoAfter(release.builtAt, at + 1), logoFile),
  ]);
  const content = Object.fromEntries(
    homes.map(([lang, home]) => [
      lang,
      {
        config: write(`content/${lang}/config.json`, `${JSON.stringify(configuration, null, 2)}\n`),
        home: write(`content/${lang}/home.json`, `${JSON.stringify(home, null, 2)}\n`),
      },
    ]),
  );

  const screenImages = new Map<string, string>();
  // The languages mostly share their pictures, so the set makes sure each address is packed once.
  const artwork = [...new Set(homes.flatMap(([, home]) => drawnImages(home)))].map((url) => {
    // An address ending in "poster-x/wide.webp" gives version "poster-x" and name "wide.webp",
    // packed as "artwork/poster-x-wide.webp". Joining both parts keeps equal file names of
    // different pictures apart in one flat folder.
    const [version = "", name = ""] = new URL(url).pathname.split("/").slice(-2);
    const bytes = bytesOf(`${version}/${name}`);
    screenImages.set(`${version}-${name}`, join(artFolder, version, name));
    return { url, version, file: `artwork/${version}-${name}`, sha256: sha256(bytes), bytes: bytes.length };
  });
  keepImages(join(root, "artwork"), screenImages);

  const releaseImages = new Map<string, string>();
  const slots = Object.entries(release.art).flatMap(([artId, variants]) =>
    Object.entries(variants).map(([variant, image]) => {
      // Named by content, so variants with the same digest share one file while each keeps its own
      // slot: three slots with two equal pictures make two files.
      const name = `${image.sha256}.webp`;
      releaseImages.set(name, join(artFolder, artId, `${variant}.webp`));
      const { url, sha256: digest, bytes } = image;
      return { slot: `${artId}/${variant}`, url, sha256: digest, bytes, file: `release/artwork/${name}` };
    }),
  );
  keepImages(join(root, "release", "artwork"), releaseImages);
  const current = write("release/current.json", releaseText);

  // Keyed by digest, so a picture shared by several slots counts once in the release's size.
  const sizes = new Map(slots.map(({ sha256: digest, bytes }) => [digest, bytes]));
  const sum = (numbers: Iterable<number>) => [...numbers].reduce((total, each) => total + each, 0);
  const documents = Object.values(content).flatMap(({ config, home }) => [config, home]);
  // The bundle hash joins the digests in a fixed order: documents, screen pictures, then the
  // release. Release pictures are covered through their digests inside the release text. The outer
  // size counts documents and screen pictures, the inner one the release and its pictures. The
  // release text is measured in bytes, since an Arabic letter takes more than one.
  const manifest: BundleManifest = {
    schema: 1,
    fixture: false,
    target: TARGET,
    platform: "androidtv",
    contentVersion: release.v,
    builtAt: isoAfter(release.builtAt, LANGUAGES.length + 1),
    bundleHash: sha256([...documents, ...artwork, current].map((file) => file.sha256).join("\n")),
    languages: LANGUAGES,
    rails: Object.fromEntries(
      homes.map(([lang, { sections }]) => [lang, sections.filter(({ type }) => type !== "hero").length]),
    ),
    content,
    artwork,
    bytes: sum([
      ...documents.map(({ file }) => readFileSync(join(root, file)).length),
      ...artwork.map(({ bytes }) => bytes),
    ]),
    release: {
      ...current,
      v: release.v,
      env: release.env,
      builtAt: release.builtAt,
      etag: entityTag(releaseText),
      url: `${buildSettings({}).CONTENT_BASE_URL}/v1/content/current.json`,
      images: Object.keys(release.art).length,
      files: releaseImages.size,
      bytes: Buffer.byteLength(releaseText) + sum(sizes.values()),
      artwork: slots,
    },
  };
  // Left until the end, so a failure in any earlier step writes no new manifest.
  write("manifest.json", `${JSON.stringify(manifest)}\n`);
  return manifest;
}
