import { join } from "node:path";
import { test as base, expect, type Page } from "@playwright/test";
import { build } from "esbuild";
import type {} from "./platform/services";

const at = (path: string) => join(__dirname, path);

// No server stands behind it: Chromium takes any page of "localhost" for a secure one.
const ORIGIN = "http://localhost:4290";

// A picture of one pixel.
const PIXEL =
  "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==";
const PICTURE = { contentType: "image/png", headers: { "access-control-allow-origin": "*" } };

const page = (script: string) => `<!doctype html>
<script id="build-config" type="application/json">{"env":{"bffBaseUrl":"http://from.the.page"}}</script>
<div id="splash">Starting</div>
<script>${script.replaceAll("</script", "<\\/script")}</script>`;

const test = base.extend<object, { script: string }>({
  script: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the fixtures' names from the pattern.
    async ({}, use) => {
      const { outputFiles } = await build({
        entryPoints: [at("./platform/services.ts")],
        bundle: true,
        write: false,
        alias: { "react-native": at("../toolkit-web/index.ts") },
        resolveExtensions: [".web.tsx", ".web.ts", ".web.js", ".tsx", ".ts", ".js", ".json"],
        mainFields: ["browser", "module", "main"],
        define: {
          __DEV__: "false",
          "process.env.NODE_ENV": '"production"',
          "process.env": "{}",
          global: "globalThis",
        },
        jsx: "automatic",
        logLevel: "error",
      });
      await use(outputFiles[0]?.text ?? "");
    },
    { scope: "worker" },
  ],
  page: async ({ page: opened, script }, use) => {
    await opened.route(`${ORIGIN}/`, (route) =>
      route.fulfill({ contentType: "text/html", body: page(script) }),
    );
    await opened.route(`${ORIGIN}/pixel.png`, (route) =>
      route.fulfill({ ...PICTURE, body: Buffer.from(PIXEL, "base64") }),
    );
    await opened.goto(ORIGIN);
    await use(opened);
  },
});

const reload = (opened: Page) =>
  Promise.all([opened.waitForEvent("load"), opened.evaluate(() => services.reloadApp("test"))]);

test("what is stored is there after a reload", async ({ page: opened }) => {
  await opened.evaluate(() => services.storage.set("app.locale", "ar"));
  await reload(opened);
  expect(await opened.evaluate(() => services.storage.get("app.locale"))).toBe("ar");
  expect(await opened.evaluate(() => localStorage.getItem("app.locale"))).toBe("ar");
  await opened.evaluate(() => services.storage.remove("app.locale"));
  expect(await opened.evaluate(() => services.storage.get("app.locale"))).toBeNull();
});

test("a value may be longer than the browser's small store", async ({ page: opened }) => {
  const lengthOf = () =>
    opened.evaluate(async () => (await services.storage.get("content.release"))?.length ?? null);
  await opened.evaluate(() => services.storage.set("content.release", "ع".repeat(6_000_000)));
  await reload(opened);
  expect(await lengthOf()).toBe(6_000_000);

  await opened.evaluate(() => {
    void services.storage.set("content.release", "ع".repeat(6_000_000));
    return services.storage.set("content.release", "{}");
  });
  expect(await opened.evaluate(() => localStorage.getItem("content.release"))).toBe("{}");
  expect(await lengthOf()).toBe(2);

  await opened.evaluate(() => services.storage.set("content.release", "ع".repeat(6_000_000)));
  await opened.evaluate(() => services.storage.remove("content.release"));
  expect(await lengthOf()).toBeNull();
});

