import {
  createListeners,
  type LifecyclePort,
  type RemoteConfigPort,
  type StoragePort,
  type Unsubscribe,
} from "vyx-common/models/ports";
import {
  ACCOUNT_APP_SETTINGS_ENABLED,
  ACCOUNT_NOTIFICATIONS_ENABLED,
  API_BASE_URL,
  asText,
  type BuiltInRemoteConfig,
  type ClientPlatform,
  CONTENT_BASE_URL,
  createRemoteConfigApplier,
  createStoredRemoteConfig,
  type EnvironmentName,
  followRemoteConfig,
  type HomeScreenKind,
  homeScreenInEffect,
  LIQUID_GLASS_ENABLED,
  type RemoteConfigApplier,
  type RemoteConfigEntry,
  type RemoteConfigSource,
  type RemoteConfigValue,
  type RemoteConfigValues,
  resolveEndpoint,
} from "vyx-common/models/remote-config";
import { BUNDLED_DEFAULTS } from "./remote-config-built-in";

export { BUNDLED_DEFAULTS, builtInRemoteConfig } from "./remote-config-built-in";

interface InForce {
  readonly source: RemoteConfigSource;
  readonly applier: RemoteConfigApplier;
  readonly environment: EnvironmentName;
  readonly apiHosts: readonly string[];
}

let inForce: InForce | undefined;
let stopFollowing: Unsubscribe | undefined;
const homeKindListeners = createListeners();
const transitionListeners = createListeners();
let subscribers = createListeners();

/** Puts the last run's values in force. Nothing is fetched before `startRemoteConfig`. */
export async function initRemoteConfig({
  port,
  storage,
  builtIn,
  environment,
}: {
  port: RemoteConfigPort;
  storage: StoragePort;
  builtIn: BuiltInRemoteConfig;
  environment: EnvironmentName;
}): Promise<void> {
  const stored = createStoredRemoteConfig(port, storage);
  await stored.restore();
  const source = without(stored, builtIn.ignoreRemote ?? []);
  const applier = createRemoteConfigApplier({ builtIn, environment, remote: source.getAll() });
  applier.onAppliedAtOnce(() => homeKindListeners.emit());
  inForce = { source, applier, environment, apiHosts: builtIn.allowedHosts[API_BASE_URL.key] ?? [] };
}

const without = (source: RemoteConfigSource, ignored: readonly string[]): RemoteConfigSource => ({
  ...source,
  getAll: () =>
    Object.fromEntries(Object.entries(source.getAll()).filter(([name]) => !ignored.includes(name))),
});

/** Fetches now and at each return to the foreground, and follows the updates in between. */
export function startRemoteConfig(lifecycle: LifecyclePort): void {
  if (!inForce || stopFollowing) return;
  const { source, applier } = inForce;

  const fetchValues = async () => {
    try {
      if (await source.fetchAndActivate()) applier.offer(source.getAll());
    } catch {
      // The values in force stay.
    }
  };

  const unfollow = followRemoteConfig(source, applier);
  const unsubscribe = lifecycle.subscribe((state) => {
    if (state === "active") void fetchValues();
  });
  stopFollowing = () => {
    unfollow();
    unsubscribe();
  };
  void fetchValues();
}

/** The value in force; undefined before initialisation, as with the accessors below. */
export const remoteValue = (entry: RemoteConfigEntry): RemoteConfigValue | undefined =>
  inForce?.applier.get(entry);

export const remoteValues = (): RemoteConfigValues | undefined => inForce?.applier.values();

/** The addresses of this run, each empty when neither the service nor the build names one. */
export const endpoints = () =>
  inForce && {
    apiBaseUrl: asText(inForce.applier.get(API_BASE_URL)) ?? "",
    contentBaseUrl: asText(inForce.applier.get(CONTENT_BASE_URL)) ?? "",
  };

/** Whether the service's address is one that a remote value could name, and not only this build's own. */
export const apiReachableByDesign = (): boolean | undefined =>
  inForce &&
  resolveEndpoint(inForce.applier.get(API_BASE_URL), {
    environment: inForce.environment,
    allowedHosts: inForce.apiHosts,
  }) !== undefined;

export const homeScreenKind = (platform: ClientPlatform): HomeScreenKind =>
  homeScreenInEffect(remoteValues() ?? BUNDLED_DEFAULTS, platform);

/** Called whenever the home screen may have changed its kind, also within a screen. */
export const onHomeScreenKind = homeKindListeners.add;

const isOn = (entry: RemoteConfigEntry) => (remoteValue(entry) ?? entry.default) === true;

export const liquidGlassEnabled = () => isOn(LIQUID_GLASS_ENABLED);
export const accountAppSettingsEnabled = () => isOn(ACCOUNT_APP_SETTINGS_ENABLED);
export const accountNotificationsEnabled = () => isOn(ACCOUNT_NOTIFICATIONS_ENABLED);

/** The step of a screen transition that brings the waiting values into force. */
export function remoteConfigTransition(): void {
  inForce?.applier.screenTransition();
  transitionListeners.emit();
  subscribers.emit();
}

/** Called at every screen transition, changed values or not, before those of `subscribeRemoteConfig`. */
export const onRemoteConfigTransition = transitionListeners.add;
export const subscribeRemoteConfig = (listener: () => void): Unsubscribe => subscribers.add(listener);

export function resetRemoteConfig(): void {
  stopFollowing?.();
  stopFollowing = undefined;
  inForce = undefined;
  subscribers = createListeners();
}
