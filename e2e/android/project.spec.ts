/*
 * Generates the Android project with Expo's prebuild and checks the files that come out, without
 * running Gradle itself. The prebuild function gives a test the folder, a way to run further Node
 * scripts in it and a reader for its Android files. The tests then run the scripts that embed the
 * configuration and the bundle under other environments, to show that the settings given at
 * generation are the ones that count.
 */
import { spawnSync } from "node:child_process";
import { cpSync, mkdirSync, readFileSync, rmSync, symlinkSync } from "node:fs";
import { join, resolve } from "node:path";
import { expect, test } from "@playwright/test";

const SOURCES = ["app.config.ts", "package.json", "index.ts", "assets", "scripts"];
/**
 * Captures the name after "android.permission.". The lookahead searches up to the end of the
 * element and passes over entries marked tools:node="remove".
 */
const PERMISSION = /<uses-permission android:name="android\.permission\.(\w+)"(?![^>]*tools:node="remove")/g;

/** Writes the Gradle project for these settings, beside the sources. */
function prebuild(settings: { APP_ENV: string } & Record<string, string>) {
  const folder = resolve(".run/android-project", settings.APP_ENV);
  // Emptied first, so that no file of an earlier run can make a check pass. The modules are linked
  // rather than copied, which also lets the relative script paths below work from this folder.
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  for (const source of SOURCES) cpSync(source, join(folder, source), { recursive: true });
  symlinkSync(resolve("node_modules"), join(folder, "node_modules"));

  // The given variables come last and win over those of the process. Both output streams are
  // joined to serve as the message when a status is wrong.
  const call = (args: string[], env = {}) => {
    const { status, stdout, stderr } = spawnSync("node", args, {
      cwd: folder,
      encoding: "utf8",
      env: { ...process.env, CI: "1", EXPO_OFFLINE: "1", EXPO_NO_TELEMETRY: "1", ...env },
    });
    return { status, output: `${stdout}${stderr}` };
  };
  const prebuilt = call(
    ["node_modules/expo/bin/cli", "prebuild", "--platform", "android", "--no-install"],
    settings,
  );
  expect(prebuilt.status, prebuilt.output).toBe(0);
  return { folder, call, read: (file: string) => readFileSync(join(folder, "android", file), "utf8") };
}

test.describe.configure({ timeout: 240_000 });

test("the Android project for a service is ready for a release, whatever shell Gradle runs in", () => {
  const { folder, call, read } = prebuild({
    APP_ENV: "prod",
    BFF_BASE_URL: "https://api.example.com/",
    CONTENT_BASE_URL: "https://content.example.com",
    VERSION_NAME: "2.1",
    VERSION_CODE: "7",
  });
  const manifest = read("app/src/main/AndroidManifest.xml");
  expect(manifest).not.toContain("usesCleartextTraffic");
  // A film goes on when the remote falls asleep, and when the screen can no longer show HDR.
  const configChanges = /android:configChanges="([^"]*)"/.exec(manifest)?.[1]?.split("|");
  expect(configChanges).toEqual(
    expect.arrayContaining(["keyboard", "navigation", "touchscreen", "colorMode"]),
  );
  // The whole list is compared, so a permission that a new dependency brings in fails the test.
  expect([...manifest.matchAll(PERMISSION)].map(([, name]) => name)).toEqual(["INTERNET", "VIBRATE"]);
  const activity = read("app/src/main/java/com/vantrelmedia/pandovira/MainActivity.kt");
  for (const part of [
    "KEYCODE_MEDIA_PLAY_PAUSE",
    "KEYCODE_MEDIA_STOP",
    "setIntent(intent)",
    "LAUNCHED_FROM_HISTORY",
  ]) {
    expect(activity).toContain(part);
  }
  expect(read("app/src/main/res/layout-television/exo_player_view.xml")).toContain(
    "television.SubtitleFrame",
  );
  expect(read("app/src/main/java/television/SubtitleFrame.kt")).toContain("class SubtitleFrame(");
  expect(read("app/build.gradle")).toMatch(/versionCode 7\s+versionName "2\.1"/);

  // No settings are passed this time, so the version and addresses have to come from what the
  // prebuild wrote down. The script leaves its result in app.config, which is read next.
  const embedded = call([
    "node_modules/expo-constants/scripts/getAppConfig.js",
    join(folder, "android"),
    folder,
  ]);
  expect(embedded.status, embedded.output).toBe(0);
  const config = readFileSync(join(folder, "app.config"), "utf8");
  // The address was given with a slash at its end and is expected without one.
  expect(JSON.parse(config)).toMatchObject({
    version: "2.1",
    extra: { env: { name: "prod", bffBaseUrl: "https://api.example.com" } },
  });
  expect(config).not.toContain("localhost");
});

test("Gradle makes no release of the Android project for the local service", () => {
  const { call } = prebuild({ APP_ENV: "local" });
  const bundle = [
    "node_modules/expo/bin/cli",
    "export:embed",
    "--platform",
    "android",
    "--bundle-output",
    "script",
  ];
  // The environment now says "prod", yet the project was generated for "local" and must still
  // refuse a bundle that isn't for development.
  const { status, output } = call([...bundle, "--dev", "false"], { APP_ENV: "prod" });
  expect(status).not.toBe(0);
  expect(output).toContain("This Gradle project is for the local service.");
});
