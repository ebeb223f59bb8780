// What `npm start` and `npm test` share. Plain Node.js without packages, for it also runs before any are installed.
import { spawn, spawnSync } from "node:child_process";
import { createHash } from "node:crypto";
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from "node:fs";
import { delimiter, dirname, join, relative } from "node:path";
import { fileURLToPath } from "node:url";
import { givenSettings, NO_SETTINGS } from "./build-settings.cjs";

export const ROOT = dirname(dirname(fileURLToPath(import.meta.url)));
export const GENERATED = join(ROOT, ".run");
const STAMPS = join(GENERATED, "stamps");

const environment = {
  ...process.env,
  EXPO_OFFLINE: "1",
  EXPO_NO_TELEMETRY: "1",
  EXPO_NO_GIT_STATUS: "1",
};

export const say = (text) => console.log(`\x1b[1m${text}\x1b[0m`);

const exit = () => process.exit(1);

/** Lets the listeners to "exit", which end what was started here, run after a signal too. Node.js alone doesn't. */
export function exitOnSignals() {
  for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"]) {
    if (!process.listeners(signal).includes(exit)) process.on(signal, exit);
  }
}

/** Runs a command from the project's root. Resolves with its exit code and what it printed. */
export function run(command, args, { quiet = false, env = {} } = {}) {
  exitOnSignals();
  return new Promise((done) => {
    // In a group of its own, for what it starts in turn has to end with it.
    const child = spawn(command, args, {
      cwd: ROOT,
      env: { ...environment, ...env },
      stdio: ["ignore", "pipe", "pipe"],
      detached: true,
    });
    const end = () => {
      if (child.pid && child.exitCode === null) process.kill(-child.pid);
    };
    process.once("exit", end);
    const printed = [];
    const take = (chunk) => {
      printed.push(chunk);
      if (!quiet) process.stdout.write(chunk);
    };
    child.stdout.on("data", take);
    child.stderr.on("data", take);
    child.on("error", (error) => done({ code: 1, output: `${command}: ${error.message}` }));
    child.on("close", (code) => {
      process.off("exit", end);
      done({ code: code ?? 1, output: Buffer.concat(printed).toString() });
    });
  });
}

async function must(title, command, args, options) {
  const { code, output } = await run(command, args, { quiet: true, ...options });
  if (code !== 0) throw new Error(`${title} failed.\n${output}`);
}

const IGNORED = new Set(["node_modules", ".run", ".git", ".expo", "android", "ios"]);

function* filesUnder(path) {
  if (!existsSync(path)) return;
  if (statSync(path).isFile()) return yield path;
  for (const name of readdirSync(path).sort()) {
    if (!IGNORED.has(name)) yield* filesUnder(join(path, name));
  }
}

function digestOf(inputs, words) {
  const hash = createHash("sha256").update(words.join("\n"));
  for (const input of inputs) {
    for (const file of filesUnder(join(ROOT, input))) {
      if (/\.test\.tsx?$/.test(file)) continue;
      hash.update(relative(ROOT, file)).update(readFileSync(file));
    }
  }
  return hash.digest("hex");
}

/** Runs `build` unless `output` was made from the very same inputs before. */
export async function unlessFresh({ name, inputs, words = [], output, title }, build) {
  const stamp = join(STAMPS, name);
  const digest = digestOf(inputs, words);
  if (existsSync(output) && existsSync(stamp) && readFileSync(stamp, "utf8") === digest) return;
  say(title);
  rmSync(stamp, { force: true });
  await build();
  mkdirSync(STAMPS, { recursive: true });
  writeFileSync(stamp, digest);
}

export const installPackages = () =>
  unlessFresh(
    {
      name: "packages",
      inputs: ["package-lock.json"],
      words: [process.version],
      output: join(ROOT, "node_modules", ".package-lock.json"),
      title: "Installing packages (about a minute) …",
    },
    () => must("Installing packages", "npm", ["ci", "--no-audit", "--no-fund"]),
  );

export const buildContent = () =>
  unlessFresh(
    {
      name: "content",
      inputs: ["content", "vyx-common/models/content", "package-lock.json"],
      words: [new Date().toISOString().slice(0, 10)],
      output: join(GENERATED, "content", "release.json"),
      title: "Drawing the sample catalogue (the first time up to three minutes) …",
    },
    () => must("The sample catalogue", "npx", ["tsx", "content/build.ts"], { quiet: false }),
  );

export const buildMedia = () =>
  unlessFresh(
    {
      name: "media",
      inputs: ["content", "package-lock.json"],
      output: join(GENERATED, "media", "streams", "streams.json"),
      title: "Generating streams and ads …",
    },
    () => must("Generating streams and ads", "npx", ["tsx", "content/media.ts"]),
  );

const APPLICATION = [
  // Read by the bundler, together with the environment.
  ...[".env", ".env.local", ".env.production", ".env.production.local"],
  "index.ts",
  "app.config.ts",
  "scripts/build-settings.cjs",
  "babel.config.js",
  "metro.config.js",
  "package-lock.json",
  "public",
  "src",
  "toolkit-web",
  "vyx-common",
];

/**
 * Calls `build` with the folder to write to, unless the client was built there from the very same sources before, with
 * the same settings.
 */
