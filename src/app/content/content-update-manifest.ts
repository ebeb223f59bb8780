import type { StoragePort } from "vyx-common/models/ports";
import { map, readValue, record, text, type ValueOf, wholeNumber } from "vyx-common/models/values";
import { createStorage } from "../../platform/storage/storage";
import type { ContentBundle } from "./content-bundle";
import { updatedContentRule, usableBundle } from "./held-content";

export const MANIFEST_KEY = "app.content.held";

/** What over-the-air updates left on the device. */
const heldManifest = record({
  schema: wholeNumber(1, 1),
  /** The screen platform that it was fetched for. */
  platform: text,
  content: updatedContentRule,
  /** Image URL to file name. */
  artwork: map(text),
  savedAt: text,
});
export interface HeldManifest extends ValueOf<typeof heldManifest> {}

/** Nothing for a manifest that can't be read or was written for another platform. */
export async function readManifest(
  platform: string,
  storage: Pick<StoragePort, "get"> = createStorage(),
): Promise<HeldManifest | undefined> {
  try {
    const manifest = readValue(heldManifest, JSON.parse((await storage.get(MANIFEST_KEY)) ?? "null"));
    return manifest?.platform === platform ? manifest : undefined;
  } catch {
    return undefined;
  }
}

export const writeManifest = (
  manifest: HeldManifest,
  storage: Pick<StoragePort, "set"> = createStorage(),
): Promise<void> => storage.set(MANIFEST_KEY, JSON.stringify(manifest));

/**
 * The version of the home that is held for a language. A stored home speaks for itself, also when it is older than
 * the built-in one: the service may have gone back to it.
 */
export function heldVersion(
  lang: string,
  manifest: HeldManifest | undefined,
  bundle?: ContentBundle,
): number {
  const stored = manifest?.content[lang]?.contentVersion;
  if (typeof stored === "number") return stored;
  const builtIn = usableBundle(bundle);
  return builtIn?.content[lang] ? builtIn.manifest.contentVersion : -1;
}
