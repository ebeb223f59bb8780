import { resolveEndpoint, resolveTagUrl, type UrlContext } from "./allowed-url";
import {
  GUEST_MODE_ENABLED,
  parameterName,
  type RemoteConfigEntry,
  type RemoteConfigValue,
} from "./catalogue";
import { asText, asToggle, asWholeNumber } from "./coercion";

/** The values in force, by catalogue key. */
export type RemoteConfigValues = Readonly<Record<string, RemoteConfigValue>>;

/** Built-in defaults, for the time before, or without, a remote value. */
export interface BuiltInRemoteConfig {
  readonly values: Readonly<Record<string, unknown>>;
  /** Hosts that remote endpoints may name, by catalogue key. */
  readonly allowedHosts: Readonly<Record<string, readonly string[] | undefined>>;
  /** Remote parameters that this build doesn't listen to. */
  readonly ignoreRemote?: readonly string[];
}

interface Layers {
  readonly remote?: unknown;
  readonly builtIn?: unknown;
}

export interface ResolvedValue {
  readonly value: RemoteConfigValue;
  readonly source: "remote" | "builtIn" | "default";
}

/** Only remote endpoints are checked: the build may name any host. */
export function usable(
  entry: RemoteConfigEntry,
  value: unknown,
  remote: boolean,
  context?: UrlContext,
): RemoteConfigValue | undefined {
  switch (entry.type) {
    case "boolean":
      return asToggle(value);
    case "string":
      return asText(value);
    case "number":
      return asWholeNumber(value, entry.range);
    case "endpoint":
      if (!remote) return asText(value);
      if (!context) return undefined;
      return entry.query ? resolveTagUrl(value, context) : resolveEndpoint(value, context);
  }
}

export function resolveValueFrom(
  entry: RemoteConfigEntry,
  { remote, builtIn }: Layers,
  context?: UrlContext,
): ResolvedValue {
  const fromRemote = usable(entry, remote, true, context);
  if (fromRemote !== undefined) return { value: fromRemote, source: "remote" };
  const fromBuild = usable(entry, builtIn, false, context);
  if (fromBuild !== undefined) return { value: fromBuild, source: "builtIn" };
  return { value: entry.default, source: "default" };
}

export const resolveValue = (
  entry: RemoteConfigEntry,
  layers: Layers,
  context?: UrlContext,
): RemoteConfigValue => resolveValueFrom(entry, layers, context).value;

export function resolveAll(
  entries: readonly RemoteConfigEntry[],
  remoteValues: Readonly<Record<string, unknown>>,
  builtIn: BuiltInRemoteConfig,
  environment: string,
): RemoteConfigValues {
  const resolve = (entry: RemoteConfigEntry) =>
    resolveValue(
      entry,
      { remote: remoteValues[parameterName(entry, environment)], builtIn: builtIn.values[entry.key] },
      { environment, allowedHosts: builtIn.allowedHosts[entry.key] ?? entry.allowedHosts ?? [] },
    );
  return Object.fromEntries(entries.map((entry) => [entry.key, resolve(entry)]));
}

export const resolveGuestMode = (builtIn?: unknown, remote?: unknown): boolean =>
  resolveValue(GUEST_MODE_ENABLED, { remote, builtIn }) === true;

/** Nobody can sign in while sign-in is down, so everybody may go on as a guest. */
export const guestModeInEffect = (
  guestMode: boolean,
  { signInAvailable }: { signInAvailable: boolean },
): boolean => guestMode || !signInAvailable;
