import { beforeEach, expect, test, vi } from "vitest";
import { createMemoryStorage } from "vyx-common/models/memory-ports";
import { createSecureStore, INSTALLED_KEY } from "./secure-store";
import { vault } from "./vault";

vi.mock("./vault", async () => {
  const memory = await vi.importActual<typeof import("vyx-common/models/memory-ports")>(
    "vyx-common/models/memory-ports",
  );
  return { vault: memory.createMemoryStorage() };
});

beforeEach(async () => {
  await vault.set("session.refresh", "old token");
  await vault.set("other", "kept");
});

test("a new installation forgets the old session, once", async () => {
  const storage = createMemoryStorage();
  const store = createSecureStore(storage);
  expect(await Promise.all([store.get("session.refresh"), store.get("other")])).toEqual([null, "kept"]);
  expect(await storage.get(INSTALLED_KEY)).toBe("1");

  await store.set("session.refresh", "new token");
  expect(await createSecureStore(storage).get("session.refresh")).toBe("new token");
});

test("a storage that can't be read removes nothing and fails nothing", async () => {
  const storage = { ...createMemoryStorage(), get: () => Promise.reject(new Error("locked")) };
  expect(await createSecureStore(storage).get("session.refresh")).toBe("old token");
});
