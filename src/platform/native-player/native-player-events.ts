/*
 * Keeps the player's listeners by event name and calls them synchronously, in the order they were
 * added.
 */
import type { NativePlayerEvents } from "./native-player-port";

type Listener = (event?: unknown) => void;

export function createNativeEvents() {
  const listeners = new Map<keyof NativePlayerEvents, Set<Listener>>();
  // Starts as false, so a first `tellPlaying(false)` emits nothing.
  let toldPlaying = false;

  function emit<Name extends keyof NativePlayerEvents>(
    name: Name,
    ...event: Parameters<NativePlayerEvents[Name]>
  ) {
    // Runs over a copy, so a listener that adds or removes others doesn't change who hears this
    // event.
    for (const listener of [...(listeners.get(name) ?? [])]) listener(...event);
  }

  return {
    emit,
    /** Emits changes only. */
    tellPlaying(isPlaying: boolean) {
      if (isPlaying === toldPlaying) return;
      toldPlaying = isPlaying;
      emit("playingChange", { isPlaying });
    },
    addListener<Name extends keyof NativePlayerEvents>(name: Name, listener: NativePlayerEvents[Name]) {
      const named = listeners.get(name) ?? new Set<Listener>();
      listeners.set(name, named.add(listener as Listener));
      return { remove: () => void named.delete(listener as Listener) };
    },
  };
}
