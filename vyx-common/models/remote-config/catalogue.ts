export const ENVIRONMENTS = ["poc", "dev", "local", "test", "pre", "prod"] as const;
export type EnvironmentName = (typeof ENVIRONMENTS)[number];

/** The environments whose own parameters the remote template holds. */
export const FIREBASE_ENVIRONMENTS: readonly EnvironmentName[] = ["poc", "dev"];

export const CLIENT_PLATFORMS = [
  "web",
  "tizen",
  "webos",
  "vidaa",
  "ios",
  "android",
  "tvos",
  "android_tv",
] as const;
export type ClientPlatform = (typeof CLIENT_PLATFORMS)[number];

export const NATIVE_PLAYER_PLATFORMS: readonly ClientPlatform[] = ["ios", "android", "tvos", "android_tv"];
export const HOME_SCREEN_PLATFORMS: readonly ClientPlatform[] = [
  "web",
  "ios",
  "android",
  "tvos",
  "android_tv",
];

export const SERVICE_URL_KEYS = [
  "login_service",
  "customer_profile",
  "entitlements_service",
  "notifications_service",
  "ops_service",
  "artwork_service",
  "ads_service",
  "content_api",
] as const;

/** The server of the public sample tags, and the one of the built-in pre-roll tag. */
export const AD_TAG_ALLOWED_HOSTS: readonly string[] = ["pubads.g.doubleclick.net", "vid.springserve.com"];

export const CSAI_TIMEOUT_DEFAULT_MS = 2000;
export const CSAI_TIMEOUT_RANGE: WholeRange = { min: 500, max: 10_000 };
export const GUEST_MODE_DEFAULT = true;

/** Both bounds belong to the range. */
export interface WholeRange {
  readonly min: number;
  readonly max: number;
}

export type RemoteConfigValue = boolean | number | string;

export interface RemoteConfigEntry {
  readonly key: string;
  readonly type: "boolean" | "string" | "number" | "endpoint";
  readonly default: RemoteConfigValue;
  /** Whether the clients resolve the entry; the others are listed for operations and the publishing build. */
  readonly read: boolean;
  /** Whether the remote service holds one parameter for each back-end environment. */
  readonly perEnvironment: boolean;
  readonly requiredInFirebase: boolean;
  readonly description: string;
  readonly range?: WholeRange;
  /** Whether the URL may carry a query. */
  readonly query?: boolean;
  /** Hosts that a remote URL may name where the built-in layer lists none for the key. */
  readonly allowedHosts?: readonly string[];
}

type Details = Partial<Omit<RemoteConfigEntry, "key" | "type" | "default" | "description">>;

const entry = (
  type: RemoteConfigEntry["type"],
  key: string,
  value: RemoteConfigValue,
  description: string,
  details: Details,
): RemoteConfigEntry =>
  Object.freeze({
    key,
    type,
    default: value,
    read: true,
    perEnvironment: type === "endpoint",
    requiredInFirebase: false,
    description,
    ...details,
  });

const flag = (key: string, on: boolean, description: string, details: Details = {}) =>
  entry("boolean", key, on, description, details);

const endpoint = (key: string, description: string, details: Details = {}) =>
  entry("endpoint", key, "", description, details);

export const GUEST_MODE_ENABLED = flag(
  "guest_mode_enabled",
  GUEST_MODE_DEFAULT,
  "Guest mode: browse and watch without signing in",
  { requiredInFirebase: true },
);
export const LOGIN_ENABLED = flag("login_enabled", false, "Sign-in is offered");
export const SIGNUP_ENABLED = flag("signup_enabled", false, "Account creation is offered");
export const LOGIN_REQUIRED = flag(
  "login_required",
  false,
  "Customer features other than sign-in and account creation need a signed-in viewer",
);
export const API_BASE_URL = endpoint("api_base_url", "Base URL of the service that the clients call", {
  requiredInFirebase: true,
});
export const CONTENT_BASE_URL = endpoint("content_base_url", "Base URL of the published content documents", {
  requiredInFirebase: true,
});
export const ARTWORK_BASE_URL = endpoint(
  "artwork_base_url",
  "Base URL of the artwork, for the publishing build only",
  { read: false },
);
export const NATIVE_PLAYER_ENABLED = flag("native_player_enabled", true, "Play on the native player module");
export const ADS_ENABLED = flag("ads_enabled", true, "Ads");
export const ADS_CSAI_VMAP_URL = endpoint(
  "ads_csai_vmap_url",
  "VMAP tag of the client-side ads, without a correlator",
  { query: true, allowedHosts: AD_TAG_ALLOWED_HOSTS },
);
export const ADS_CSAI_VAST_URL = endpoint(
  "ads_csai_vast_url",
  "VAST tag of the client-side ads, without a correlator, asked at each break of the coded schedule",
  { query: true, allowedHosts: AD_TAG_ALLOWED_HOSTS },
);
export const ADS_CSAI_TIMEOUT_MS = entry(
  "number",
  "ads_csai_timeout_ms",
  CSAI_TIMEOUT_DEFAULT_MS,
  "Time-out of the client-side ads of one break, in ms",
  { range: CSAI_TIMEOUT_RANGE },
);
export const ADS_SKIP_ENABLED = flag("ads_skip_enabled", true, "The Skip ad button");
export const CONSENT_PROMPT_ENABLED = flag("consent_prompt_enabled", false, "The consent prompt");
export const LIQUID_GLASS_ENABLED = flag(
  "liquid_glass_enabled",
  true,
  "Liquid Glass look on iPhone and Apple TV (iOS and tvOS 26 and later)",
);
export const ACCOUNT_APP_SETTINGS_ENABLED = flag(
  "account_app_settings_enabled",
  false,
  "The App settings section of the account screen",
);
export const ACCOUNT_NOTIFICATIONS_ENABLED = flag(
  "account_notifications_enabled",
  false,
  "The Notifications section of the account screen",
);
export const MODERN_HOME_SCREEN_ENABLED = flag(
  "modern_home_screen_enabled",
  true,
  "The modern home screen; off: the classic one",
);

