import { createListeners, type NetworkPort, type Timers, type Unsubscribe } from "../ports";
import { entryOf } from "../values";
import { CONTENT_FETCH_TIMEOUT_MS, type ContentStore } from "./content-store";
import { type ContentFetch, getWithTimeout } from "./get-with-timeout";
import type { ArtVariant, ContentRelease } from "./release";

export const artSlotKey = (artId: string, variant: string): string => `${artId}/${variant}`;

/** An image built into the application; `Asset` is how the platform refers to it. */
export interface BundledArt<Asset = unknown> {
  sha256: string;
  asset: Asset;
}

/** "skeleton" while the file loads: show a placeholder until the model emits a change. */
export type ImageSource<Asset = unknown> =
  | { kind: "bundled"; asset: Asset }
  | { kind: "file"; path: string }
  | { kind: "url"; url: string }
  | { kind: "skeleton" }
  | { kind: "none" };

/** Files named by the SHA-256 of their bytes. */
export interface ArtworkCache {
  has(digest: string): Promise<boolean>;
  put(digest: string, bytes: Uint8Array<ArrayBuffer>): Promise<void>;
  path(digest: string): string;
}

export interface ArtworkModelOptions<Asset> {
  content: Pick<ContentStore, "active"> & Partial<Pick<ContentStore, "recover">>;
  /** By `artSlotKey`. */
  bundled?: Readonly<Record<string, BundledArt<Asset>>>;
  cache?: ArtworkCache;
  sha256(bytes: Uint8Array<ArrayBuffer>): Promise<string>;
  fetch: ContentFetch;
  clock: Timers;
  network?: Pick<NetworkPort, "isConnected">;
  timeoutMs?: number;
}

export interface ArtworkModel<Asset = unknown> {
  imageSource(artId: string, variant: string): ImageSource<Asset>;
  /** Resolves every image again, and retries those that failed. */
  noteTransition(): void;
  subscribe(listener: () => void): Unsubscribe;
}

const SKELETON = { kind: "skeleton" } as const;
const NONE = { kind: "none" } as const;

const sameDigest = (one: string, other: string) => one.toLowerCase() === other.toLowerCase();

export function createArtworkModel<Asset = unknown>(
  options: ArtworkModelOptions<Asset>,
): ArtworkModel<Asset> {
  const { content, bundled = {}, cache, sha256, fetch, clock, network } = options;
  const timeoutMs = options.timeoutMs ?? CONTENT_FETCH_TIMEOUT_MS;
  const listeners = createListeners();
  const stored = new Set<string>();
  const failed = new Set<string>();
  const loading = new Set<string>();
  const decided = new Map<string, ImageSource<Asset>>();
  let followed: ContentRelease | undefined;

  /** A release that the host no longer has pictures for is given up for a newer one, when there is one. */
  async function replaceRelease() {
    if (await content.recover?.()) listeners.emit();
  }

  async function download({ url, sha256: digest }: ArtVariant, files: ArtworkCache): Promise<boolean> {
    if (network?.isConnected() === false) return false;
    const received = await getWithTimeout(fetch, url, {}, clock, timeoutMs, async (response) =>
      response.status === 200 ? new Uint8Array(await response.arrayBuffer()) : undefined,
    );
    const [response, bytes] = received ?? [];
    if (response?.status === 404 || response?.status === 410) void replaceRelease();
    if (!bytes || !sameDigest(await sha256(bytes), digest)) return false;
    await files.put(digest, bytes);
    return true;
  }

  async function load(variant: ArtVariant, files: ArtworkCache) {
    const digest = variant.sha256;
    loading.add(digest);
    const isHeld = await files.has(digest).catch(() => false);
    const isThere = isHeld || (await download(variant, files).catch(() => false));
    (isThere ? stored : failed).add(digest);
    loading.delete(digest);
    listeners.emit();
  }

  function decide(slotKey: string, variant: ArtVariant): ImageSource<Asset> {
    if (!cache) return { kind: "url", url: variant.url };
    const digest = variant.sha256;
    const builtIn = entryOf(bundled, slotKey);
    if (builtIn && sameDigest(builtIn.sha256, digest)) return { kind: "bundled", asset: builtIn.asset };
    if (stored.has(digest)) return { kind: "file", path: cache.path(digest) };
    // An older picture of the same slot is better than none.
    if (failed.has(digest)) return builtIn ? { kind: "bundled", asset: builtIn.asset } : NONE;
    if (!loading.has(digest)) void load(variant, cache);
    return SKELETON;
  }

  function follow(release: ContentRelease | undefined) {
    if (release === followed) return;
    followed = release;
    failed.clear();
    for (const [slotKey, { kind }] of decided) if (kind === "none") decided.delete(slotKey);
  }

  return {
    imageSource(artId, variantName) {
      const release = content.active();
      follow(release);
      const slotKey = artSlotKey(artId, variantName);
      const known = decided.get(slotKey);
      if (known) return known;
      const variants = release && entryOf(release.art, artId);
      const variant = variants && entryOf(variants, variantName);
      if (!variant) return NONE;
      const source = decide(slotKey, variant);
      if (source.kind !== "skeleton") decided.set(slotKey, source);
      return source;
    },
    noteTransition() {
      decided.clear();
      failed.clear();
    },
    subscribe: listeners.add,
  };
}
