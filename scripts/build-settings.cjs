const fs = require("node:fs");
const path = require("node:path");

const ROOT = path.join(__dirname, "..");
/** Written with the Gradle project: the settings that it was generated with. */
const GENERATED_FOR = path.join(ROOT, "android", "build-settings.json");

/** The environments that the remote configuration knows. */
const ENVIRONMENTS = ["poc", "dev", "local", "test", "pre", "prod"];

/** Those whose builds reach viewers. */
const RELEASED = ["pre", "prod"];

// Further hosts that the remote configuration may name for the service, its content and ad tags, separated by commas.
const HOST_LISTS = ["ALLOWED_API_HOSTS", "ALLOWED_CONTENT_HOSTS", "ALLOWED_AD_HOSTS"];

// What the store tells one release from another by: a name for people, and a number that rises.
const VERSION = ["VERSION_NAME", "VERSION_CODE"];

/** Google Play takes no higher one. */
const HIGHEST_VERSION_CODE = 2_100_000_000;

// A start that signs in by itself, with a throw-away account where the device has none.
const DEVELOPER_SIGN_IN = ["SKIP_AUTH", "DEV_CODES_URL", "DEV_SIGN_IN_DOMAIN", "DEV_SIGN_IN_PASSWORD"];

/** Environment variables that a build reads. */
const NAMES = [
  // What the build is for: one of the environments above ("local" without it), and the addresses of its service.
  ...["APP_ENV", "BFF_BASE_URL", "CONTENT_BASE_URL"],
  ...HOST_LISTS,
  // The folder of the content that the application carries. Without it, it carries none.
  "CONTENT_BUNDLE",
  ...VERSION,
  // The project that remote configuration comes from: its settings file for devices, its web settings as JSON for browsers.
  ...["GOOGLE_SERVICES_FILE", "FIREBASE_PROJECT"],
  // Sent in place of a captcha's answer. The keys below it are accepted, and nothing uses them yet.
  "CAPTCHA_TOKEN",
  ...["TURNSTILE_SITE_KEY", "NEW_RELIC_APP_TOKEN", "NEW_RELIC_LICENSE_KEY", "POSTHOG_API_KEY"],
  // The ad tags of test environments, where the remote configuration names none.
  ...["SAMPLE_AD_TAG", "SAMPLE_AD_TAG_FALLBACK"],
  // Emulators and boxes reach this machine's services by its address in the network, browsers by "localhost".
  "SERVICE_HOST",
  ...DEVELOPER_SIGN_IN,
  // What a developer wants to see whatever the remote configuration says. In the local environment the first two can
  // only be switched on, the others only off.
  ...["ACCOUNT_SECTIONS", "CONSENT_PROMPT"],
  ...["NATIVE_PLAYER", "ADS_ENABLED", "ADS_SKIP", "MODERN_HOME", "LIQUID_GLASS"],
];

/** What builds for the local service have where nothing else is set, and others never. */
function localService({ SERVICE_HOST: host = "localhost", BFF_BASE_URL }) {
  const api = `http://${host}:3190`;
  const ads = `http://${host}:5190/ads`;
  return {
    BFF_BASE_URL: api,
    CONTENT_BASE_URL: api,
    CAPTCHA_TOKEN: "dev-captcha-ok",
    SAMPLE_AD_TAG: `${ads}/preroll`,
    SAMPLE_AD_TAG_FALLBACK: `${ads}/fallback`,
    ...(!BFF_BASE_URL && { DEV_CODES_URL: `${api}/control/codes`, DEV_SIGN_IN_PASSWORD: "Local-service-1" }),
  };
}

/** A fault of the settings is told in one line. */
function refuse(text) {
  const error = new Error(text);
  error.stack = "";
  throw error;
}

function addressOf(name, { APP_ENV, [name]: given }) {
  if (!given) refuse(`${name} is missing: a build for "${APP_ENV}" needs the address of its service.`);
  const { protocol, hostname, search, hash, username } = URL.canParse(given) ? new URL(given) : {};
  if (!/^https?:$/.test(protocol) || search || hash || username) {
    refuse(`${name} isn't the address of a service: "${given}".`);
  }
  const isThisMachine = ["localhost", "127.0.0.1", "[::1]"].includes(hostname);
  if (protocol === "http:" && APP_ENV !== "local" && !isThisMachine) {
    refuse(`${name} has to begin with https, for Android refuses anything else: "${given}".`);
  }
  return given.replace(/\/+$/, "");
}

/** As the remote configuration's addresses are compared with it: exactly, the port included. */
const HOST = /^[a-z\d](?:[a-z\d-]*[a-z\d])?(?:\.[a-z\d](?:[a-z\d-]*[a-z\d])?)*(?::\d{1,5})?$/i;

function hostsOf(name, { [name]: given }) {
  const hosts = given.split(",").map((host) => host.trim());
  const wrong = hosts.find((host) => !HOST.test(host) || !URL.canParse(`https://${host}`));
  if (wrong !== undefined)
    refuse(`${name} takes hosts, as "one.example.com,two.example.com:8443", not "${wrong}".`);
  return hosts.join(",");
}

