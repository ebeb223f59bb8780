// `npm run dev`: the client with hot reload, beside the local service.
import { spawn } from "node:child_process";
import { startLocalService } from "./local-service.mjs";
import { buildContent, buildMedia, installPackages, ROOT, runSteps } from "./steps.mjs";

await runSteps(installPackages, buildContent, buildMedia);
startLocalService(["--no-client"]);
const bundler = spawn(
  process.execPath,
  ["node_modules/expo/bin/cli", "start", "--web", ...process.argv.slice(2)],
  {
    cwd: ROOT,
    stdio: "inherit",
    env: { ...process.env, EXPO_NO_TELEMETRY: "1" },
  },
);
bundler.on("exit", (code) => process.exit(code ?? 0));
process.on("exit", () => bundler.kill());
