import type { StoragePort } from "vyx-common/models/ports";
import { faultIn } from "vyx-common/models/service";
import { isRecord } from "vyx-common/models/values";
import { createStorage } from "../../platform/storage/storage";
import type { ContentBundle } from "./content-bundle";
import { type UpdatedContent, usableBundle } from "./held-content";

export const MANIFEST_KEY = "app.content.held";

/** What over-the-air updates left on the device. */
export interface HeldManifest {
  schema: 1;
  /** The screen platform that it was fetched for. */
  platform: string;
  /** By language. */
  content: UpdatedContent;
  /** Image URL to file name. */
  artwork: Readonly<Record<string, string>>;
  savedAt: string;
}

/** Nothing for a manifest that can't be read or was written for another platform. */
export async function readManifest(
  platform: string,
  storage: Pick<StoragePort, "get"> = createStorage(),
): Promise<HeldManifest | undefined> {
  try {
    const manifest = JSON.parse((await storage.get(MANIFEST_KEY)) ?? "null") as HeldManifest | null;
    if (manifest?.schema !== 1 || manifest.platform !== platform) return undefined;
    const { content, artwork } = manifest;
    if (!isRecord(content) || !isRecord(artwork)) return undefined;
    return Object.values(content).some((held) => faultIn("getScreen", held?.home)) ? undefined : manifest;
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
