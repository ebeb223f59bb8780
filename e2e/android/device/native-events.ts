import type { Reporter } from "./report";

interface DeviceEventEmitter {
  emit(name: string, event: unknown): void;
}

/** Events of the device that belong to no view. */
export function createNativeEvents(reporter: Reporter) {
  const callable = new Map<string, () => unknown>();
  Object.assign(globalThis, {
    RN$registerCallableModule: (name: string, make: () => unknown) => void callable.set(name, make),
  });
  return function emit(name: string, event: unknown = null) {
    reporter.guard(() => {
      const emitter = callable.get("RCTDeviceEventEmitter")?.() as DeviceEventEmitter;
      emitter.emit(name, event);
    });
  };
}

export type EmitNativeEvent = ReturnType<typeof createNativeEvents>;
