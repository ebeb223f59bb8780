import { spawn } from "node:child_process";
import { exitOnSignals, ROOT } from "./steps.mjs";

const SETTINGS = [
  ...["--state-file", ".run/service-state.json"],
  // One release ahead of the built-in one, as the service usually is for an installed application.
  ...["--release-file", ".run/content/next-release.json"],
];

/** Starts the local service. It ends with this process, and this process with it. */
export function startLocalService(args = []) {
  exitOnSignals();
  const service = spawn(process.execPath, ["--import", "tsx", "service/main.ts", ...SETTINGS, ...args], {
    cwd: ROOT,
    stdio: ["inherit", "inherit", "inherit", "ipc"],
  });
  service.on("exit", (code) => process.exit(code ?? 0));
}
