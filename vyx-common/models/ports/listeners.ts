import type { Unsubscribe } from "./ports";

export interface Listeners<Args extends readonly unknown[] = []> {
  add(listener: (...args: Args) => void): Unsubscribe;
  /** Calls those registered now, in the order they came. They may come and go meanwhile. */
  tell(...args: Args): void;
}

export function createListeners<Args extends readonly unknown[] = []>(): Listeners<Args> {
  const listeners = new Set<(...args: Args) => void>();
  return {
    add(listener) {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
    tell(...args) {
      for (const listener of [...listeners]) listener(...args);
    },
  };
}
