import { expect, it } from "vitest";
import type { TitleItem } from "../content";
import { createFakeTimers, createMemoryStorage } from "../memory-ports";
import { createLocalFirstStore, type LocalFirstOptions } from "./create-local-first-store";
import { createSyncService } from "./sync-service.fixture";

const START = Date.parse("2026-03-10T18:00:00Z");

function setUp(options: Partial<LocalFirstOptions> = {}) {
  const storage = options.storage ?? createMemoryStorage();
  const timers = createFakeTimers(START);
  const service = createSyncService();
  let keys = 0;
  const store = createLocalFirstStore({
    storage,
    api: service,
    timers,
    maxItems: 200,
    random: () => 0.5,
    newKey: () => `key ${++keys}`,
    ...options,
  });
  const stored = async (owner: string, part: "model" | "outbox") =>
    JSON.parse((await storage.get(`local-first.${owner}.${part}`)) ?? "null");
  return { store, storage, timers, service, stored };
}

const card = { kind: "title", id: "a", name: "A" } as TitleItem;
const position = { positionSec: 90, durationSec: 600 };

it("smoke", async () => {
  const { store, service, stored } = setUp();
  await store.setOwner("p1");
  await store.settled();
  expect(service.requests).toEqual(["state p1"]);
  store.setMark("myList", "a", true, card);
  store.saveProgress("b", position);
  await store.settled();
  expect(await stored("p1", "outbox")).toMatchObject({ v: 1, items: [{ key: "key 1" }, { key: "key 2" }] });
  expect(await store.flush()).toBe("sent");
  expect(service.requests).toEqual(["state p1", "send p1", "results p1"]);
  expect(store.outbox()).toEqual([]);
  expect(service.shown("p1")).toEqual(["myList a", "progress b 90"]);
  expect(store.entry("myList", "a")).toMatchObject({ version: 1, card });
});
