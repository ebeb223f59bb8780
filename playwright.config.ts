import { defineConfig } from "@playwright/test";

// Each worker has a service of its own (see e2e/scenario.ts), so that scenarios can't disturb one another.
export default defineConfig({
  testDir: "e2e",
  outputDir: ".run/browser-tests",
  fullyParallel: true,
  workers: 4,
  timeout: 60_000,
  expect: { timeout: 15_000 },
  reporter: [["list"], ["json", { outputFile: ".run/browser-tests.json" }]],
  use: {
    viewport: { width: 1920, height: 1080 },
    launchOptions: {
      executablePath: process.env.CHROMIUM_PATH ?? "/usr/bin/chromium-headless-shell",
      args: [
        "--disable-quic",
        "--disable-background-networking",
        "--autoplay-policy=no-user-gesture-required",
      ],
    },
    // A page whose text a scenario changed counts as one from outside, which needs this permission.
    permissions: ["local-network-access"],
    trace: "retain-on-failure",
  },
});
