import { useMemo, useSyncExternalStore } from "react";
import type { TitleItem } from "../models/content";
import type { MarkKind, Position } from "../models/local-first";
import { useLocalFirst } from "./local-first-provider";

function useMark(kind: MarkKind, itemId: string, card?: TitleItem) {
  const store = useLocalFirst();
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

/** The card is kept with the mark, so that the list can be drawn without the service. */
export const useMyList = (itemId: string, card?: TitleItem) => useMark("myList", itemId, card);
export const useFavourite = (itemId: string) => useMark("favourite", itemId);
export const useLike = (itemId: string) => useMark("like", itemId);

export function useProgress(itemId: string) {
  const store = useLocalFirst();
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
