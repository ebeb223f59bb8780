import {
  type ArtSlot,
  type ArtworkCache,
  type ArtworkModel,
  type ContentFetch,
  type ContentStore,
  createArtSlotFinder,
  createArtworkModel,
  createContentStore,
  type ImageSource,
  planStartup,
  type ReleaseValidation,
  releaseUrl,
  type StartupOutcome,
  type StartupPlan,
} from "vyx-common/models/content";
import {
  type Attributes,
  createListeners,
  type NetworkPort,
  type StoragePort,
  type Timers,
  type Unsubscribe,
} from "vyx-common/models/ports";
import { availability } from "../online-reporting/online-reporting";
import { APP_START, markContentStartup, nativeStartAt } from "../startup";
import { type ContentBundle, contentBundle, loadContentBundle, type PackagedImage } from "./content-bundle";
import { usableBundle } from "./held-content";

export interface ContentRuntimeOptions {
  storage: StoragePort;
  clock: Timers;
  fetch: ContentFetch;
  baseUrl?: string;
  cache: ArtworkCache;
  sha256(bytes: Uint8Array<ArrayBuffer>): Promise<string>;
  watchConnectivity(listener: (connected: boolean | undefined) => void): unknown;
  /** In place of the built-in one. */
  bundle?: ContentBundle;
}

export interface ContentStartOptions extends ContentRuntimeOptions {
  report(event: string, attributes: Attributes): void;
  startedAt?: number;
  budgetMs?: number;
}

export interface ContentRuntime {
  store: ContentStore;
  artwork: ArtworkModel<PackagedImage>;
  network: NetworkPort & {
    /** Settles once the first state is known. */
    first: Promise<void>;
  };
  slotFor(url: string): ArtSlot | undefined;
}

let runtime: ContentRuntime | undefined;

export const contentRuntime = (): ContentRuntime | undefined => runtime;

export function resetContent(): void {
  runtime = undefined;
}

function followNetwork(watch: ContentRuntimeOptions["watchConnectivity"]): ContentRuntime["network"] {
  const listeners = createListeners<[boolean | undefined]>();
  let connected: boolean | undefined;
  let settle = () => {};
  const first = new Promise<void>((resolve) => {
    settle = resolve;
  });
  watch((next) => {
    connected = next;
    settle();
    listeners.emit(next);
  });
  return { first, isConnected: () => connected, subscribe: listeners.add };
}

/** Adds the built-in release's own ETag, so that the host needn't send that release again. */
function withBundleTag(
  fetch: ContentFetch,
  url: string,
  etag: string,
  store: () => ContentStore,
): ContentFetch {
  return (requested, request) => {
    const isFirstCheck =
      requested === url &&
      store().activeSource() === "bundle" &&
      !store().pending() &&
      !("If-None-Match" in request.headers);
    const headers = isFirstCheck ? { ...request.headers, "If-None-Match": etag } : request.headers;
    return fetch(requested, { ...request, headers });
  };
}

/** The build has checked the release that the application carries. Whatever else comes is checked here. */
function checkedByBuild(document: unknown): ReleaseValidation | undefined {
  const carried = contentBundle?.release?.release;
  return carried && document === carried ? { ok: true, errors: [] } : undefined;
}

export function createContentRuntime(options: ContentRuntimeOptions): ContentRuntime {
  const { storage, clock, fetch, baseUrl, cache, sha256 } = options;
  const bundle = usableBundle(options.bundle);
  const etag = bundle?.manifest.release?.etag;
  const store: ContentStore = createContentStore({
    storage,
    clock,
    baseUrl,
    fetch: etag ? withBundleTag(fetch, releaseUrl(baseUrl), etag, () => store) : fetch,
    bundled: bundle?.release?.release,
    validate: checkedByBuild,
  });
  const network = followNetwork(options.watchConnectivity);
  const artwork = createArtworkModel({
    content: store,
    bundled: bundle?.release?.artwork,
    cache,
    sha256,
    fetch,
    clock,
    network,
  });
  return { store, artwork, network, slotFor: createArtSlotFinder(store) };
}

/** A failed check on a device that isn't known to be connected says nothing about the host. */
export const launchOutcome = (outcome: StartupOutcome, connected: boolean | undefined): StartupOutcome =>
  outcome === "check-failed" && connected !== true ? "offline" : outcome;

export async function startContent(options: ContentStartOptions): Promise<StartupPlan | undefined> {
  const { clock, budgetMs, startedAt = nativeStartAt() } = options;
  try {
    if (!options.bundle) await loadContentBundle();
    const started = createContentRuntime(options);
    runtime = started;
    const { store, network } = started;
    await store.restore();
    const plan = await planStartup({ held: store, connectivity: true, clock, budgetMs, startedAt });
    const outcome = launchOutcome(plan.outcome, network.isConnected());
    const record = {
      outcome,
      waitedMs: Math.round(plan.waitedMs),
      doneAfterMs: Math.round(clock.now() - startedAt),
      nativeMs: Math.max(0, APP_START - startedAt),
    };
    markContentStartup(record);
    options.report("content_startup", {
      ...record,
      source: store.activeSource() ?? "none",
      v: store.active()?.v ?? 0,
    });
    return { ...plan, outcome };
  } catch {
    return undefined;
  }
}

/** Calls back once a device that holds no content receives some. */
export function onFirstContent(listener: () => void): void {
  const store = runtime?.store;
  if (!store || store.active()) return;
  const stop = store.subscribe(() => {
    stop();
    listener();
  });
}

function attempt<T>(step: () => T): T | undefined {
  try {
    return step();
  } catch {
    return undefined;
  }
}

const artworkRetries = createListeners();
let followsRecovery = false;

function retryArtwork() {
  attempt(() => runtime?.artwork.noteTransition());
  artworkRetries.emit();
}

/** Emits when failed images are worth a retry: at a screen transition, and when the service recovers. */
export function onArtworkRetry(listener: () => void): Unsubscribe {
  if (!followsRecovery) availability.onRecovered(retryArtwork);
  followsRecovery = true;
  return artworkRetries.add(listener);
}

/** Makes a waiting release the active one. True when there was one. */
export function contentTransition(): boolean {
  const promoted = attempt(() => runtime?.store.noteTransition()) ?? false;
  retryArtwork();
  return promoted;
}

export function contentImageSource(url: string | undefined): ImageSource<PackagedImage> | undefined {
  const slot = url ? runtime?.slotFor(url) : undefined;
  return slot && runtime?.artwork.imageSource(slot.artId, slot.variant);
}

/** Emits when images of the release may have arrived. */
export const onContentArt = (listener: () => void): Unsubscribe =>
  runtime?.artwork.subscribe(listener) ?? (() => {});
