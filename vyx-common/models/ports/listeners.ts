import type { Unsubscribe } from "./ports";

export interface Listeners<Args extends readonly unknown[] = []> {
  add(listener: (...args: Args) => void): Unsubscribe;
  /** Calls the present listeners in the order they were added. They may be added and removed meanwhile. */
  emit(...args: Args): void;
}

export function createListeners<Args extends readonly unknown[] = []>(): Listeners<Args> {
  // An entry for each subscription, so that one function can be subscribed twice.
  const entries = new Set<{ listener: (...args: Args) => void }>();
  return {
    add(listener) {
      const entry = { listener };
      entries.add(entry);
      return () => {
        entries.delete(entry);
      };
    },
    emit(...args) {
      for (const { listener } of [...entries]) listener(...args);
    },
  };
}
