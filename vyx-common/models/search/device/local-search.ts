import type { AvailabilityModel } from "../../availability";
import type { ContentRelease, ContentStore, ReadContext, Viewer } from "../../content";
import type { Timers, Unsubscribe } from "../../ports";
import type { SearchFilters } from "../search-filters";
import type { SearchResults, SearchSuggestions, TrendingList } from "../search-records";
import { isPrepared, prepareSearch } from "./release-index";
import { searchLocal } from "./results";
import type { SearchReader } from "./search-candidates";
import { suggestLocal } from "./suggestions";
import { trendingLocal } from "./trending";

/** Tells a page of the device from one of the service. */
export const DEVICE_CURSOR_PREFIX = "device:";

export const isDeviceCursor = (cursor: string): boolean => cursor.startsWith(DEVICE_CURSOR_PREFIX);

/** Searches the release that the device holds. Without one, every search returns undefined. */
export interface LocalSearch {
  /** Whether the service can't search right now. */
  offline(): boolean;
  /** Resolves when a search can respond at once. */
  ready?(): Promise<void>;
  /** Emits when the service can't search any more. */
  onOffline?(listener: () => void): Unsubscribe;
  results(query: string, filters: SearchFilters, cursor?: string, limit?: number): SearchResults | undefined;
  suggest(query: string): SearchSuggestions | undefined;
  trending(): TrendingList | undefined;
  dispose(): void;
}

export interface LocalSearchOptions {
  content: Pick<ContentStore, "active"> & Partial<Pick<ContentStore, "subscribe">>;
  viewer(): Viewer;
  clock: Pick<Timers, "now">;
  availability: Pick<AvailabilityModel, "beforeAction" | "featureState" | "subscribe">;
  image?: ReadContext["image"];
  /** Runs work between the responses to keys. Without it, a release is indexed at once. */
  whenIdle?(work: () => void): void;
}

/** Shorter than a frame, so that no key waits for it. */
const SLICE_MS = 4;

export function createLocalSearch(options: LocalSearchOptions): Required<LocalSearch> {
  const { content, viewer, clock, availability, image, whenIdle } = options;

  function prepareSlice(release: ContentRelease) {
    const endMs = clock.now() + SLICE_MS;
    prepareSearch(release, () => clock.now() >= endMs);
  }
  async function ready() {
    for (let release = content.active(); release && !isPrepared(release); release = content.active()) {
      const next = release;
      if (whenIdle) await new Promise<void>((resolve) => whenIdle(() => resolve(prepareSlice(next))));
      else prepareSearch(next);
    }
  }
  const reader = (): SearchReader => {
    const { lang: locale, audience, deviceClass, maxMaturityRank, blocked } = viewer();
    return { locale, audience, deviceClass, maxMaturityRank, blocked, now: clock.now(), image };
  };

  void ready();
  const unsubscribe = content.subscribe?.(() => void ready());

  return {
    offline: () => availability.beforeAction("search").state !== "available",
    ready,
    onOffline: (listener) =>
      availability.subscribe(() => {
        if (availability.featureState("search").state !== "available") listener();
      }),
    results(query, { type, lang }, cursor, limit) {
      const release = content.active();
      if (!release) return undefined;
      const page = searchLocal(release, {
        ...reader(),
        query,
        type: type === "all" ? undefined : type,
        lang: lang === "any" ? undefined : lang,
        cursor: cursor?.slice(DEVICE_CURSOR_PREFIX.length),
        limit,
      });
      return page.nextCursor ? { ...page, nextCursor: DEVICE_CURSOR_PREFIX + page.nextCursor } : page;
    },
    suggest(query) {
      const release = content.active();
      return release && suggestLocal(release, { ...reader(), query });
    },
    trending() {
      const release = content.active();
      return release && trendingLocal(release, reader());
    },
    dispose: () => unsubscribe?.(),
  };
}
