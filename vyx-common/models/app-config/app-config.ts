import { brandProfile } from "../../brand";
import { isRecord, type JsonRecord } from "../values";

export const ALL_TOGGLES_OFF = {
  downloads: false,
  payments: false,
  passkeys: false,
  shorts: false,
  matchCentre: false,
  reminders: false,
  startOver: false,
  kidsProfiles: false,
};

export type ConfigToggles = typeof ALL_TOGGLES_OFF;

const TOGGLE_NAMES = Object.keys(ALL_TOGGLES_OFF) as (keyof ConfigToggles)[];

/** Toggles for screens: the document's, and one that comes from a switch. */
export interface FeatureToggles extends ConfigToggles {
  socialSignIn: boolean;
}

/** The service's configuration, after `normaliseConfig`. */
export interface AppConfigDocument {
  switches: Readonly<Record<string, boolean>>;
  locales: readonly string[];
  minVersion: string;
  maintenance: Readonly<Record<string, unknown>>;
  brand: string;
  toggles: ConfigToggles;
  resendSeconds: number;
  contentVersion: number;
  supportedLanguages: readonly string[];
  minAppVersion: string;
}

const textOr = (value: unknown, fallback: string) => (typeof value === "string" ? value : fallback);

function togglesOf(values: JsonRecord): ConfigToggles {
  const toggles = { ...ALL_TOGGLES_OFF };
  for (const name of TOGGLE_NAMES) toggles[name] = values[name] === true;
  return toggles;
}

const switchesOf = (values: JsonRecord) =>
  Object.fromEntries(
    Object.entries(values).filter((entry): entry is [string, boolean] => typeof entry[1] === "boolean"),
  );

const isTextList = (value: unknown): value is string[] =>
  Array.isArray(value) && value.length > 0 && value.every((item) => typeof item === "string");

export const defaultConfig = (brandToggles: JsonRecord): AppConfigDocument => ({
  switches: {
    "signin.sms": true,
    "signin.whatsapp": true,
    "signin.email": true,
    "signin.paused": false,
    "watch.guest": false,
  },
  locales: ["ar", "en"],
  minVersion: "1.0.0",
  maintenance: { on: false },
  brand: brandProfile().id,
  toggles: togglesOf(brandToggles),
  resendSeconds: 60,
  contentVersion: 0,
  supportedLanguages: brandProfile().languages,
  minAppVersion: "1.0.0",
});

/**
 * A document from any source, with every field of the right type. A `toggles` or `switches` object decides all of its
 * entries: what it leaves out is off, whatever the fallback says.
 */
export function normaliseConfig(input: unknown, fallback: AppConfigDocument): AppConfigDocument {
  if (!isRecord(input)) return fallback;
  const { contentVersion, supportedLanguages } = input;
  return {
    ...fallback,
    switches: isRecord(input.switches) ? switchesOf(input.switches) : fallback.switches,
    locales: isTextList(input.locales) ? input.locales : fallback.locales,
    minVersion: textOr(input.minVersion, fallback.minVersion),
    maintenance: isRecord(input.maintenance) ? input.maintenance : fallback.maintenance,
    brand: textOr(input.brand, fallback.brand),
    toggles: isRecord(input.toggles) ? togglesOf(input.toggles) : fallback.toggles,
    resendSeconds: typeof input.resendSeconds === "number" ? input.resendSeconds : fallback.resendSeconds,
    contentVersion:
      Number.isInteger(contentVersion) && Number(contentVersion) >= 0 ? Number(contentVersion) : 0,
    supportedLanguages: isTextList(supportedLanguages) ? supportedLanguages : fallback.supportedLanguages,
    minAppVersion: textOr(input.minAppVersion, fallback.minAppVersion),
  };
}

export const togglesFrom = (config: AppConfigDocument): FeatureToggles => ({
  ...config.toggles,
  socialSignIn: config.switches["social_signin.enabled"] === true,
});

export const contentVersionMoved = (previous: number | null | undefined, next: number): boolean =>
  previous !== null && previous !== undefined && previous !== next;
