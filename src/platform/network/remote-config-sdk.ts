import type { Unsubscribe } from "vyx-common/models/ports";

/** What the remote-configuration port needs of the service's client library. */
export interface RemoteConfigClient {
  configure(settings: { minimumFetchIntervalMs: number; fetchTimeoutMs: number }): void;
  fetchAndActivate(): Promise<unknown>;
  activate(): Promise<unknown>;
  /** Only what came from the service, by parameter name. */
  remoteValues(): Record<string, string>;
  /** 0 or less when there was no fetch yet. */
  fetchTimeMillis(): number;
  onConfigUpdate(
    listener: (names: readonly string[]) => void,
    onError: (error: unknown) => void,
  ): Unsubscribe;
}

interface SdkInstance {
  settings: { minimumFetchIntervalMillis: number; fetchTimeoutMillis: number };
  readonly fetchTimeMillis: number;
}

/** The functions that the libraries for devices and for browsers have in common. */
interface Sdk<Instance> {
  fetchAndActivate(instance: Instance): Promise<boolean>;
  activate(instance: Instance): Promise<boolean>;
  getAll(instance: Instance): Record<string, { getSource(): string; asString(): string }>;
  onConfigUpdate(
    instance: Instance,
    observer: {
      next(update: { getUpdatedKeys(): Set<string> }): void;
      error(error: unknown): void;
      complete(): void;
    },
  ): Unsubscribe;
}

export const adaptSdk = <Instance extends SdkInstance>(
  sdk: Sdk<Instance>,
  instance: Instance,
): RemoteConfigClient => ({
  configure({ minimumFetchIntervalMs, fetchTimeoutMs }) {
    instance.settings = {
      minimumFetchIntervalMillis: minimumFetchIntervalMs,
      fetchTimeoutMillis: fetchTimeoutMs,
    };
  },
  fetchAndActivate: () => sdk.fetchAndActivate(instance),
  activate: () => sdk.activate(instance),
  remoteValues: () =>
    Object.fromEntries(
      Object.entries(sdk.getAll(instance))
        .filter(([, value]) => value.getSource() === "remote")
        .map(([name, value]) => [name, value.asString()]),
    ),
  fetchTimeMillis: () => instance.fetchTimeMillis,
  onConfigUpdate: (listener, onError) =>
    sdk.onConfigUpdate(instance, {
      next: (update) => listener([...update.getUpdatedKeys()]),
      error: onError,
      complete: () => {},
    }),
});
