import type { Reporter } from "./report";

type Listener = (...args: unknown[]) => void;

/** Expo's classes for native objects that JavaScript holds. */
export function createSharedObjectClasses({ guard }: Pick<Reporter, "guard">) {
  const listening = new WeakMap<object, Map<string, Set<Listener>>>();
  let lastId = 0;

  function listenersOf(emitter: object, name: string): Set<Listener> {
    const byName = listening.get(emitter) ?? new Map<string, Set<Listener>>();
    listening.set(emitter, byName);
    const listeners = byName.get(name) ?? new Set<Listener>();
    byName.set(name, listeners);
    return listeners;
  }

  class EventEmitter {
    addListener(name: string, listener: Listener) {
      listenersOf(this, name).add(listener);
      return { remove: () => this.removeListener(name, listener) };
    }
    removeListener(name: string, listener: Listener) {
      listenersOf(this, name).delete(listener);
    }
    removeAllListeners(name: string) {
      listenersOf(this, name).clear();
    }
    emit(name: string, ...args: unknown[]) {
      for (const listener of [...listenersOf(this, name)]) guard(() => listener(...args));
    }
  }

  class SharedObject extends EventEmitter {
    readonly __expo_shared_object_id__ = ++lastId;
    isReleased = false;
    release() {
      this.isReleased = true;
    }
  }

  class SharedRef extends SharedObject {}
  class NativeModule extends EventEmitter {}
  return { EventEmitter, SharedObject, SharedRef, NativeModule };
}

export type SharedObjectClasses = ReturnType<typeof createSharedObjectClasses>;
