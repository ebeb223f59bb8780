import { useMemo, useSyncExternalStore } from "react";
import type { TitleItem } from "../models/content";
import type { LocalFirstStore, MarkKind } from "../models/local-first";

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
