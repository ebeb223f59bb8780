import { createListeners, type RemoteConfigPort } from "../ports";

type Values = Readonly<Record<string, string>>;

export interface MemoryRemoteConfig extends RemoteConfigPort {
  /** How often values were fetched, failures included. */
  readonly fetches: number;
  setServer(values: Values): void;
  fail(on: boolean): void;
  /** A real-time update: the values are in force at once. */
  pushUpdate(values: Values): void;
}

export interface MemoryRemoteConfigOptions {
  server?: Values;
  now?: () => number;
}

function changedKeys(before: Values, after: Values): string[] {
  const keys = new Set([...Object.keys(before), ...Object.keys(after)]);
  return [...keys].filter((key) => before[key] !== after[key]).sort();
}

export function createMemoryRemoteConfig(options: MemoryRemoteConfigOptions = {}): MemoryRemoteConfig {
  const now = options.now ?? (() => 0);
  const listeners = createListeners<[readonly string[]]>();
  let server: Values = { ...options.server };
  let active: Values = {};
  let activatedAt: number | null = null;
  let failing = false;
  let fetches = 0;

  function activate() {
    active = { ...server };
    activatedAt = now();
  }

  return {
    get fetches() {
      return fetches;
    },
    async fetchAndActivate() {
      fetches += 1;
      if (failing) return false;
      activate();
      return true;
    },
    onUpdate: listeners.add,
    getAll: () => ({ ...active }),
    lastFetched: () => activatedAt,
    setServer(values) {
      server = { ...values };
    },
    fail(on) {
      failing = on;
    },
    pushUpdate(values) {
      const changed = changedKeys(active, values);
      server = { ...values };
      activate();
      if (changed.length > 0) listeners.emit(changed);
    },
  };
}
