import { useMemo, useSyncExternalStore } from "react";
import type { TitleItem } from "../models/content";
import type { LocalFirstStore, MarkKind, Position } from "../models/local-first";
import { useLocalFirst } from "./local-first-provider";

export function useMarkIn(store: LocalFirstStore, kind: MarkKind, itemId: string, card?: TitleItem) {
  const on = useSyncExternalStore(store.subscribe, () => store.has(kind, itemId));
  const operations = useMemo(
    () => ({
      toggle: () => store.toggle(kind, itemId, card),
      set: (next: boolean) => store.setMark(kind, itemId, next, card),
    }),
    [store, kind, itemId, card],
  );
  return { on, ...operations };
}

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
