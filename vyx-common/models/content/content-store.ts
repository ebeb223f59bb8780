import { createListeners, type StoragePort, type Timers, type Unsubscribe } from "../ports";
import { type ContentFetch, getWithTimeout } from "./get-with-timeout";
import type { ContentRelease } from "./release";
import { type ReleaseValidation, validateRelease, validateReleaseInSlices } from "./validate-release";

export const CONTENT_CURRENT_PATH = "/v1/content/current.json";
export const CONTENT_STORAGE_KEY = "content.release";
export const CONTENT_FETCH_TIMEOUT_MS = 15_000;

/** Where a release came from: built in, kept by an earlier run, or fetched by this one. */
export type ReleaseSource = "bundle" | "stored" | "download";

export interface HeldRelease {
  release: ContentRelease;
  etag?: string;
  source: ReleaseSource;
}

export type Freshness = "unknown" | "fresh" | "stale";

export interface ContentCheck {
  outcome: "no-endpoint" | "failed" | "not-modified" | "invalid" | "unchanged" | "downloaded";
  status?: number;
  errors?: readonly string[];
  ms: number;
}

export interface ContentStoreOptions {
  storage: Pick<StoragePort, "get" | "set">;
  fetch: ContentFetch;
  clock: Timers;
  bundled?: ContentRelease;
  /** In place of `validateRelease`, which still checks what this returns nothing for. */
  validate?(document: unknown): ReleaseValidation | undefined;
  timeoutMs?: number;
  checkOnTransition?: boolean;
  baseUrl?: string;
}

export interface ContentStore {
  /** Restores the release that an earlier run stored, unless the active one is newer. */
  restore(): Promise<void>;
  active(): ContentRelease | undefined;
  activeSource(): ReleaseSource | undefined;
  etag(): string | undefined;
  /** Downloaded, and waiting for the next screen transition. */
  pending(): ContentRelease | undefined;
  freshness(): Freshness;
  check(): Promise<ContentCheck>;
  promote(): boolean;
  /** For an active release that proved unusable: true once a newer one has taken its place. */
  recover(): Promise<boolean>;
  noteTransition(): boolean;
  /** Called whenever another release becomes active. */
  subscribe(listener: () => void): Unsubscribe;
}

const NOT_JSON = Symbol("not JSON");

export const releaseUrl = (baseUrl = ""): string => {
  const base = baseUrl.trim().replace(/\/+$/, "");
  return base && `${base}${CONTENT_CURRENT_PATH}`;
};

export function createContentStore(options: ContentStoreOptions): ContentStore {
  const { storage, clock, bundled, timeoutMs = CONTENT_FETCH_TIMEOUT_MS, checkOnTransition = true } = options;
  const url = releaseUrl(options.baseUrl);
  const listeners = createListeners();

  let active: HeldRelease | undefined;
  let pending: HeldRelease | undefined;
  let freshness: Freshness = "unknown";
  let checking: Promise<ContentCheck> | undefined;
  let recovering: Promise<boolean> | undefined;
  let recoveredFrom: ContentRelease | undefined;

  if (bundled && (options.validate?.(bundled) ?? validateRelease(bundled)).ok) {
    active = { release: bundled, source: "bundle" };
  }

  const validate = async (document: unknown) =>
    options.validate?.(document) ?? (await validateReleaseInSlices(document, clock));

  function activate(next: HeldRelease) {
    active = next;
    listeners.emit();
  }

  async function keep({ etag, release }: HeldRelease) {
    try {
      await storage.set(CONTENT_STORAGE_KEY, JSON.stringify({ etag, release }));
    } catch {
      // The release serves this run all the same; the next one downloads it again.
    }
  }

  /** Holds a release that the host returned. Returns how it compares with the one held so far. */
  function take(release: ContentRelease, etagHeader: string | null): "unchanged" | "downloaded" {
    const etag = etagHeader || undefined;
    const current = pending ?? active;
    if (current?.release.v === release.v) {
      const known = { ...current, etag: etagHeader === null ? current.etag : etag };
      if (pending) pending = known;
      else {
        active = known;
        freshness = "fresh";
      }
      return "unchanged";
    }
    const next: HeldRelease = { release, etag, source: "download" };
    if (active) {
      pending = next;
      freshness = "stale";
    } else {
      freshness = "fresh";
      activate(next);
    }
    return "downloaded";
  }

  async function runCheck(): Promise<Omit<ContentCheck, "ms">> {
    if (!url) return { outcome: "no-endpoint" };
    const base = pending ?? active;
    const headers = { Accept: "application/json", ...(base?.etag && { "If-None-Match": base.etag }) };
    const received = await getWithTimeout(options.fetch, url, headers, clock, timeoutMs, async (response) =>
      response.status === 200 ? response.json().catch(() => NOT_JSON) : undefined,
    );
    if (!received) return { outcome: "failed" };
    const [{ status, headers: sent }, body] = received;
    if (status === 304) {
      if (base) freshness = pending ? "stale" : "fresh";
      return { outcome: "not-modified", status };
    }
    if (status !== 200) return { outcome: "failed", status };
    if (body === NOT_JSON) return { outcome: "invalid", status, errors: ["body: not JSON"] };
    const { ok, errors } = await validate(body);
    if (!ok) return { outcome: "invalid", status, errors };
    const release = body as ContentRelease;
    const etag = sent.get("etag");
    const outcome = take(release, etag);
    await keep({ release, etag: etag || undefined, source: "download" });
    return { outcome, status };
  }

  function check(): Promise<ContentCheck> {
    const startedAt = clock.now();
    checking ??= runCheck()
      .then((result) => ({ ...result, ms: clock.now() - startedAt }))
      .finally(() => {
        checking = undefined;
      });
    return checking;
  }

  function promote(): boolean {
    if (!pending) return false;
    const next = pending;
    pending = undefined;
    freshness = "fresh";
    activate(next);
    return true;
  }

  return {
    async restore() {
      try {
        const text = await storage.get(CONTENT_STORAGE_KEY);
        if (!text) return;
        const { etag, release } = JSON.parse(text) as { etag?: unknown; release?: ContentRelease };
        if (!release || !(await validate(release)).ok) return;
        if (active && release.v < active.release.v) return;
        const tag = typeof etag === "string" && etag ? etag : undefined;
        activate({ release, etag: tag, source: "stored" });
      } catch {
        // What can't be read counts as not there.
      }
    },
    active: () => active?.release,
    activeSource: () => active?.source,
    etag: () => active?.etag,
    pending: () => pending?.release,
    freshness: () => freshness,
    check,
    promote,
    async recover() {
      if (promote()) return true;
      if (recovering) return recovering;
      // One search for a better release between two transitions, however many of its images are gone.
      if (!active || active.release === recoveredFrom) return false;
      recoveredFrom = active.release;
      recovering = check()
        .then(promote)
        .finally(() => {
          recovering = undefined;
        });
      return recovering;
    },
    noteTransition() {
      recoveredFrom = undefined;
      const promoted = promote();
      if (checkOnTransition) void check();
      return promoted;
    },
    subscribe: listeners.add,
  };
}
