// `npm test`: types, lint and unit tests, then the scenarios in a real browser and on a simulated device.
import {
  buildContent,
  buildMedia,
  fail,
  findChromium,
  installPackages,
  run,
  runSteps,
  say,
} from "./steps.mjs";

/** Runs a check out of sight and prints it whole only when it fails. Resolves with whether it passed. */
async function check(title, command, args) {
  const began = Date.now();
  const { code, output } = await run(command, args, { quiet: true });
  const seconds = ((Date.now() - began) / 1000).toFixed(0);
  console.log(code === 0 ? `✓ ${title} (${seconds} s)` : `✗ ${title} (${seconds} s)\n${output}`);
  return { title, passed: code === 0 };
}

await runSteps(installPackages, findChromium, buildContent, buildMedia);

say("Checking types, style and units …");
const checks = await Promise.all([
  check("Types of the library", "npx", ["tsc", "-p", "vyx-common/tsconfig.json"]),
  check("Types", "npx", ["tsc", "-p", "tsconfig.json"]),
  check("What the engine of devices has", "npx", ["tsc", "-p", "tsconfig.device.json"]),
  check("Style", "npx", ["biome", "check", "--error-on-warnings"]),
  check("Unit tests", "npx", ["vitest", "run"]),
]);
const failed = checks.filter(({ passed }) => !passed);
if (failed.length > 0) fail(new Error(`Failed: ${failed.map(({ title }) => title).join(", ")}`));

say("Building what has changed, then running the scenarios …");
const { code } = await run("npx", ["playwright", "test", "--reporter=dot"]);
if (code !== 0) process.exit(code);
say("All checks pass.");