function bundle(folder, title, build, settings) {
  const output = join(GENERATED, folder);
  return unlessFresh(
    {
      name: folder,
      inputs: APPLICATION,
      words: [JSON.stringify(givenSettings({ ...process.env, ...settings })), contentStamp()],
      output,
      title,
    },
    () => build(output),
  );
}

const contentStamp = () => {
  const stamp = join(STAMPS, "content");
  return existsSync(stamp) ? readFileSync(stamp, "utf8") : "";
};

const exportFor = (platform, output, flags = [], env = {}) =>
  must(
    `Building for ${platform}`,
    "npx",
    ["expo", "export", "--platform", platform, "--output-dir", output, ...flags],
    { env },
  );

export const buildClient = () =>
  bundle("client", "Building the client for the browser …", (output) => exportFor("web", output));

/** The client of a service whose operator brings no content for the build. */
export function buildOperatorClient() {
  const address = "http://localhost:3190";
  const settings = {
    ...NO_SETTINGS,
    APP_ENV: "prod",
    BFF_BASE_URL: address,
    CONTENT_BASE_URL: address,
    VERSION_NAME: "1.0.0",
    VERSION_CODE: "1",
  };
  const build = (output) => exportFor("web", output, [], settings);
  return bundle("operator-client", "Building a client for another service …", build, settings);
}

const HERMES_FOLDERS = { linux: "linux64-bin", darwin: "osx-bin" };

/** Compiles the bundle as a release build does, which fails on what the device's engine can't read. */
async function compileForHermes(folder) {
  const [script] = readdirSync(folder).filter((name) => name.endsWith(".js"));
  const compiler = join(ROOT, "node_modules/hermes-compiler/hermesc", HERMES_FOLDERS[process.platform] ?? "");
  const output = join(folder, "index.hbc");
  await must("Compiling the Android bundle", join(compiler, "hermesc"), [
    "-w",
    "-emit-binary",
    "-out",
    output,
    join(folder, script),
  ]);
}

export const buildAndroid = () =>
  bundle("android", "Building the Android bundle …", async (output) => {
    rmSync(output, { recursive: true, force: true });
    await exportFor("android", output, ["--no-bytecode", "--no-minify"]);
    await compileForHermes(join(output, "_expo/static/js/android"));
  });

/** The same with React's own checks, which a release build leaves out. */
export const buildAndroidDevelopment = () =>
  bundle("android-development", "Building the Android bundle for development …", (output) => {
    rmSync(output, { recursive: true, force: true });
    return exportFor("android", output, ["--dev", "--no-bytecode", "--no-minify"]);
  });

/** Keeps what Gradle has built before, unless the project would now be written otherwise. */
export async function writeGradleProject(env) {
  const output = join(ROOT, "android");
  await unlessFresh(
    {
      name: "gradle-project",
      inputs: ["scripts/prebuild", "package-lock.json"],
      output,
      title: "Writing the Gradle project …",
    },
    () => rmSync(output, { recursive: true, force: true }),
  );
  await must(
    "Writing the Gradle project",
    "npx",
    ["expo", "prebuild", "--platform", "android", "--no-install", "--no-clean"],
    { env },
  );
}

function onPath(...names) {
  for (const name of names) {
    for (const folder of (process.env.PATH ?? "").split(delimiter)) {
      const path = join(folder, name);
      if (existsSync(path)) return path;
    }
  }
}

/** The browser that the tests drive, if there is one: `CHROMIUM_PATH`, else the first on PATH. */
export const browserOnPath = () =>
  process.env.CHROMIUM_PATH ??
  onPath(
    // Renders pages alone, without a browser's own windows, and takes a third less time.
    "chromium-headless-shell",
    "chromium",
    "chromium-browser",
    "google-chrome",
    "google-chrome-stable",
  );

const EXAMPLE_PATHS = {
  darwin: ', for example CHROMIUM_PATH="/Applications/Google Chrome.app/Contents/MacOS/Google Chrome"',
};

/** The same, installed as Debian's package where it is missing and may be. */
export async function findChromium() {
  const found = browserOnPath();
  if (found) return found;
  if (process.getuid?.() === 0 && onPath("apt-get")) {
    say("Installing Chromium …");
    await must("Updating Debian's package lists", "apt-get", ["update"]);
    await must(
      "Installing Chromium",
      "apt-get",
      ["install", "-y", "--no-install-recommends", "chromium-headless-shell"],
      {
        env: { DEBIAN_FRONTEND: "noninteractive" },
      },
    );
    const installed = browserOnPath();
    if (installed) return installed;
  }
  throw new Error(
    `The browser tests need Chromium. Install it (Debian: sudo apt-get install chromium-headless-shell), or name one with CHROMIUM_PATH${EXAMPLE_PATHS[process.platform] ?? ""}.`,
  );
}

export function fail(error) {
  console.error(`\n${error.message}`);
  process.exit(1);
}

/** Runs one step after another. The first that fails ends the process. */
export async function runSteps(...steps) {
  try {
    for (const step of steps) await step();
  } catch (error) {
    fail(error);
  }
}

export const commandWorks = (command, args) => spawnSync(command, args, { stdio: "ignore" }).status === 0;
