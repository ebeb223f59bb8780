import {
  ADS_CSAI_TIMEOUT_MS,
  ADS_ENABLED,
  ADS_SKIP_ENABLED,
  type ClientPlatform,
  CONSENT_PROMPT_ENABLED,
  CSAI_TIMEOUT_DEFAULT_MS,
  CSAI_TIMEOUT_RANGE,
  MODERN_HOME_SCREEN_ENABLED,
  NATIVE_PLAYER_ENABLED,
  NATIVE_PLAYER_PLATFORMS,
  platformKey,
  type RemoteConfigEntry,
} from "./catalogue";
import { asToggle, asWholeNumber } from "./coercion";

/** Resolved or raw values by catalogue key. */
export type FeatureValues = Readonly<Record<string, unknown>>;
export type HomeScreenKind = "modernHomeScreen" | "classicHomeScreen";

/** A feature can be switched off everywhere or on one platform alone, so both switches must be on. */
const bothOn = (values: FeatureValues, entry: RemoteConfigEntry, platform: ClientPlatform) =>
  asToggle(values[entry.key]) === true && asToggle(values[platformKey(entry, platform)]) === true;

export const nativePlayerInEffect = (values: FeatureValues, platform: ClientPlatform): boolean =>
  NATIVE_PLAYER_PLATFORMS.includes(platform) && bothOn(values, NATIVE_PLAYER_ENABLED, platform);

export function adsInEffect(values: FeatureValues, platform: ClientPlatform, engineKind: string): boolean {
  if (engineKind === "standard") return false;
  if (NATIVE_PLAYER_PLATFORMS.includes(platform) && engineKind !== "native") return false;
  return bothOn(values, ADS_ENABLED, platform);
}

export const skipInEffect = (values: FeatureValues, platform: ClientPlatform): boolean =>
  bothOn(values, ADS_SKIP_ENABLED, platform);

export const consentPromptInEffect = (values: FeatureValues, platform: ClientPlatform): boolean =>
  bothOn(values, CONSENT_PROMPT_ENABLED, platform);

export const homeScreenInEffect = (values: FeatureValues, platform: ClientPlatform): HomeScreenKind =>
  bothOn(values, MODERN_HOME_SCREEN_ENABLED, platform) ? "modernHomeScreen" : "classicHomeScreen";

export const csaiTimeoutMs = (values: FeatureValues, platform: ClientPlatform): number =>
  asWholeNumber(values[platformKey(ADS_CSAI_TIMEOUT_MS, platform)], CSAI_TIMEOUT_RANGE) ??
  asWholeNumber(values[ADS_CSAI_TIMEOUT_MS.key], CSAI_TIMEOUT_RANGE) ??
  CSAI_TIMEOUT_DEFAULT_MS;
