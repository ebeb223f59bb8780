import { expect, test } from "vitest";
import type { AppConfigDocument } from "../app-config";
import type { AudienceScreen } from "../content";
import { createFakeClock, createMemoryStorage } from "../memory-ports";
import type { StoragePort } from "../ports";
import type { Me } from "../service";
import { createAppCache } from "./app-cache";

const me: Me = { signedIn: true, profiles: [], activeProfile: null };
const screen = {
  key: "home",
  audience: "adult",
  generatedAt: "2026-03-10T18:00:00Z",
  sections: [],
} as unknown as AudienceScreen;
const config = { contentVersion: 2 } as AppConfigDocument;

test.each([
  ["null", undefined],
  ["7", undefined],
  ['"text"', undefined],
  ["{", undefined],
  ["", undefined],
  ["[1]", [1]],
])("a stored %j reads as %j", async (stored, value) => {
  const cache = createAppCache(createMemoryStorage({ "app.config": stored }), createFakeClock());
  expect(await cache.readCachedConfig()).toEqual(value);
});

test("kept responses read as what is of use in them", async () => {
  const hero = { id: "hero", type: "hero", title: "", items: [{ kind: "title", id: "a", name: "A" }] };
  const cache = createAppCache(
    createMemoryStorage({
      "app.me": '{"signedIn":true,"activeProfile":{}}',
      "app.home": JSON.stringify({ ...screen, sections: [hero, {}], cachedFor: "a" }),
      "app.matches": "{}",
    }),
    createFakeClock(),
  );
  expect([
    await cache.readCachedMe(),
    await cache.readCachedHomeScreen(),
    await cache.readCachedMatches(),
  ]).toEqual([undefined, { ...screen, sections: [{ ...hero, items: [] }], cachedFor: "a" }, undefined]);
});

test.each([{}, { date: "stored" }, { date: 1, days: [], matches: [] }])(
  "doesn't take %o for a list of matches",
  async (stored) => {
    const storage = createMemoryStorage({ "app.matches": JSON.stringify(stored) });
    expect(await createAppCache(storage, createFakeClock()).readCachedMatches()).toBeUndefined();
  },
);

test("a storage that fails loses data but nothing else", async () => {
  const fail = () => Promise.reject(new Error("disk full"));
  const broken: StoragePort = { get: fail, set: fail, remove: fail };
  const cache = createAppCache(broken, createFakeClock());
  await cache.writeCachedConfig(config);
  await cache.writeCachedMe(null);
  await cache.preloadStartupCache();
  expect(cache.peekStartupCache("config")).toBeUndefined();
  expect(await cache.readCachedMe()).toBeUndefined();
});

test("a write takes back only its own preloaded entry", async () => {
  const storage = createMemoryStorage({ "app.config": '{"contentVersion":1}', "app.me": JSON.stringify(me) });
  const cache = createAppCache(storage, createFakeClock());
  expect(cache.peekStartupCache("config")).toBeUndefined();
  await cache.preloadStartupCache();
  expect(cache.peekStartupCache("config")).toEqual({ contentVersion: 1 });

  await cache.writeCachedConfig(config);
  expect(cache.peekStartupCache("config")).toBeUndefined();
  expect(cache.peekStartupCache("me")).toEqual(me);
  expect(await cache.readCachedConfig()).toEqual(config);
});

test("the home screen is kept with its owner and the time", async () => {
  const storage = createMemoryStorage();
  const cache = createAppCache(storage, createFakeClock(500));
  await cache.writeCachedHomeScreen(screen, "p1");
  expect(await cache.readCachedHomeScreen()).toEqual({ ...screen, cachedFor: "p1" });
  expect(await cache.readCachedHomeScreenAt("p1")).toBe(500);
  expect(await cache.readCachedHomeScreenAt()).toBe(500);
  expect(await cache.readCachedHomeScreenAt("p2")).toBeUndefined();

  await cache.writeCachedHomeScreen(screen);
  expect(await cache.readCachedHomeScreen()).toEqual(screen);
  expect(await storage.get("app.home.at")).toBe('{"at":500}');
});

test("no account removes the stored one", async () => {
  const storage = createMemoryStorage({ "app.me": JSON.stringify(me) });
  await createAppCache(storage, createFakeClock()).writeCachedMe(null);
  expect(await storage.get("app.me")).toBeNull();
});
