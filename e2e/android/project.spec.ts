import { spawnSync } from "node:child_process";
import { cpSync, mkdirSync, readFileSync, rmSync, symlinkSync } from "node:fs";
import { join, resolve } from "node:path";
import { expect, test } from "@playwright/test";

const SOURCES = ["app.config.ts", "package.json", "index.ts", "assets", "scripts/prebuild"];
const PERMISSION = /<uses-permission android:name="android\.permission\.(\w+)"(?![^>]*tools:node="remove")/g;

/** Writes the Gradle project for an environment, beside the sources. */
function prebuild(environment: string): (file: string) => string {
  const folder = resolve(".run/android-project", environment);
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  for (const source of SOURCES) cpSync(source, join(folder, source), { recursive: true });
  symlinkSync(resolve("node_modules"), join(folder, "node_modules"));
  const { status, stdout, stderr } = spawnSync(
    "npx",
    ["expo", "prebuild", "--platform", "android", "--no-install"],
    {
      cwd: folder,
      env: {
        ...process.env,
        APP_ENV: environment,
        VERSION_CODE: "7",
        CI: "1",
        EXPO_OFFLINE: "1",
        EXPO_NO_TELEMETRY: "1",
      },
    },
  );
  expect(status, `${stdout}${stderr}`).toBe(0);
  return (file) => readFileSync(join(folder, "android/app", file), "utf8");
}

for (const [environment, allowsCleartext] of [
  ["local", true],
  ["production", false],
] as const) {
  test(`the Android project requests the permissions that the application needs, in ${environment}`, () => {
    test.setTimeout(240_000);
    const read = prebuild(environment);
    const manifest = read("src/main/AndroidManifest.xml");
    expect(manifest.includes('android:usesCleartextTraffic="true"')).toBe(allowsCleartext);
    // A film goes on when the remote falls asleep.
    expect(manifest).toMatch(/android:configChanges="keyboard\|keyboardHidden\|[^"]*\bnavigation\b/);
    expect([...manifest.matchAll(PERMISSION)].map(([, name]) => name)).toEqual(["INTERNET", "VIBRATE"]);
    expect(read("src/main/java/com/vantrelmedia/pandovira/MainActivity.kt")).toContain(
      "KEYCODE_MEDIA_PLAY_PAUSE",
    );
    expect(read("build.gradle")).toMatch(/versionCode 7$/m);
  });
}
