import type { ExpoConfig } from "expo/config";

const setting = (name: string, fallback: string) => process.env[name] ?? fallback;

// Emulators and boxes reach this machine's services by its address in the network, browsers by "localhost".
const host = setting("SERVICE_HOST", "localhost");

/** What the application is built for. `src/platform/build-config` hands it to the running application. */
const extra = {
  env: {
    name: setting("APP_ENV", "local"),
    bffBaseUrl: setting("BFF_BASE_URL", `http://${host}:3190`),
    contentBaseUrl: setting("CONTENT_BASE_URL", `http://${host}:3190`),
    allowedHosts: { api: [`${host}:3190`], content: [`${host}:3190`] },
    devCodesUrl: process.env.DEV_CODES_URL,
    adapters: { toggles: "remote", captcha: "none", telemetry: "console", analytics: "console" },
    keys: {
      turnstileSiteKey: process.env.TURNSTILE_SITE_KEY,
      newRelicAppToken: process.env.NEW_RELIC_APP_TOKEN,
      newRelicLicenseKey: process.env.NEW_RELIC_LICENSE_KEY,
      posthogApiKey: process.env.POSTHOG_API_KEY,
    },
  },
  firebase: { android: process.env.FIREBASE_ANDROID === "true" },
  captchaToken: setting("CAPTCHA_TOKEN", "dev-captcha-ok"),
  guestModeEnabled: true,
  SKIP_AUTH: process.env.SKIP_AUTH === "true",
  // The throw-away account that such a start makes when the device has none.
  devSignIn: {
    mailDomain: setting("DEV_SIGN_IN_DOMAIN", "example.com"),
    password: process.env.DEV_SIGN_IN_PASSWORD,
  },
};

const config: ExpoConfig = {
  name: "Pandovira",
  slug: "pandovira-tv",
  version: "1.0.0",
  scheme: "pandovira",
  platforms: ["android", "web"],
  orientation: "default",
  userInterfaceStyle: "dark",
  backgroundColor: "#151311",
  android: { package: "com.vantrelmedia.pandovira" },
  web: { bundler: "metro", output: "single" },
  plugins: [["@react-native-tvos/config-tv", { isTV: true }], "expo-font", "expo-splash-screen"],
  extra,
};

export default config;
