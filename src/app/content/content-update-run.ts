import type { AudienceScreen, ScreenQuery } from "vyx-common/models/content";
import { buildHome as buildPlainHome, isAudienceScreen, screenQueryFor } from "vyx-common/models/home";
import type { StoragePort } from "vyx-common/models/ports";
import type { JsonRecord } from "vyx-common/models/values";
import { getConfig, getScreen } from "../../api/client";
import { createStorage } from "../../platform/storage/storage";
import { builtInImage, type StoredArtwork } from "./artwork-sources";
import { type ArtStore, artStore } from "./artwork-store";
import type { ContentBundle } from "./content-bundle";
import { type HeldManifest, heldVersion, readManifest, writeManifest } from "./content-update-manifest";
import { fnvHash, storedName } from "./content-update-names";
import type { UpdatedContent } from "./held-content";

export interface UpdateTarget {
  lang: string;
  platform: NonNullable<ScreenQuery["platform"]>;
}

export interface UpdateOptions extends UpdateTarget {
  bundle?: ContentBundle;
  fetchConfig?(): Promise<unknown>;
  fetchHome?(query: ScreenQuery): Promise<unknown>;
  /** Names of files that views may be drawing from; no sweep takes them. */
  inUse: ReadonlySet<string>;
  store?: ArtStore;
  storage?: Pick<StoragePort, "get" | "set">;
}

/** An update that waits for the next screen transition. */
export interface StagedContent {
  contentVersion: number;
  content: UpdatedContent;
  files: StoredArtwork;
}

export type ContentUpdateResult =
  | { status: "failed"; reason: string }
  | { status: "current"; contentVersion: number }
  | { status: "updated"; contentVersion: number; downloaded: readonly string[]; removed: readonly string[] };

const TEMPORARY = "tmp-";

const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error));

/** Ends an update, telling which step failed. */
async function step<T>(name: string, run: () => T | Promise<T>): Promise<T> {
  try {
    return await run();
  } catch (error) {
    throw new Error(`${name}: ${messageOf(error)}`);
  }
}

/** The URLs of the pictures that a home screen draws for a viewer without rows of their own, each once. */
export function drawnArtwork(screen: AudienceScreen): string[] {
  const urls = new Set<string>();
  const collect = (value: unknown) => {
    if (typeof value !== "object" || value === null) return;
    for (const [key, member] of Object.entries(value)) {
      const url = key === "image" || key === "logo" ? (member as { url?: unknown } | null)?.url : undefined;
      if (typeof url === "string") urls.add(url);
      collect(member);
    }
  };
  const nowMs = Date.parse(screen.generatedAt) || 0;
  collect(buildPlainHome({ screen, rows: {}, genre: null, locale: "en", t: (key: string) => key, nowMs }));
  return [...urls];
}

/** Removes every file that is named in neither set. */
async function sweep(store: ArtStore, keep: Iterable<string>, inUse: ReadonlySet<string>): Promise<string[]> {
  try {
    const kept = new Set(keep);
    const removed = (await store.names()).filter((name) => !kept.has(name) && !inUse.has(name));
    for (const name of removed) await store.remove(name);
    return removed;
  } catch {
    return [];
  }
}

/** Downloads all the pictures or none. Each has its final name only once all of them have arrived. */
async function download(store: ArtStore, urls: readonly string[]): Promise<Map<string, string>> {
  const batch = fnvHash(`${Date.now()}-${Math.random()}`);
  const files = urls.map((url) => {
    const name = storedName(url);
    return { url, name, temporary: `${TEMPORARY}${batch}-${name}` };
  });
  try {
    for (const { url, temporary } of files) await store.download(url, temporary);
    for (const { temporary, name } of files) await store.rename(temporary, name);
  } catch (error) {
    for (const { temporary } of files) await store.remove(temporary);
    throw error;
  }
  return new Map(files.map(({ url, name }) => [url, name]));
}

async function fetchNewer(options: UpdateOptions, contentVersion: number): Promise<AudienceScreen> {
  const { platform, fetchHome = (query) => getScreen("home", query) } = options;
  const home = await step("home", () => fetchHome(screenQueryFor(null, null, platform, contentVersion)));
  if (!isAudienceScreen(home)) throw new Error("home is not a screen");
  if (typeof home.contentVersion === "number" && home.contentVersion !== contentVersion) {
    throw new Error(`contentVersion moved during the update (${contentVersion} to ${home.contentVersion})`);
  }
  return home;
}

async function update(
  options: UpdateOptions,
  stage: (content: StagedContent, fileNames: readonly string[]) => void,
): Promise<ContentUpdateResult> {
  const { lang, platform, inUse, storage = createStorage(), fetchConfig = () => getConfig() } = options;
  const store = options.store ?? (await step("no artwork store", artStore));
  const held = await readManifest(platform, storage);
  await sweep(store, Object.values(held?.artwork ?? {}), inUse);

  const config = (await step("config", fetchConfig)) as JsonRecord | null | undefined;
  const contentVersion = config?.contentVersion;
  if (!config || typeof contentVersion !== "number") throw new Error("config has no contentVersion");
  if (contentVersion === heldVersion(lang, held, options.bundle))
    return { status: "current", contentVersion };
  const home = await fetchNewer(options, contentVersion);

  const isBuiltIn = (url: string) => builtInImage(url, options.bundle) !== undefined;
  const heldName = async (url: string) => {
    const name = held && Object.hasOwn(held.artwork, url) ? held.artwork[url] : undefined;
    return name !== undefined && (await store.has(name)) ? name : undefined;
  };
  const missing: string[] = [];
  for (const url of drawnArtwork(home)) {
    if (!isBuiltIn(url) && !(await heldName(url))) missing.push(url);
  }
  const arrived = await step("artwork", () => download(store, missing));

  const content: UpdatedContent = { ...held?.content, [lang]: { contentVersion, config, home } };
  const artwork: Record<string, string> = {};
  for (const { home: screen } of Object.values(content)) {
    for (const url of drawnArtwork(screen)) {
      const name = isBuiltIn(url) ? undefined : (arrived.get(url) ?? (await heldName(url)));
      if (name !== undefined) artwork[url] = name;
    }
  }
  const manifest: HeldManifest = { schema: 1, platform, content, artwork, savedAt: new Date().toISOString() };
  await step("manifest", () => writeManifest(manifest, storage));

  const names = Object.values(artwork);
  const files = Object.entries(artwork).map(([url, name]) => [url, store.uri(name)] as const);
  stage({ contentVersion, content, files: Object.fromEntries(files) }, names);
  return {
    status: "updated",
    contentVersion,
    downloaded: missing,
    removed: await sweep(store, names, inUse),
  };
}

/** Brings the held home and configuration of a language up to the service's version. */
export async function runUpdate(
  options: UpdateOptions,
  stage: (content: StagedContent, fileNames: readonly string[]) => void,
): Promise<ContentUpdateResult> {
  try {
    return await update(options, stage);
  } catch (error) {
    return { status: "failed", reason: messageOf(error) };
  }
}
