// `npm test`: types, lint, unit tests, the bundles, then the scenarios in a real browser and on a simulated device.
import { readFileSync, rmSync } from "node:fs";
import { join } from "node:path";
import {
  buildAndroid,
  buildAndroidDevelopment,
  buildClient,
  buildContent,
  buildMedia,
  fail,
  findChromium,
  GENERATED,
  installPackages,
  run,
  say,
} from "./steps.mjs";

const UNIT_REPORT = join(GENERATED, "unit-tests.json");
const BROWSER_REPORT = join(GENERATED, "browser-tests.json");

const read = (path) => {
  try {
    return JSON.parse(readFileSync(path, "utf8"));
  } catch {
    return {};
  }
};

const failedUnitTests = () =>
  (read(UNIT_REPORT).testResults ?? []).flatMap((file) => {
    const failed = file.assertionResults
      .filter((test) => test.status === "failed")
      .map((test) => test.fullName);
    return file.status === "failed" && failed.length === 0
      ? [file.name]
      : failed.map((name) => `${file.name}: ${name}`);
  });

const failedScenarios = (suites = read(BROWSER_REPORT).suites ?? [], path = []) =>
  suites.flatMap((suite) => [
    ...failedScenarios(suite.suites ?? [], [...path, suite.title]),
    ...(suite.specs ?? [])
      .filter((spec) => !spec.ok)
      .map((spec) => [...path, suite.title, spec.title].join(" › ")),
  ]);

/** Runs a check out of sight and prints it whole only when it fails. */
async function check(title, command, args, failedNames = () => [title]) {
  const began = Date.now();
  const { code, output } = await run(command, args, { quiet: true });
  const seconds = ((Date.now() - began) / 1000).toFixed(0);
  if (code === 0) {
    console.log(`✓ ${title} (${seconds} s)`);
    return [];
  }
  console.log(`✗ ${title} (${seconds} s)\n${output}`);
  const names = failedNames();
  return names.length > 0 ? names : [title];
}

function endIfAny(failures) {
  if (failures.length === 0) return;
  console.error(`\nFailed:\n${failures.join("\n")}`);
  process.exit(1);
}

try {
  await installPackages();
  process.env.CHROMIUM_PATH = await findChromium();
  await buildContent();
  await buildMedia();
} catch (error) {
  fail(error);
}

say("Checking types, style and units …");
for (const report of [UNIT_REPORT, BROWSER_REPORT]) rmSync(report, { force: true });
const checked = await Promise.all([
  check("Types of the library", "npx", ["tsc", "-p", "vyx-common/tsconfig.json"]),
  check("Types", "npx", ["tsc", "-p", "tsconfig.json"]),
  check("What the engine of devices has", "npx", ["tsc", "-p", "tsconfig.device.json"]),
  check("Style", "npx", ["biome", "check", "--error-on-warnings"]),
  check(
    "Unit tests",
    "npx",
    ["vitest", "run", "--reporter=default", "--reporter=json", `--outputFile.json=${UNIT_REPORT}`],
    failedUnitTests,
  ),
]);
endIfAny(checked.flat());

try {
  await buildClient();
  await buildAndroid();
  await buildAndroidDevelopment();
} catch (error) {
  fail(error);
}

say("Running the scenarios …");
endIfAny(await check("Scenarios", "npx", ["playwright", "test"], failedScenarios));
say("All checks pass.");
