// `npm run android`: builds the application and starts it on the connected device or emulator.
import { spawn } from "node:child_process";
import { networkInterfaces } from "node:os";
import {
  buildContent,
  buildMedia,
  commandWorks,
  fail,
  installPackages,
  ROOT,
  runSteps,
  say,
  writeGradleProject,
} from "./steps.mjs";

const SERVICE_PORTS = [3190, 5190];

if (!commandWorks("adb", ["version"])) {
  fail(new Error("This needs the Android SDK: set ANDROID_HOME and put its platform-tools on PATH."));
}

await runSteps(installPackages, buildContent, buildMedia);

// With the ports passed on, a device reaches this machine's services as "localhost", as a browser does.
const passedOn = SERVICE_PORTS.every((port) =>
  commandWorks("adb", ["reverse", `tcp:${port}`, `tcp:${port}`]),
);
const address = Object.values(networkInterfaces())
  .flat()
  .find((network) => network && !network.internal && network.family === "IPv4")?.address;
if (!passedOn) say(`The device must reach this machine's services at ${address}.`);

const env = { EXPO_NO_TELEMETRY: "1", ...(!passedOn && address && { SERVICE_HOST: address }) };

// What Gradle embeds is what its project was written for, which may have been another service.
await runSteps(() => writeGradleProject(env));

const child = spawn("npx", ["expo", "run:android", ...process.argv.slice(2)], {
  cwd: ROOT,
  stdio: "inherit",
  env: { ...process.env, ...env },
});
child.on("exit", (code) => process.exit(code ?? 0));
