import { useSyncExternalStore } from "react";
import type { TitleItem, TitlePage } from "vyx-common/models/content";
import {
  createLocalFirstStore,
  type LocalFirstOptions,
  type LocalFirstStore,
} from "vyx-common/models/local-first";
import { progressSaved } from "vyx-common/models/playback";
import type { LifecyclePort, Unsubscribe } from "vyx-common/models/ports";
import { DEFAULT_RETRY } from "vyx-common/models/service";
import { useMarkIn, useProgressIn } from "vyx-common/react";
import { apiClient } from "../../api/client";
import { tvPlatform } from "../../platform/device";
import { createStorage } from "../../platform/storage/storage";
import { randomUuid } from "../../platform/uuid";
import { SIZES } from "../../ui/theme/sizes";
import { isKeptBack } from "../content/reads";
import { availability } from "../online-reporting/online-reporting";
import { LONGEST_RELOAD_GAP_MS } from "../online-reporting/recovery-reloads";
import { serviceTimers } from "../service-timers";
import { activeTitleRule } from "./local-first-title-rule";

let appStore: LocalFirstStore | undefined;
let notedOwner: string | null | undefined;

/** How many changes wait for the service at most. */
export const syncBudget = (
  device: keyof typeof SIZES.sync.maxItems = tvPlatform() ? "tv" : "phone",
): number => SIZES.sync.maxItems[device];

export const createAppLocalFirst = (options: LocalFirstOptions): LocalFirstStore =>
  createLocalFirstStore(options);

/** The marks and positions of whoever is watching: one store for the whole process. */
export function localFirst(): LocalFirstStore {
  appStore ??= createAppLocalFirst({
    storage: createStorage(),
    api: apiClient,
    timers: serviceTimers,
    availability,
    maxItems: syncBudget(),
    titleRule: activeTitleRule,
    isKeptBack,
    delivered: progressSaved,
    newKey: randomUuid,
    // The endpoint may be out alone, while its feature counts as available. Nothing else holds the retries back then.
    retry: { ...DEFAULT_RETRY, capMs: LONGEST_RELOAD_GAP_MS },
  });
  return appStore;
}

/** The card that is kept with a mark, without what only a page or a row knows. */
export function titleCardOf(title: TitleItem | TitlePage): TitleItem {
  const { tagline, year, runtimeMin } = title;
  return {
    kind: "title",
    id: title.id,
    titleKind: title.titleKind,
    name: title.name,
    ...(tagline && { tagline }),
    ...(year !== undefined && { year }),
    rating: title.rating,
    maturityRank: title.maturityRank,
    kidsSafe: title.kidsSafe,
    ...(runtimeMin !== undefined && { runtimeMin }),
    genres: title.genres,
    artwork: title.artwork,
  };
}

/** Sends what waits, and reads what other devices changed, at each return to the foreground. */
export const startLocalFirst = (lifecycle: LifecyclePort, store = localFirst()): Unsubscribe =>
  lifecycle.subscribe((state) => {
    if (state === "active") store.recover().catch(() => {});
  });

export function localFirstTransition(store = appStore): void {
  try {
    store?.noteTransition();
  } catch {
    // The change of screens goes on.
  }
}

/** Sets the owner of the store's marks, null for a guest. The same owner again changes nothing. */
export function noteLocalOwner(profileId: string | null, store = localFirst()): void {
  if (store === appStore) {
    if (profileId === notedOwner) return;
    notedOwner = profileId;
  }
  store.setOwner(profileId).catch(() => {});
}

export function resetLocalFirst(): void {
  appStore?.dispose();
  appStore = undefined;
  notedOwner = undefined;
}

/** The store, for a component that re-renders whenever anything in it changes. */
export function useLocalModel(): LocalFirstStore {
  const store = localFirst();
  useSyncExternalStore(store.subscribe, store.snapshot);
  return store;
}

export const useMyList = (titleId: string, card?: TitleItem) =>
  useMarkIn(localFirst(), "myList", titleId, card);
export const useProgress = (itemId: string) => useProgressIn(localFirst(), itemId);
