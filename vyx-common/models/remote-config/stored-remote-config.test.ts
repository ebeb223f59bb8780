import { expect, it } from "vitest";
import { createMemoryRemoteConfig, createMemoryStorage } from "../memory-ports";
import { createStoredRemoteConfig, parseSnapshot, REMOTE_CONFIG_STORAGE_KEY } from "./stored-remote-config";

const now = () => 7;

it("answers with the last run's values until the port has fetched", async () => {
  const storage = createMemoryStorage();
  const server = { ads_enabled: "false" };
  const earlier = createStoredRemoteConfig(createMemoryRemoteConfig({ server, now }), storage);
  expect(await earlier.fetchAndActivate()).toBe(true);

  const port = createMemoryRemoteConfig({ server: { login_enabled: "true" }, now: () => 9 });
  const stored = createStoredRemoteConfig(port, storage);
  expect([stored.getAll(), stored.lastFetched()]).toEqual([{}, null]);
  await stored.restore();
  expect([stored.getAll(), stored.lastFetched()]).toEqual([server, 7]);

  port.fail(true);
  expect(await stored.fetchAndActivate()).toBe(false);
  expect(stored.getAll()).toEqual(server);

  port.fail(false);
  await stored.fetchAndActivate();
  await stored.restore();
  expect([stored.getAll(), stored.lastFetched()]).toEqual([{ login_enabled: "true" }, 9]);
});

it("stores what arrives in between", async () => {
  const storage = createMemoryStorage();
  const port = createMemoryRemoteConfig({ now });
  createStoredRemoteConfig(port, storage);
  port.pushUpdate({ ads_enabled: "false" });
  expect(parseSnapshot(await storage.get(REMOTE_CONFIG_STORAGE_KEY))).toEqual({
    values: { ads_enabled: "false" },
    fetchedAt: 7,
  });
});

it("goes on without a storage", async () => {
  const fail = () => Promise.reject(new Error("full"));
  const port = createMemoryRemoteConfig({ server: { ads_enabled: "false" }, now });
  const stored = createStoredRemoteConfig(port, { get: fail, set: fail });
  await stored.restore();
  expect(await stored.fetchAndActivate()).toBe(true);
  expect(stored.getAll()).toEqual({ ads_enabled: "false" });
});

it.each([
  [null, null],
  ["{", null],
  ["null", null],
  ['{"values":{},"fetchedAt":"7"}', null],
  ['{"values":[],"fetchedAt":7}', null],
  [
    '{"values":{"a":"x","b":1,"c":true,"d":null},"fetchedAt":7}',
    { values: { a: "x", c: true }, fetchedAt: 7 },
  ],
])("reads the stored text %s as %j", (text, snapshot) => {
  expect(parseSnapshot(text)).toEqual(snapshot);
});
