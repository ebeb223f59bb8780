// `npm start`: everything from a fresh clone to a running client in the browser.
import { spawn } from "node:child_process";
import { buildClient, buildContent, buildMedia, fail, installPackages, ROOT } from "./steps.mjs";

try {
  await installPackages();
  await buildContent();
  await buildMedia();
  await buildClient();
} catch (error) {
  fail(error);
}

// The service is one release ahead of the built-in one, as it usually is for an installed application.
const settings = [
  ...["--state-file", ".run/service-state.json"],
  ...["--release-file", ".run/content/next-release.json"],
];
const service = spawn("npx", ["tsx", "service/main.ts", ...settings, ...process.argv.slice(2)], {
  cwd: ROOT,
  stdio: "inherit",
});
service.on("exit", (code) => process.exit(code ?? 0));
for (const signal of ["SIGINT", "SIGTERM"]) process.on(signal, () => service.kill(signal));
