/** Gives a number from 0 up to 1. */
export type Random = () => number;

/** Facts about the application that ad servers may request. */
export interface AdMacros {
  userAgent?: string;
  deviceId?: string;
  appBundle?: string;
  appName?: string;
  podMaxDurSec?: number;
}

export interface TagOptions {
  macros?: AdMacros;
  personalised: boolean;
  random?: Random;
}

export const POD_AD_SLOTS = 3;

const TAG_MACRO = /\{\{\s*([A-Z\d_]+)\s*\}\}|%7B%7B\s*([A-Z\d_]+)\s*%7D%7D/gi;
const CACHE_BUSTING = /\[CACHEBUSTING\]|%5BCACHEBUSTING%5D/gi;
const ERROR_CODE = /\[ERRORCODE\]|%5BERRORCODE%5D/gi;

const eightDigits = (random: Random) => String(10_000_000 + Math.floor(random() * 90_000_000));

/** The US Privacy text, whose third letter says whether the viewer has opted out. */
export const usPrivacy = (personalised: boolean): string => (personalised ? "1YNN" : "1YYN");

function podLength(seconds = 0): string {
  return Number.isFinite(seconds) && seconds > 0 ? String(Math.floor(seconds)) : "";
}

/** Fills in a tag's "{{NAME}}" macros. Those without a value go away. */
export function fillTagMacros(
  tag: string,
  { macros = {}, personalised, random = Math.random }: TagOptions,
): string {
  const values: ReadonlyMap<string, () => string | undefined> = new Map([
    ["CACHEBUSTER", () => eightDigits(random)],
    ["USER_AGENT", () => macros.userAgent],
    ["DEVICE_ID", () => macros.deviceId],
    ["APP_BUNDLE", () => macros.appBundle],
    ["APP_NAME", () => macros.appName],
    ["POD_AD_SLOTS", () => String(POD_AD_SLOTS)],
    ["POD_MAX_DUR", () => podLength(macros.podMaxDurSec)],
    ["US_PRIVACY", () => usPrivacy(personalised)],
  ]);
  return tag.replace(TAG_MACRO, (_, plain?: string, encoded?: string) =>
    encodeURIComponent(values.get((plain ?? encoded ?? "").toUpperCase())?.() ?? ""),
  );
}

/** Fills in the macros of the VAST standard. Without a code, that of the error stays. */
export function expandMacros(
  url: string,
  { errorCode, random = Math.random }: { errorCode?: number; random?: Random } = {},
): string {
  const expanded = url.replace(CACHE_BUSTING, () => eightDigits(random));
  return errorCode === undefined ? expanded : expanded.replace(ERROR_CODE, String(errorCode));
}
