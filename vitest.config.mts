import { fileURLToPath } from "node:url";
import { defineConfig } from "vitest/config";

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url));

// Library and service tests run in plain Node.js; the application's render real components in a simulated page.
export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: "library",
          include: [
            "vyx-common/**/*.test.ts",
            "service/**/*.test.ts",
            "content/**/*.test.ts",
            "scripts/**/*.test.ts",
          ],
          environment: "node",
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
          include: [
            "src/**/*.test.{ts,tsx}",
            "toolkit-web/**/*.test.{ts,tsx}",
            "vyx-common/react/**/*.test.tsx",
          ],
          environment: "happy-dom",
          server: { deps: { inline: true } },
        },
      },
    ],
  },
});
