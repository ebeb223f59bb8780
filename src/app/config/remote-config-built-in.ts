import {
  ACCOUNT_APP_SETTINGS_ENABLED,
  ACCOUNT_NOTIFICATIONS_ENABLED,
  AD_TAG_ALLOWED_HOSTS,
  ADS_CSAI_TIMEOUT_MS,
  ADS_CSAI_VAST_URL,
  ADS_CSAI_VMAP_URL,
  ADS_ENABLED,
  ADS_SKIP_ENABLED,
  API_BASE_URL,
  type BuiltInRemoteConfig,
  CONSENT_PROMPT_ENABLED,
  CONTENT_BASE_URL,
  type EnvironmentName,
  GUEST_MODE_ENABLED,
  LIQUID_GLASS_ENABLED,
  MODERN_HOME_SCREEN_ENABLED,
  NATIVE_PLAYER_ENABLED,
  NATIVE_PLAYER_PLATFORMS,
  platformKey,
  type RemoteConfigEntry,
  type RemoteConfigValues,
} from "vyx-common/models/remote-config";
import type { AppEnv } from "../environment";

/** Build settings for development. Each acts only when it is exactly the boolean that changes something. */
export interface DevelopmentOverrides {
  readonly ads?: unknown;
  readonly adsSkip?: unknown;
  readonly consentPrompt?: unknown;
  readonly accountSections?: unknown;
  readonly modernHome?: unknown;
  readonly liquidGlass?: unknown;
}

const keysOf = (entry: RemoteConfigEntry) => [
  entry.key,
  ...NATIVE_PLAYER_PLATFORMS.map((platform) => platformKey(entry, platform)),
];

const valuesOf = (keys: readonly string[], value: boolean) =>
  Object.fromEntries(keys.map((key): [string, boolean] => [key, value]));

const NATIVE_PLAYER_KEYS = keysOf(NATIVE_PLAYER_ENABLED);
const ADS_KEYS = keysOf(ADS_ENABLED);
const ADS_SKIP_KEYS = keysOf(ADS_SKIP_ENABLED);
const CONSENT_PROMPT_KEYS = keysOf(CONSENT_PROMPT_ENABLED);
const MODERN_HOME_KEYS = keysOf(MODERN_HOME_SCREEN_ENABLED);
const ACCOUNT_KEYS = [ACCOUNT_APP_SETTINGS_ENABLED.key, ACCOUNT_NOTIFICATIONS_ENABLED.key];

/** The values that the application carries for the platforms it is built for. */
export const BUNDLED_DEFAULTS: RemoteConfigValues = Object.freeze({
  ...valuesOf([...NATIVE_PLAYER_KEYS, ...ADS_KEYS, ...ADS_SKIP_KEYS, ...MODERN_HOME_KEYS], true),
  ...valuesOf([...CONSENT_PROMPT_KEYS, ...ACCOUNT_KEYS], false),
  [ADS_CSAI_TIMEOUT_MS.key]: ADS_CSAI_TIMEOUT_MS.default,
  [LIQUID_GLASS_ENABLED.key]: true,
});

export function builtInRemoteConfig(
  environment: Pick<AppEnv, "name" | "bffBaseUrl" | "contentBaseUrl" | "allowedHosts">,
  guestModeEnabled?: unknown,
  nativePlayer?: unknown,
  { ads, adsSkip, consentPrompt, accountSections, modernHome, liquidGlass }: DevelopmentOverrides = {},
): BuiltInRemoteConfig {
  const acts = (given: unknown, value: boolean, ...where: EnvironmentName[]) =>
    given === value && where.includes(environment.name);

  const off = [
    ...(acts(nativePlayer, false, "local") ? NATIVE_PLAYER_KEYS : []),
    ...(acts(ads, false, "local") ? ADS_KEYS : []),
    ...(acts(adsSkip, false, "local") ? ADS_SKIP_KEYS : []),
    ...(acts(liquidGlass, false, "local") ? [LIQUID_GLASS_ENABLED.key] : []),
    ...(acts(modernHome, false, "local", "dev") ? MODERN_HOME_KEYS : []),
  ];
  const on = [
    ...(acts(consentPrompt, true, "local") ? CONSENT_PROMPT_KEYS : []),
    ...(acts(accountSections, true, "local") ? ACCOUNT_KEYS : []),
  ];
  const { api, content, ads: adHosts = [] } = environment.allowedHosts;
  const tagHosts = [...AD_TAG_ALLOWED_HOSTS, ...adHosts];
  const hasGuestMode = typeof guestModeEnabled === "boolean" || typeof guestModeEnabled === "string";

  return {
    values: {
      ...BUNDLED_DEFAULTS,
      ...(hasGuestMode && { [GUEST_MODE_ENABLED.key]: guestModeEnabled }),
      ...valuesOf(off, false),
      ...valuesOf(on, true),
      [API_BASE_URL.key]: environment.bffBaseUrl,
      [CONTENT_BASE_URL.key]: environment.contentBaseUrl,
    },
    allowedHosts: {
      [API_BASE_URL.key]: api,
      [CONTENT_BASE_URL.key]: content,
      [ADS_CSAI_VMAP_URL.key]: tagHosts,
      [ADS_CSAI_VAST_URL.key]: tagHosts,
    },
    // What a developer switched off stays off; what was switched on still follows the remote values.
    ...(off.length > 0 && { ignoreRemote: off }),
  };
}
