/*
 * Sends changes as a device does and reads back what became of them. A post only tells which
 * changes were accepted; the outcome and the new version come from a second request by key. Both
 * tests use the same profile, title and keys and expect versions from 1, so each relies on
 * starting with fresh state.
 */
import { expect, it } from "vitest";
import type { SyncChange } from "vyx-common/models/local-first";
import { testService } from "../testing/test-service";

const service = testService();

/**
 * The cast lets a test pass kinds and fields that the type wouldn't allow, such as "watchLater"
 * below.
 */
const change = (key: string, more: object = {}) =>
  ({
    key,
    kind: "myList",
    op: "add",
    itemId: "ttl_kite",
    baseVersion: 0,
    at: "2026-03-10T18:00:00.000Z",
    ...more,
  }) as SyncChange;

it("applies each change once, on the version that it was made on", async () => {
  const device = service.device();
  await device.signIn();
  const send = async (...items: SyncChange[]) => {
    await device.postSync({ items });
    return (await device.getSyncResults(items.map(({ key }) => key))).items;
  };
  expect(await send(change("a"))).toEqual([{ key: "a", outcome: "applied", version: 1 }]);
  // The same key again gives the recorded result. Were it applied twice, the version would be 2.
  expect(await send(change("a"))).toEqual([{ key: "a", outcome: "applied", version: 1 }]);
  // Change b was made on version 0, but the mark is at 1 by now, so it is refused and the mark
  // stays on.
  expect(await send(change("b", { op: "remove" }))).toEqual([{ key: "b", outcome: "conflict" }]);
  expect(await send(change("c", { op: "remove", baseVersion: 1 }))).toMatchObject([{ outcome: "applied" }]);
  // To a device that has read the state, a mark that is off has no version.
  expect((await device.getSyncState()).items).toEqual([]);
  // Base version 0 is accepted because the mark is off. The count goes on underneath: added is 1,
  // removed 2, added again 3.
  expect(await send(change("d"))).toMatchObject([{ outcome: "applied", version: 3 }]);
  expect((await device.getSyncResults(["never sent"])).items).toEqual([
    { key: "never sent", outcome: "unknown" },
  ]);
});

it("accepts what it understands, for the active profile alone", async () => {
  const device = service.device();
  // Even an empty list needs a session (401) and then an active profile (409).
  await expect(device.postSync({ items: [] })).rejects.toMatchObject({ status: 401 });
  await device.signIn(null);
  await expect(device.postSync({ items: [] })).rejects.toMatchObject({ status: 409 });
  await device.setActiveProfile("prf_layla");
  const position = { kind: "progress", op: "set", positionSec: 60, durationSec: 5400 };
  // The unknown kind is left out of the accepted keys and doesn't spoil the two changes beside it.
  const items = [change("a"), change("b", position), change("c", { kind: "watchLater" })];
  expect(await device.postSync({ items })).toEqual({ accepted: ["a", "b"] });
  expect((await device.getSyncState()).items).toMatchObject([
    { kind: "myList", itemId: "ttl_kite", version: 1 },
    { kind: "progress", itemId: "ttl_kite", version: 1, positionSec: 60, finished: false },
  ]);
  // Marks and progress belong to the profile, so another one of the same account sees none of
  // them.
  await device.setActiveProfile("prf_noor");
  expect((await device.getSyncState()).items).toEqual([]);
});
