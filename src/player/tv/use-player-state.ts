import { useSyncExternalStore } from "react";
import type { Unsubscribe } from "vyx-common/models/ports";

interface Source {
  subscribe(listener: () => void): Unsubscribe;
}

/** Draws again only when what was selected is another value. */
export const usePlayerState = <From extends Source, Value>(
  from: From,
  select: (from: From) => Value,
): Value => useSyncExternalStore(from.subscribe, () => select(from));
