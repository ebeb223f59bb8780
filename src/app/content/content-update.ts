import type { Unsubscribe } from "vyx-common/models/ports";
import { timers } from "../../platform/timers";
import { isLaunchDone, onStartupChange } from "../startup";
import { promoteStoredArtwork, setStoredArtwork } from "./artwork-sources";
import { type ArtStore, artStore } from "./artwork-store";
import { type HeldManifest, readManifest } from "./content-update-manifest";
import {
  type ContentUpdateResult,
  runUpdate,
  type StagedContent,
  type UpdateOptions,
  type UpdateTarget,
} from "./content-update-run";
import { setUpdatedContent } from "./held-content";

export { type HeldManifest, heldVersion, MANIFEST_KEY, readManifest } from "./content-update-manifest";
export { storedName } from "./content-update-names";
export { type ContentUpdateResult, drawnArtwork, type StagedContent } from "./content-update-run";

/** The least time between the starts of two updates. */
export const CHECK_MIN_MS = 15_000;

type ResultListener = (result: ContentUpdateResult) => void;

const inUse = new Set<string>();
let started = false;
let target: UpdateTarget | undefined;
let onResult: ResultListener | undefined;
let busy = false;
let lastStart = Number.NEGATIVE_INFINITY;
let staged: StagedContent | undefined;

export type ContentUpdateOptions = UpdateTarget & Partial<UpdateOptions>;

export const runContentUpdate = (options: ContentUpdateOptions): Promise<ContentUpdateResult> =>
  runUpdate({ inUse, ...options }, (content, fileNames) => {
    staged = content;
    if (!options.inUse) for (const name of fileNames) inUse.add(name);
  });

export const pendingContent = (): StagedContent | undefined => staged;

/** Starts an update unless one runs or ran just now. */
export function checkContent(): boolean {
  const gapMs = timers.now() - lastStart;
  // A clock that was set back makes the gap negative.
  if (!target || busy || (gapMs >= 0 && gapMs < CHECK_MIN_MS)) return false;
  busy = true;
  lastStart = timers.now();
  void runContentUpdate(target).then((result) => {
    busy = false;
    onResult?.(result);
  });
  return true;
}

export function openContentChecks(options: UpdateTarget, listener?: ResultListener): void {
  target = options;
  onResult = listener;
  checkContent();
}

/** Runs `callback` once, on the turn after the application has become interactive. */
export function afterFirstPaint(callback: () => void): Unsubscribe {
  let cancel: Unsubscribe = () => {};
  const schedule = () => {
    cancel();
    cancel = timers.after(0, callback);
  };
  if (isLaunchDone()) schedule();
  else cancel = onStartupChange(() => isLaunchDone() && schedule());
  return () => cancel();
}

/** Opens the checks once the application is interactive, so that they don't compete with its first frames. */
export function startContentUpdate(options: UpdateTarget, listener?: ResultListener): void {
  if (started) return;
  started = true;
  afterFirstPaint(() => openContentChecks(options, listener));
}

/** Makes an update that has arrived the held content. True when there was one. */
export function promoteContent(): boolean {
  if (!staged) return false;
  const { content, files } = staged;
  staged = undefined;
  setUpdatedContent(content);
  promoteStoredArtwork(files);
  return true;
}

/** Takes up what earlier runs left on the device. */
export async function loadHeldContent(options: {
  platform: string;
  store?: ArtStore;
}): Promise<HeldManifest | undefined> {
  const manifest = await readManifest(options.platform);
  inUse.clear();
  if (!manifest) return undefined;
  const files = await presentFiles(manifest, options.store);
  for (const [, name] of files) inUse.add(name);
  setUpdatedContent(manifest.content);
  setStoredArtwork(Object.fromEntries(files.map(([url, , uri]) => [url, uri])));
  return manifest;
}

async function presentFiles({ artwork }: HeldManifest, given?: ArtStore) {
  try {
    const store = given ?? artStore();
    const names = new Set(await store.names());
    return Object.entries(artwork).flatMap(([url, name]) =>
      names.has(name) ? [[url, name, store.uri(name)] as const] : [],
    );
  } catch {
    return [];
  }
}

export function resetContentUpdate(): void {
  started = false;
  target = undefined;
  onResult = undefined;
  busy = false;
  lastStart = Number.NEGATIVE_INFINITY;
  staged = undefined;
  inUse.clear();
}