/** These, and their platform variants, come into force as soon as they arrive. */
export const APPLY_AT_ONCE_KEYS: readonly string[] = [MODERN_HOME_SCREEN_ENABLED.key];

export const platformKey = (base: Pick<RemoteConfigEntry, "key">, platform: string) =>
  `${base.key}_${platform}`;

const flagWithVariants = (
  base: RemoteConfigEntry,
  platforms: readonly ClientPlatform[],
  onWhere: readonly ClientPlatform[] = platforms,
) => [
  base,
  ...platforms.map((platform) =>
    flag(
      platformKey(base, platform),
      base.default === true && onWhere.includes(platform),
      `${base.description}, on ${platform}`,
    ),
  ),
];

const NOT_SET = 0;

const timeoutWithVariants = (base: RemoteConfigEntry) => [
  base,
  ...CLIENT_PLATFORMS.map((platform) =>
    entry(
      "number",
      platformKey(base, platform),
      NOT_SET,
      `${base.description}, on ${platform}; 0: not set`,
      base.range ? { range: base.range } : {},
    ),
  ),
];

const serviceUrls = SERVICE_URL_KEYS.map((name) =>
  endpoint(`api_${name}_url`, `Base URL of ${name.replaceAll("_", "-")}, for operations only`, {
    read: false,
  }),
);

export const REMOTE_CONFIG_CATALOGUE: readonly RemoteConfigEntry[] = Object.freeze([
  GUEST_MODE_ENABLED,
  LOGIN_ENABLED,
  SIGNUP_ENABLED,
  LOGIN_REQUIRED,
  API_BASE_URL,
  CONTENT_BASE_URL,
  ARTWORK_BASE_URL,
  ...serviceUrls,
  ...flagWithVariants(NATIVE_PLAYER_ENABLED, NATIVE_PLAYER_PLATFORMS),
  ...flagWithVariants(ADS_ENABLED, CLIENT_PLATFORMS, NATIVE_PLAYER_PLATFORMS),
  ADS_CSAI_VMAP_URL,
  ADS_CSAI_VAST_URL,
  ...timeoutWithVariants(ADS_CSAI_TIMEOUT_MS),
  ...flagWithVariants(ADS_SKIP_ENABLED, CLIENT_PLATFORMS),
  ...flagWithVariants(CONSENT_PROMPT_ENABLED, CLIENT_PLATFORMS),
  LIQUID_GLASS_ENABLED,
  ACCOUNT_APP_SETTINGS_ENABLED,
  ACCOUNT_NOTIFICATIONS_ENABLED,
  ...flagWithVariants(MODERN_HOME_SCREEN_ENABLED, HOME_SCREEN_PLATFORMS),
]);

export const READ_ENTRIES: readonly RemoteConfigEntry[] = Object.freeze(
  REMOTE_CONFIG_CATALOGUE.filter(({ read }) => read),
);

/** The name under which the remote service holds the entry. */
export const parameterName = (of: RemoteConfigEntry, environment: string) =>
  of.perEnvironment ? `${of.key}_${environment}` : of.key;

export function entryForName(
  name: string,
  source: readonly RemoteConfigEntry[] = REMOTE_CONFIG_CATALOGUE,
): { entry: RemoteConfigEntry; environment?: EnvironmentName } | undefined {
  for (const candidate of source) {
    if (!candidate.perEnvironment) {
      if (candidate.key === name) return { entry: candidate };
      continue;
    }
    const environment = ENVIRONMENTS.find((each) => parameterName(candidate, each) === name);
    if (environment) return { entry: candidate, environment };
  }
  return undefined;
}

export function firebaseValueType({ type }: RemoteConfigEntry): "BOOLEAN" | "NUMBER" | "STRING" {
  if (type === "boolean") return "BOOLEAN";
  return type === "number" ? "NUMBER" : "STRING";
}