test("secrets survive a reload and lie nowhere in the clear", async ({ page: opened }) => {
  await opened.evaluate(() => services.secureStore.set("session.refresh", "very secret token"));
  await reload(opened);
  expect(await opened.evaluate(() => services.secureStore.get("session.refresh"))).toBe("very secret token");

  const kept = await opened.evaluate(async () => {
    const texts = Object.values({ ...localStorage });
    const keys: CryptoKey[] = [];
    const result = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(request.error);
      });
    const take = (value: unknown) => {
      if (value instanceof CryptoKey) keys.push(value);
      else if (value instanceof ArrayBuffer || ArrayBuffer.isView(value))
        texts.push(new TextDecoder().decode(value));
      else if (typeof value === "object" && value) Object.values(value).forEach(take);
      else texts.push(String(value));
    };
    for (const { name } of await indexedDB.databases()) {
      const database = await result(indexedDB.open(name ?? ""));
      for (const store of database.objectStoreNames) {
        for (const value of await result(database.transaction(store).objectStore(store).getAll()))
          take(value);
      }
    }
    return { texts, extractable: keys.map((key) => key.extractable) };
  });
  expect(kept.extractable).toEqual([false]);
  expect(kept.texts.length).toBeGreaterThan(1);
  expect(kept.texts.join()).not.toContain("secret");

  await opened.evaluate(() => services.secureStore.remove("session.refresh"));
  expect(await opened.evaluate(() => services.secureStore.get("session.refresh"))).toBeNull();
});

test("files are whole, stay and can be drawn", async ({ page: opened }) => {
  const widthOf = (name: string) =>
    opened.evaluate(async (fileName) => {
      const image = new Image();
      image.src = services.pictures.uri(fileName);
      await image.decode();
      return image.naturalWidth;
    }, name);

  await opened.evaluate((url) => services.pictures.download(url, "tmp-a"), `${ORIGIN}/pixel.png`);
  await opened.evaluate(() => services.pictures.rename("tmp-a", "a"));
  expect(await widthOf("a")).toBe(1);

  await reload(opened);
  expect(await opened.evaluate(() => services.pictures.size("a"))).toBe(atob(PIXEL).length);
  expect(await widthOf("a")).toBe(1);

  const replaced = await opened.evaluate(async () => {
    const { pictures } = services;
    const before = pictures.uri("a");
    await pictures.write("b", new Uint8Array([1, 2, 3]));
    await pictures.rename("b", "a");
    const released = await fetch(before).then(
      () => false,
      () => true,
    );
    const bytes = await fetch(pictures.uri("a")).then((answer) => answer.arrayBuffer());
    return { released, bytes: [...new Uint8Array(bytes)], names: await pictures.names() };
  });
  expect(replaced).toEqual({ released: true, bytes: [1, 2, 3], names: ["a"] });

  await opened.evaluate(() => services.pictures.remove("a"));
  expect(await opened.evaluate(() => services.pictures.size("a"))).toBe(0);
  const failed = opened.evaluate((url) => services.pictures.download(url, "c"), `${ORIGIN}/missing.png`);
  await expect(failed).rejects.toThrow();
  expect(await opened.evaluate(() => services.pictures.names())).toEqual([]);
});

test("the layout turns at the next load and stays", async ({ page: opened }) => {
  const isRtl = () => opened.evaluate(() => services.direction.isRtl());
  await opened.evaluate(() => services.direction.apply(true));
  expect(await isRtl()).toBe(false);
  for (const _load of [1, 2]) {
    await reload(opened);
    expect(await isRtl()).toBe(true);
  }
  await opened.evaluate(() => services.direction.apply(false));
  await reload(opened);
  expect(await isRtl()).toBe(false);
});

test("the connection is followed", async ({ page: opened, context }) => {
  await opened.evaluate(() => {
    const seen: unknown[] = [];
    Object.assign(globalThis, { seen });
    services.watchConnectivity((connected) => seen.push(connected));
  });
  await context.setOffline(true);
  await context.setOffline(false);
  await expect.poll(() => opened.evaluate("globalThis.seen")).toEqual([true, false, true]);
});

test("the page's record, its splash and the browser's own functions", async ({ page: opened }) => {
  expect(await opened.evaluate(() => services.buildConfig())).toEqual({
    env: { bffBaseUrl: "http://from.the.page" },
  });
  expect(await opened.evaluate(() => services.sha256Hex(new TextEncoder().encode("abc")))).toBe(
    "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad",
  );
  expect(await opened.evaluate(() => services.randomUuid())).toMatch(
    /^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/,
  );
  await expect(opened.locator("#splash")).toBeVisible();
  await opened.evaluate(() => services.hideSplash());
  await expect(opened.locator("#splash")).toHaveCount(0);
});
