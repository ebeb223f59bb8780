import { Image } from "react-native";
import type { ContentBundle, PackagedImage } from "./content-bundle";
import { usableBundle } from "./held-content";

export interface ArtSource {
  readonly uri: string;
}

/** Image URL to file URI. */
export type StoredArtwork = Readonly<Record<string, string>>;

const remembered = new Map<string, ArtSource>();
let stored = new Map<string, string>();
let replacement: ContentBundle | undefined;

/** The picture that the application was built with for a URL. */
export function builtInImage(url: string, bundle?: ContentBundle): PackagedImage | undefined {
  const artwork = usableBundle(bundle)?.artwork;
  return artwork && Object.hasOwn(artwork, url) ? (artwork[url] ?? undefined) : undefined;
}

export function bundledSource(asset: PackagedImage, url: string): ArtSource {
  if (typeof asset === "string") return { uri: asset };
  if (typeof asset === "object") return { uri: asset.uri };
  // Only devices have handles, and with them this function.
  return { uri: Image.resolveAssetSource?.(asset)?.uri || url };
}

function sourceOf(url: string): ArtSource {
  const asset = builtInImage(url, replacement);
  return asset ? bundledSource(asset, url) : { uri: stored.get(url) ?? url };
}

/** The nearest copy of a picture: built in, held from an update, else the URL itself. */
export function artSource(url: string): ArtSource {
  const known = remembered.get(url);
  if (known) return known;
  const source = sourceOf(url);
  remembered.set(url, source);
  return source;
}

/** The source to try after `failed`; undefined when none is left. */
export function artFallback(url: string, failed: ArtSource): ArtSource | undefined {
  const current = artSource(url);
  if (failed.uri !== current.uri) return current;
  if (current.uri !== stored.get(url)) return undefined;
  stored.delete(url);
  remembered.delete(url);
  return artSource(url);
}

export function setStoredArtwork(files: StoredArtwork): void {
  stored = new Map(Object.entries(files));
  remembered.clear();
}

/** Adds newly held files. A picture on show keeps the source that it has. */
export function promoteStoredArtwork(files: StoredArtwork): void {
  for (const [url, uri] of Object.entries(files)) {
    const held = stored.get(url);
    if (held === uri) continue;
    if (held !== undefined) remembered.delete(url);
    stored.set(url, uri);
  }
}

export const artHeld = (url: string): boolean =>
  builtInImage(url, replacement) !== undefined || stored.has(url);

export function resetArtwork(bundle?: ContentBundle): void {
  replacement = bundle;
  setStoredArtwork({});
}
