import { defineConfig } from "@playwright/test";
import { browserOnPath } from "./scripts/steps.mjs";

const IN_BROWSERS = { testMatch: "**/*.spec.ts", testIgnore: ["android/**", "operator.spec.ts"] };

// Each worker has a service of its own (see e2e/scenario.ts), so that scenarios can't disturb one another.
export default defineConfig({
  testDir: "e2e",
  outputDir: ".run/browser-tests",
  fullyParallel: true,
  workers: 4,
  timeout: 60_000,
  // On a busy machine a key can be pressed before its screen is ready. What passes only then is listed as flaky.
  retries: 1,
  expect: { timeout: 15_000 },
  reporter: "list",
  use: {
    viewport: { width: 1920, height: 1080 },
    launchOptions: {
      executablePath: browserOnPath(),
      args: [
        "--disable-quic",
        "--disable-background-networking",
        "--autoplay-policy=no-user-gesture-required",
      ],
    },
    // Chromium takes a page whose response a scenario replaced for a public one, which can't reach localhost without this.
    permissions: ["local-network-access"],
    trace: "retain-on-failure",
  },
  // One scenario by itself also runs against the sources as they are: whatever changed since the last build is built.
  projects: [
    { name: "chromium", testMatch: "build/chromium.mjs" },
    { name: "content", testMatch: "build/content.mjs" },
    { name: "browser build", testMatch: "build/browser.mjs", dependencies: ["chromium", "content"] },
    { name: "operator build", testMatch: "build/operator.mjs", dependencies: ["chromium", "content"] },
    { name: "android build", testMatch: "build/android.mjs", dependencies: ["content"] },
    { name: "browser", ...IN_BROWSERS, dependencies: ["browser build"] },
    { name: "operator", testMatch: "operator.spec.ts", dependencies: ["operator build"] },
    { name: "android", testMatch: "android/**/*.spec.ts", dependencies: ["android build"] },
  ],
});