function checkRelease(settings) {
  const { APP_ENV } = settings;
  const left = DEVELOPER_SIGN_IN.find((name) => settings[name]);
  if (left) {
    refuse(`${left} is for development only. Unset it for "${APP_ENV}", in the shell and in .env files.`);
  }
  const missing = VERSION.find((name) => !settings[name]);
  if (missing) refuse(`${missing} is missing: a build for "${APP_ENV}" needs the version that it is.`);
}

function checkVersion({ VERSION_NAME = "", VERSION_CODE = "1" }) {
  // The name is written between quotes into the Gradle project, where "$" and "\\" have a meaning too.
  if (/["$\\\p{Cc}]/u.test(VERSION_NAME)) {
    refuse(`VERSION_NAME can't hold quotes, "$", "\\" or line breaks: ${JSON.stringify(VERSION_NAME)}.`);
  }
  if (!/^[1-9]\d*$/.test(VERSION_CODE)) refuse(`VERSION_CODE isn't a whole number: "${VERSION_CODE}".`);
  if (Number(VERSION_CODE) > HIGHEST_VERSION_CODE) {
    refuse(
      `VERSION_CODE is above ${HIGHEST_VERSION_CODE}, the highest that a store takes: "${VERSION_CODE}".`,
    );
  }
}

function isGoogleServicesFile(file) {
  try {
    const { project_info, client } = JSON.parse(fs.readFileSync(file, "utf8"));
    return Boolean(project_info && client);
  } catch {
    return false;
  }
}

function check(settings) {
  const { APP_ENV, FIREBASE_PROJECT = "{}", GOOGLE_SERVICES_FILE } = settings;
  if (!ENVIRONMENTS.includes(APP_ENV)) {
    refuse(`APP_ENV is "${APP_ENV}", which is none of ${ENVIRONMENTS.join(", ")}.`);
  }
  const addresses = {
    BFF_BASE_URL: addressOf("BFF_BASE_URL", settings),
    CONTENT_BASE_URL: addressOf("CONTENT_BASE_URL", settings),
  };
  if (RELEASED.includes(APP_ENV)) checkRelease(settings);
  const hosts = HOST_LISTS.filter((name) => settings[name]).map((name) => [name, hostsOf(name, settings)]);
  checkVersion(settings);
  try {
    JSON.parse(FIREBASE_PROJECT);
  } catch {
    refuse("FIREBASE_PROJECT isn't JSON.");
  }
  for (const name of ["GOOGLE_SERVICES_FILE", "CONTENT_BUNDLE"]) {
    const named = settings[name];
    if (named && !fs.existsSync(path.resolve(ROOT, named))) {
      refuse(`${name} names nothing that is there: "${named}".`);
    }
  }
  if (GOOGLE_SERVICES_FILE && !isGoogleServicesFile(path.resolve(ROOT, GOOGLE_SERVICES_FILE))) {
    refuse(`GOOGLE_SERVICES_FILE is no google-services.json: "${GOOGLE_SERVICES_FILE}".`);
  }
  return { ...settings, ...addresses, ...Object.fromEntries(hosts) };
}

/** In an environment, leaves out whatever the shell and .env files set. */
exports.NO_SETTINGS = Object.fromEntries(NAMES.map((name) => [name, ""]));

/** The settings that are given, without those of the local service. */
exports.givenSettings = (variables = process.env) =>
  Object.fromEntries(NAMES.map((name) => [name, variables[name]?.trim()]).filter(([, value]) => value));

/** Gradle has Expo read the settings again, and bundle the script, from whatever shell it runs in itself. */
const isGradle = (args) => args.some((arg) => /\bgetAppConfig(\.js)?$|^export:embed$/.test(arg));

function settingsOfProject(args) {
  if (!fs.existsSync(GENERATED_FOR)) {
    refuse(
      "The Gradle project doesn't say what it is for. Write it anew: npx expo prebuild --platform android",
    );
  }
  const settings = JSON.parse(fs.readFileSync(GENERATED_FOR, "utf8"));
  if (settings.APP_ENV === "local" && args[args.indexOf("--dev") + 1] === "false") {
    refuse(
      "This Gradle project is for the local service. For a release, set APP_ENV and call npx expo prebuild.",
    );
  }
  return settings;
}

/** What this build is for. Fails on the first setting that is missing or wrong. */
exports.buildSettings = (variables = process.env, args = process.argv) => {
  const given = exports.givenSettings(isGradle(args) ? settingsOfProject(args) : variables);
  const { APP_ENV = "local" } = given;
  return check({ ...(APP_ENV === "local" && localService(given)), ...given, APP_ENV });
};

/** Leaves the settings with the Gradle project that is being written. */
exports.recordSettings = () =>
  fs.writeFileSync(GENERATED_FOR, `${JSON.stringify(exports.buildSettings(), null, 2)}\n`);
