import type { Unsubscribe } from "../ports";

const listeners = new Set<() => void>();

/** Call it when the service has a new position, so that views with positions reload. */
export function progressSaved(): void {
  for (const listener of [...listeners]) listener();
}

/** A listener is held once, however often it is added. */
export function onProgressSaved(listener: () => void): Unsubscribe {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}
