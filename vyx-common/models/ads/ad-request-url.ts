import type { ClientPlatform } from "../remote-config/catalogue";
import { expandMacros, fillTagMacros, type TagOptions } from "./ad-macros";
import { isWebUrl, MAX_URL_CHARS } from "./web-url";

/** Where an ad server answers requests, and where those that may not follow the viewer belong. */
export const AD_REQUEST_HOSTS: readonly string[] = [
  "pubads.g.doubleclick.net",
  "securepubads.g.doubleclick.net",
];
export const LIMITED_ADS_HOST = "pagead2.googlesyndication.com";

export const WEB_AD_PLATFORMS: readonly ClientPlatform[] = ["web", "tizen", "webos", "vidaa"];

const MAX_CORRELATOR = 1e15;
const PERSONAL_PARAMS: ReadonlySet<string> = new Set(["npa", "ltd", "rdid", "idtype", "is_lat", "ppid"]);
const BASE = /^([^/]*\/\/)([^/]*)(\/gampad\/.*)$/s;

export interface AdRequestOptions extends TagOptions {
  platform: ClientPlatform;
}

/** The name of a query parameter in lower case, however it is written. */
export function paramName(param: string): string {
  const name = param.split("=", 1)[0] ?? "";
  try {
    return decodeURIComponent(name).toLowerCase();
  } catch {
    return name.toLowerCase();
  }
}

function limitedBase(base: string): string {
  const [, scheme = "", host = "", path = ""] = BASE.exec(base) ?? [];
  return AD_REQUEST_HOSTS.includes(host.toLowerCase()) ? `${scheme}${LIMITED_ADS_HOST}${path}` : base;
}

/** Empty when a value has half a character, which no address can hold. */
function filled(tag: string, options: TagOptions): string {
  try {
    return fillTagMacros(tag, options);
  } catch {
    return "";
  }
}

/** The address to ask for a tag's document, by what the viewer allows; null when the tag leads nowhere. */
export function buildAdRequestUrl(tag: string, options: AdRequestOptions): string | null {
  const { personalised, platform, random = Math.random } = options;
  if (tag.length > MAX_URL_CHARS) return null;
  const [url = ""] = expandMacros(filled(tag.trim(), options), { random }).split("#", 1);
  if (!isWebUrl(url)) return null;
  const [base = ""] = url.split("?", 1);
  const isLimited = !personalised && WEB_AD_PLATFORMS.includes(platform);
  const kept = url
    .slice(base.length + 1)
    .split("&")
    .filter((param) => {
      const name = paramName(param);
      return param !== "" && name !== "correlator" && (personalised || !PERSONAL_PARAMS.has(name));
    });
  const params = [
    ...kept,
    `correlator=${Math.floor(random() * MAX_CORRELATOR) + 1}`,
    ...(personalised ? [] : ["npa=1"]),
    ...(isLimited ? ["ltd=1"] : []),
  ];
  return `${isLimited ? limitedBase(base) : base}?${params.join("&")}`;
}
