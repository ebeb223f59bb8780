import { useMemo, useSyncExternalStore } from "react";
import type { TitleItem } from "../../models/content";
import type { LocalFirstStore, Position } from "../../models/local-first";
import { useLocalFirst } from "../../react/local-first-provider";
import { useMarkIn } from "../../react/use-mark-in";

export function useProgressIn(store: LocalFirstStore, itemId: string) {
  const progress = useSyncExternalStore(store.subscribe, () => store.progress(itemId));
  const operations = useMemo(
    () => ({
      save: (position: Position) => store.saveProgress(itemId, position),
      remove: () => store.removeProgress(itemId),
    }),
    [store, itemId],
  );
  return { progress, ...operations };
}

/** The card is kept with the mark, so that the list can be drawn without the service. */
export const useMyList = (itemId: string, card?: TitleItem) =>
  useMarkIn(useLocalFirst(), "myList", itemId, card);

export const useFavourite = (itemId: string) => useMarkIn(useLocalFirst(), "favourite", itemId);

export const useLike = (itemId: string) => useMarkIn(useLocalFirst(), "like", itemId);

export const useProgress = (itemId: string) => useProgressIn(useLocalFirst(), itemId);
