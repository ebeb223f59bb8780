import { fileURLToPath } from "node:url";
import { defineConfig } from "vitest/config";

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url));

/** Importing a large package on a busy machine counts towards a test's time. */
const testTimeout = 20_000;

// Library and service tests run in plain Node.js; the application's render real components in a simulated page.
export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: "library",
          testTimeout,
          include: [
            "vyx-common/**/*.test.ts",
            "service/**/*.test.ts",
            "content/**/*.test.ts",
            "scripts/**/*.test.ts",
          ],
          environment: "node",
          // These tests keep nothing in globals, and a worker of its own for each file takes far longer than they do.
          isolate: false,
        },
      },
      {
        resolve: {
          alias: [{ find: /^react-native$/, replacement: at("./toolkit-web/index.ts") }],
          extensions: [".web.tsx", ".web.ts", ".web.js", ".tsx", ".ts", ".mjs", ".js", ".json"],
          mainFields: ["browser", "module", "main"],
        },
        define: { __DEV__: "false" },
        test: {
          name: "application",
          testTimeout,
          include: ["src/**/*.test.{ts,tsx}", "toolkit-web/**/*.test.{ts,tsx}", "vyx-common/**/*.test.tsx"],
          environment: "happy-dom",
          // A context for each file, without compiling what it imports again.
          pool: "vmThreads",
          server: { deps: { inline: true } },
        },
      },
    ],
  },
});
