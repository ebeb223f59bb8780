/*
 * Builds the Expo configuration from the brand and the build settings. The settings arrive as
 * strings and go two ways: into the native fields, such as version, package and plugins, and into
 * `extra` for use at run time. Both base addresses have to be absolute URLs, because `new URL`
 * throws on anything else and the configuration then fails to load. FIREBASE_PROJECT has to hold
 * JSON for the same reason.
 */
import type { ExpoConfig } from "expo/config";
import { require as requireTypeScript } from "tsx/cjs/api";
import { buildSettings } from "./scripts/build-settings.cjs";

/**
 * The brand module is TypeScript and is needed while this configuration is evaluated, so it is
 * loaded through tsx. `typeof import` adds only its types, and `__filename` is the place the
 * module is looked up from.
 */
const { brand }: typeof import("vyx-common/brand/pandovira") = requireTypeScript(
  "vyx-common/brand/pandovira",
  __filename,
);
const settings = buildSettings();
const { BFF_BASE_URL = "", CONTENT_BASE_URL = "", FIREBASE_PROJECT, GOOGLE_SERVICES_FILE } = settings;

/** "true" or "false"; anything else leaves the choice to the application. */
const choice = (name: string) => {
  const value = settings[name];
  // The comparison is exact: "TRUE" and "1" give undefined, just as a missing setting does, while
  // "false" gives a real false.
  return value === "true" || value === "false" ? value === "true" : undefined;
};

/**
 * "a,b" gives two hosts and a missing setting gives none. Entries aren't trimmed, so write them
 * without spaces after the commas.
 */
const hosts = (name: string) => settings[name]?.split(",") ?? [];

/** What the application is built for. `src/platform/build-config` hands it to the running application. */
const extra = {
  env: {
    name: settings.APP_ENV,
    bffBaseUrl: BFF_BASE_URL,
    contentBaseUrl: CONTENT_BASE_URL,
    allowedHosts: {
      api: [new URL(BFF_BASE_URL).host, ...hosts("ALLOWED_API_HOSTS")],
      content: [new URL(CONTENT_BASE_URL).host, ...hosts("ALLOWED_CONTENT_HOSTS")],
      ads: hosts("ALLOWED_AD_HOSTS"),
    },
    devCodesUrl: settings.DEV_CODES_URL,
    adapters: { toggles: "remote", captcha: "none", telemetry: "console", analytics: "console" },
    keys: {
      turnstileSiteKey: settings.TURNSTILE_SITE_KEY,
      newRelicAppToken: settings.NEW_RELIC_APP_TOKEN,
      newRelicLicenseKey: settings.NEW_RELIC_LICENSE_KEY,
      posthogApiKey: settings.POSTHOG_API_KEY,
    },
  },
  firebase: { android: Boolean(GOOGLE_SERVICES_FILE || FIREBASE_PROJECT) },
  firebaseProject: FIREBASE_PROJECT && JSON.parse(FIREBASE_PROJECT),
  sampleAdTags: settings.SAMPLE_AD_TAG && {
    preroll: settings.SAMPLE_AD_TAG,
    fallback: settings.SAMPLE_AD_TAG_FALLBACK,
  },
  captchaToken: settings.CAPTCHA_TOKEN,
  guestModeEnabled: true,
  accountSections: choice("ACCOUNT_SECTIONS"),
  consentPrompt: choice("CONSENT_PROMPT"),
  nativePlayer: choice("NATIVE_PLAYER"),
  ads: choice("ADS_ENABLED"),
  adsSkip: choice("ADS_SKIP"),
  modernHome: choice("MODERN_HOME"),
  liquidGlass: choice("LIQUID_GLASS"),
  SKIP_AUTH: settings.SKIP_AUTH === "true",
  devSignIn: {
    mailDomain: settings.DEV_SIGN_IN_DOMAIN ?? "example.com",
    password: settings.DEV_SIGN_IN_PASSWORD,
  },
};

const GROUND = "#151311";

/**
 * GOOGLE_SERVICES_FILE both names the services file and adds the Firebase plugin. FIREBASE_PROJECT
 * alone turns on `extra.firebase.android` but adds no plugin.
 */
const config: ExpoConfig = {
  name: brand.name.en,
  slug: "pandovira-tv",
  version: settings.VERSION_NAME ?? "1.0.0",
  scheme: brand.scheme,
  platforms: ["android", "web"],
  orientation: "default",
  backgroundColor: GROUND,
  icon: "./assets/icon.png",
  android: {
    package: brand.androidPackage,
    versionCode: Number(settings.VERSION_CODE ?? 1),
    adaptiveIcon: { foregroundImage: "./assets/icon-foreground.png", backgroundColor: GROUND },
    googleServicesFile: GOOGLE_SERVICES_FILE,
    // The template requests them; development builds request the last one again.
    blockedPermissions: [
      "android.permission.READ_EXTERNAL_STORAGE",
      "android.permission.WRITE_EXTERNAL_STORAGE",
      "android.permission.SYSTEM_ALERT_WINDOW",
    ],
  },
  web: { bundler: "metro", output: "single" },
  plugins: [
    ["@react-native-tvos/config-tv", { isTV: true, androidTVBanner: "./assets/tv-banner.png" }],
    "expo-font",
    // Keeps the session out of the device's backups.
    "expo-secure-store",
    [
      "expo-splash-screen",
      { backgroundColor: GROUND, image: "./assets/icon-foreground.png", imageWidth: 200 },
    ],
    "./scripts/prebuild/main-activity",
    "./scripts/prebuild/config-changes",
    "./scripts/prebuild/television-subtitles",
    "./scripts/prebuild/recorded-settings",
    ...(GOOGLE_SERVICES_FILE ? ["@react-native-firebase/app"] : []),
  ],
  extra,
};

export default config;
