import type { Unsubscribe } from "./ports";

export interface Listeners<Args extends readonly unknown[] = []> {
  add(listener: (...args: Args) => void): Unsubscribe;
  /** Calls those registered now, in the order they came. They may come and go meanwhile. */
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
