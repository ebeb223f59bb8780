import type { ExpoConfig } from "expo/config";

const setting = (name: string, fallback: string) => process.env[name] ?? fallback;

/** "true" or "false"; anything else leaves the choice to the application. */
const choice = (name: string) => {
  const value = process.env[name];
  return value === "true" || value === "false" ? value === "true" : undefined;
};

// Emulators and boxes reach this machine's services by its address in the network, browsers by "localhost".
const host = setting("SERVICE_HOST", "localhost");

// The project that remote configuration comes from, if any: its settings file for devices, its web settings as JSON
// for browsers.
const googleServicesFile = process.env.GOOGLE_SERVICES_FILE;
const firebaseProject = process.env.FIREBASE_PROJECT;

const environment = setting("APP_ENV", "local");

// What the local service needs for an account that a start makes by itself. Others have settings of their own.
const localService =
  environment === "local" && !process.env.BFF_BASE_URL
    ? { codesUrl: `http://${host}:3190/control/codes`, password: "Local-service-1" }
    : undefined;

const bffBaseUrl = setting("BFF_BASE_URL", `http://${host}:3190`);
const contentBaseUrl = setting("CONTENT_BASE_URL", `http://${host}:3190`);

/** What the application is built for. `src/platform/build-config` hands it to the running application. */
const extra = {
  env: {
    name: environment,
    bffBaseUrl,
    contentBaseUrl,
    allowedHosts: { api: [new URL(bffBaseUrl).host], content: [new URL(contentBaseUrl).host] },
    devCodesUrl: process.env.DEV_CODES_URL ?? localService?.codesUrl,
    adapters: { toggles: "remote", captcha: "none", telemetry: "console", analytics: "console" },
    keys: {
      turnstileSiteKey: process.env.TURNSTILE_SITE_KEY,
      newRelicAppToken: process.env.NEW_RELIC_APP_TOKEN,
      newRelicLicenseKey: process.env.NEW_RELIC_LICENSE_KEY,
      posthogApiKey: process.env.POSTHOG_API_KEY,
    },
  },
  firebase: { android: Boolean(googleServicesFile || firebaseProject) },
  firebaseProject: firebaseProject ? JSON.parse(firebaseProject) : undefined,
  // The ad tags of test environments, where remote configuration names none.
  sampleAdTags: {
    preroll: setting("SAMPLE_AD_TAG", `http://${host}:5190/ads/preroll`),
    fallback: setting("SAMPLE_AD_TAG_FALLBACK", `http://${host}:5190/ads/fallback`),
  },
  captchaToken: setting("CAPTCHA_TOKEN", "dev-captcha-ok"),
  guestModeEnabled: true,
  // What a developer wants to see whatever the remote configuration says. In the local environment the first two can
  // only be switched on, the others only off.
  accountSections: choice("ACCOUNT_SECTIONS"),
  consentPrompt: choice("CONSENT_PROMPT"),
  nativePlayer: choice("NATIVE_PLAYER"),
  ads: choice("ADS_ENABLED"),
  adsSkip: choice("ADS_SKIP"),
  modernHome: choice("MODERN_HOME"),
  liquidGlass: choice("LIQUID_GLASS"),
  SKIP_AUTH: process.env.SKIP_AUTH === "true",
  // The throw-away account that such a start makes when the device has none.
  devSignIn: {
    mailDomain: setting("DEV_SIGN_IN_DOMAIN", "example.com"),
    password: process.env.DEV_SIGN_IN_PASSWORD ?? localService?.password,
  },
};

const GROUND = "#151311";

const config: ExpoConfig = {
  name: "Pandovira",
  slug: "pandovira-tv",
  version: "1.0.0",
  scheme: "pandovira",
  platforms: ["android", "web"],
  orientation: "default",
  backgroundColor: GROUND,
  icon: "./assets/icon.png",
  android: {
    package: "com.vantrelmedia.pandovira",
    versionCode: Number(setting("VERSION_CODE", "1")),
    adaptiveIcon: { foregroundImage: "./assets/icon-foreground.png", backgroundColor: GROUND },
    googleServicesFile,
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
    "./scripts/prebuild/remote-keys",
    "./scripts/prebuild/sleeping-remote",
    ...(environment === "local" ? ["./scripts/prebuild/cleartext-traffic"] : []),
    ...(googleServicesFile ? ["@react-native-firebase/app"] : []),
  ],
  extra,
};

export default config;
