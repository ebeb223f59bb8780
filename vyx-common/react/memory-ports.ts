import { createOnlineStore } from "../models/cache";
import {
  createDevCaptcha,
  createFakePlayerEngine,
  createFakeTimers,
  createMemoryAnalytics,
  createMemoryLifecycle,
  createMemoryStorage,
  createMemoryTelemetry,
  createMemoryToggles,
  createUnsupportedPasskeys,
} from "../models/memory-ports";
import { createMemoryDirection } from "./memory-direction";
import type { HostPorts, Ports } from "./ports";

const memoryPorts = () => ({
  storage: createMemoryStorage(),
  toggles: createMemoryToggles(),
  clock: createFakeTimers(),
  analytics: createMemoryAnalytics(),
  telemetry: createMemoryTelemetry(),
  captcha: createDevCaptcha(),
  passkeys: createUnsupportedPasskeys(),
  createEngine: ((callbacks) => createFakePlayerEngine(callbacks).engine) satisfies Ports["createEngine"],
  direction: createMemoryDirection(),
  online: createOnlineStore(),
  lifecycle: createMemoryLifecycle(),
});

type MemoryPorts = ReturnType<typeof memoryPorts>;

/** Ports that run without a device; the ports provider adds the rest. */
export const createMemoryPorts = <Overrides extends Partial<Ports> = Record<never, never>>(
  overrides?: Overrides,
): Omit<MemoryPorts, keyof Overrides> & Overrides & HostPorts =>
  ({ ...memoryPorts(), ...overrides }) as Omit<MemoryPorts, keyof Overrides> & Overrides & HostPorts;
