import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { resolve } from "node:path";
import { test as base, expect, type Page } from "@playwright/test";
import { build } from "esbuild";

const ROOT = resolve(__dirname, "../..");

const HTML = `<!doctype html>
<style>html, body, #root { height: 100%; margin: 0; background: #151311 } body { overflow: hidden } #root { display: flex }</style>
<div id="root"></div>
<script src="/page.js"></script>`;

async function bundlePage(): Promise<string> {
  const { outputFiles } = await build({
    entryPoints: [resolve(ROOT, "e2e/focus/page.tsx")],
    alias: { "react-native": resolve(ROOT, "toolkit-web/index.ts") },
    mainFields: ["browser", "module", "main"],
    define: { "process.env.NODE_ENV": '"production"', __DEV__: "false" },
    jsx: "automatic",
    bundle: true,
    minify: true,
    write: false,
  });
  return outputFiles[0]?.text ?? "";
}

async function servePage() {
  const script = await bundlePage();
  const server = createServer(({ url }, response) => {
    const isScript = url === "/page.js";
    response.setHeader("content-type", isScript ? "text/javascript" : "text/html; charset=utf-8");
    response.end(isScript ? script : HTML);
  });
  await new Promise<void>((done) => server.listen(0, "127.0.0.1", done));
  const { port } = server.address() as AddressInfo;
  return { address: `http://127.0.0.1:${port}`, close: () => server.close() };
}

export function createRemote(page: Page) {
  const control = (id: string) => page.getByTestId(id);
  return {
    control,
    async press(...keys: string[]) {
      for (const key of keys) await page.keyboard.press(key);
    },
    /** Holds a key as a remote control does: one key down, then repeats. */
    async hold(key: string, repeats: number) {
      for (let count = 0; count <= repeats; count += 1) await page.keyboard.down(key);
      await page.keyboard.up(key);
    },
    expectFocus: (id: string) => expect(control(id)).toBeFocused(),
  };
}

interface Fixtures {
  open(layout: string, query?: string): Promise<ReturnType<typeof createRemote>>;
}

export const test = base.extend<Fixtures, { address: string }>({
  address: [
    // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the fixture's needs from this pattern.
    async ({}, use) => {
      const server = await servePage();
      await use(server.address);
      server.close();
    },
    { scope: "worker" },
  ],
  open: async ({ address, page }, use) => {
    await use(async (layout, query = "") => {
      await page.goto(`${address}/?layout=${layout}${query}`);
      return createRemote(page);
    });
  },
});

export { expect };
