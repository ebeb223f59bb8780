import { createListeners, type RemoteConfigPort, type Unsubscribe } from "../ports";
import {
  APPLY_AT_ONCE_KEYS,
  READ_ENTRIES,
  type RemoteConfigEntry,
  type RemoteConfigValue,
} from "./catalogue";
import { type BuiltInRemoteConfig, type RemoteConfigValues, resolveAll } from "./resolution";

export interface RemoteConfigApplierOptions {
  readonly entries?: readonly RemoteConfigEntry[];
  readonly builtIn: BuiltInRemoteConfig;
  readonly environment: string;
  /** Raw values by remote parameter name. */
  readonly remote?: Readonly<Record<string, unknown>>;
}

/**
 * Holds the values in force. A screen on show never changes under the viewer: new values wait for the next
 * screen transition, new endpoints for the next start, and only the apply-at-once keys come into force on arrival.
 */
export interface RemoteConfigApplier {
  values(): RemoteConfigValues;
  get(entry: RemoteConfigEntry): RemoteConfigValue | undefined;
  /** Returns the keys that wait for the next screen transition. */
  offer(remote: Readonly<Record<string, unknown>>): readonly string[];
  /** Returns the keys that came into force. */
  screenTransition(): readonly string[];
  /** The endpoints that will be others at the next start. */
  pendingEndpoints(): readonly string[];
  onAppliedAtOnce(listener: (keys: readonly string[]) => void): Unsubscribe;
}

const appliesAtOnce = (key: string) =>
  APPLY_AT_ONCE_KEYS.some((atOnce) => key === atOnce || key.startsWith(`${atOnce}_`));

export function createRemoteConfigApplier({
  entries = READ_ENTRIES,
  builtIn,
  environment,
  remote = {},
}: RemoteConfigApplierOptions): RemoteConfigApplier {
  const endpointKeys = new Set(entries.filter(({ type }) => type === "endpoint").map(({ key }) => key));
  const appliedAtOnce = createListeners<[keys: readonly string[]]>();
  let latest = resolveAll(entries, remote, builtIn, environment);
  let applied = latest;

  const differing = () =>
    Object.keys(latest)
      .filter((key) => latest[key] !== applied[key])
      .sort();
  const waiting = () => differing().filter((key) => !endpointKeys.has(key));
  const apply = (keys: readonly string[]) => {
    const taken = Object.entries(latest).filter(([key]) => keys.includes(key));
    applied = { ...applied, ...Object.fromEntries(taken) };
  };

  return {
    values: () => ({ ...applied }),
    get: ({ key }) => applied[key],
    offer(offered) {
      latest = resolveAll(entries, offered, builtIn, environment);
      const atOnce = waiting().filter(appliesAtOnce);
      apply(atOnce);
      if (atOnce.length > 0) appliedAtOnce.emit(atOnce);
      return waiting();
    },
    screenTransition() {
      const keys = waiting();
      apply(keys);
      return keys;
    },
    pendingEndpoints: () => differing().filter((key) => endpointKeys.has(key)),
    onAppliedAtOnce: appliedAtOnce.add,
  };
}

/** A remote-configuration port whose values may come from the stored snapshot, which also holds booleans. */
export type RemoteConfigSource = Omit<RemoteConfigPort, "getAll"> & {
  getAll(): Readonly<Record<string, string | boolean>>;
};

/** Offers the source's values now and after each update that it reports. */
export function followRemoteConfig(source: RemoteConfigSource, applier: RemoteConfigApplier): Unsubscribe {
  applier.offer(source.getAll());
  return source.onUpdate(() => applier.offer(source.getAll()));
}
