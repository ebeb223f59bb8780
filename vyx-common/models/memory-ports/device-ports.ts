import { createListeners, type LifecyclePort, type LifecycleState, type NetworkPort } from "../ports";

export function createMemoryLifecycle(): LifecyclePort & { emit(state: LifecycleState): void } {
  const listeners = createListeners<[LifecycleState]>();
  return { subscribe: listeners.add, emit: listeners.emit };
}

export function createFakeNetwork(connected = true): NetworkPort & { set(connected: boolean): void } {
  const listeners = createListeners<[boolean | undefined]>();
  let held = connected;
  return {
    isConnected: () => held,
    subscribe: listeners.add,
    set(value) {
      if (value === held) return;
      held = value;
      listeners.emit(value);
    },
  };
}
