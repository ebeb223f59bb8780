import { describe, expect, it, vi } from "vitest";
import { createAvailability } from "../availability";
import { ApiError, PROFILE_CHANGED } from "../service";
import { at, cardOf, setUpStore } from "./store.fixture";
import { loadModel, loadOutbox } from "./stored-owners";
import type { SyncService } from "./sync-service.fixture";

/** Lets a request wait at the given moment, until `go` is called. */
function holdUp(service: SyncService, operation: string, moment: string) {
  let go = () => {};
  const gate = new Promise<void>((resolve) => {
    go = resolve;
  });
  let reached = () => {};
  const there = new Promise<void>((resolve) => {
    reached = resolve;
  });
  service.interrupt = (...now) => {
    if (now.join() !== [operation, moment].join()) return undefined;
    service.interrupt = () => {};
    reached();
    return gate;
  };
  return { there, go };
}

const failWith = (error: unknown) => () => {
  throw error;
};

it("sends what waits and takes the service's versions", async () => {
  const { store, service, own } = setUpStore();
  await own("p1");
  expect([await store.flush(), service.requests]).toEqual(["sent", []]);
  store.setMark("myList", "a", true, cardOf("a"));
  store.saveProgress("b", at(90));
  expect(await store.flush()).toBe("sent");
  expect(service.requests).toEqual(["send p1", "results p1"]);
  expect(service.shown("p1")).toEqual(["myList a", "progress b 90"]);
  expect([store.outbox(), store.entry("myList", "a")]).toMatchObject([[], { version: 1, card: cardOf("a") }]);
});

it("sends long queues in batches", async () => {
  const { store, service, own } = setUpStore();
  await own("p1");
  for (let index = 0; index < 450; index++) store.setMark("like", `${index}`, true);
  const send = vi.spyOn(service, "postSync");
  await store.flush();
  expect(send.mock.calls.map(([batch]) => batch?.items.length)).toEqual([200, 200, 50]);
  expect(service.shown("p1")).toHaveLength(450);
});

it("sends again what never arrived, three times in one pass", async () => {
  const { store, service, own, queue } = setUpStore();
  await own("p1");
  store.setMark("like", "a", true);
  const items = [{ key: "key 1", outcome: "unknown" as const }];
  const results = vi.spyOn(service, "getSyncResults").mockResolvedValue({ items });
  expect([await store.flush(), results.mock.calls.length, queue()]).toEqual(["sent", 3, ["add a"]]);
});

it("settles what another device changed first", async () => {
  const { store, service, timers, own } = setUpStore();
  await own("p1");
  store.setMark("myList", "a", true, cardOf("a"));
  store.setMark("myList", "b", true);
  store.saveProgress("later here", at(90));
  store.saveProgress("later there", at(90));
  await store.flush();
  service.change("p1", { op: "remove", itemId: "b" });
  service.change("p1", { op: "add", itemId: "b" });
  service.change("p1", {
    kind: "progress",
    op: "set",
    itemId: "later here",
    ...at(10),
    at: "2026-03-10T18:00:30Z",
  });
  service.change("p1", {
    kind: "progress",
    op: "set",
    itemId: "later there",
    ...at(10),
    at: "2026-03-10T18:02:00Z",
  });
  timers.advance(60_000);
  store.setMark("myList", "b", false);
  store.saveProgress("later here", at(120));
  store.saveProgress("later there", at(120));
  expect(await store.flush()).toBe("sent");
  expect(service.shown("p1")).toEqual(["myList a", "progress later here 120", "progress later there 10"]);
  expect([store.items("myList"), store.progress("later there")?.positionSec]).toEqual([["a"], 10]);
  expect(store.outbox()).toEqual([]);
});

describe("a service that checks versions and tells none", () => {
  async function setUp() {
    const { store, service, own, timers } = setUpStore();
    const { getSyncState } = service;
    service.getSyncState = async (...args) => {
      const { items } = await getSyncState(...args);
      return { items: items.map((entry) => ({ ...entry, version: 0 })) };
    };
    await own("p1");
    /** As many passes as a viewer's next screens start. */
    async function goOn() {
      service.requests.length = 0;
      for (let screen = 0; screen < 3; screen += 1) await store.flush();
      await store.refresh();
      return service.requests.filter((request) => request === "send p1").length;
    }
    return { store, service, timers, goOn };
  }

  it.each([
    { added: "here", left: [] },
    { added: "elsewhere", left: ["a"] },
  ])("is asked once to take off a title that was added $added, and believed", async ({ added, left }) => {
    const { store, service, goOn } = await setUp();
    if (added === "here") store.setMark("myList", "a", true);
    else service.change("p1", { itemId: "a" });
    await store.recover();
    store.setMark("myList", "a", false);
    expect(await goOn()).toBe(1);
    expect([store.items("myList"), service.shown("p1")]).toEqual([left, left.map((id) => `myList ${id}`)]);
  });

  it.each([
    { meanwhile: "nobody", left: [], sent: 3 },
    { meanwhile: "another device", left: ["a"], sent: 4 },
  ])("takes off a title that was added just before, unless $meanwhile", async ({ meanwhile, left, sent }) => {
    const { store, service, goOn } = await setUp();
    store.setMark("myList", "a", true);
    const { there, go } = holdUp(service, "send", "answered");
    const count = goOn();
    await there;
    store.setMark("myList", "a", false);
    if (meanwhile === "another device") service.change("p1", { itemId: "a" });
    go();
    expect(await count).toBe(sent);
    expect([store.items("myList"), service.shown("p1")]).toEqual([left, left.map((id) => `myList ${id}`)]);
  });

  it("takes no place from the device that is later than its own", async () => {
    const { store, service, timers, goOn } = await setUp();
    const there = { kind: "progress", op: "set", itemId: "a", at: "2026-03-10T17:00:00Z" } as const;
    service.change("p1", { ...there, ...at(10) });
    await store.refresh();
    timers.advance(1000);
    store.saveProgress("a", at(90));
    expect(await goOn()).toBe(1);
    expect([store.place("a")?.sec, store.hasUnsentPlace("a")]).toEqual([90, true]);
  });
});

it("puts a change on top of the one that was being sent", async () => {
  const { store, service, own } = setUpStore();
  await own("p1");
  store.setMark("myList", "a", true);
  const { there, go } = holdUp(service, "send", "answered");
  const sent = store.flush();
  await there;
  store.setMark("myList", "a", false);
  go();
  await sent;
  await store.flush();
  expect([service.shown("p1"), store.outbox()]).toEqual([[], []]);
});

it.each(["the same run", "the next run"])(
  "takes back in %s what may have arrived before its answer was lost",
  async (run) => {
    const availability = createAvailability();
    const { store: first, service, own, restart } = setUpStore({ availability });
    await own("p1");
    first.setMark("myList", "a", true);
    service.interrupt = (_, moment) => moment === "answered" && failWith(new TypeError("lost"))();
    expect(await first.flush()).toBe("failed");
    service.interrupt = () => {};
    availability.onNetwork(false);
    const store = run === "the same run" ? first : restart();
    await store.setOwner("p1");
    store.setMark("myList", "a", false);
    availability.onNetwork(true);
    await store.flush();
    expect([service.shown("p1"), store.has("myList", "a"), store.outbox()]).toEqual([[], false, []]);
  },
);

it.each(["asked", "answered"])(
  "ends an owner's pass where it stands when another comes: request %s",
  async (moment) => {
    const { store, storage, service, own } = setUpStore();
    await own("p1");
    store.setMark("myList", "a", true);
    const { there, go } = holdUp(service, "send", moment);
    const sent = store.flush();
    await there;
    const switched = store.setOwner("p2");
    store.noteTransition();
    go();
    expect(await sent).toBe("not-signed-in");
    await switched;
    await store.settled();
    expect(service.requests).toEqual(["send p1", "state p2"]);
    const { items } = await loadOutbox(storage, "p1");
    expect(items).toMatchObject([{ key: "key 1", state: "queued" }]);
    expect((await loadModel(storage, "p1")).myList).toMatchObject({ a: { in: true } });
    await own("p1");
    expect([service.shown("p1"), service.shown("p2")]).toEqual([["myList a"], []]);
    expect(store.outbox()).toEqual([]);
  },
);

it("keeps the keys of what it couldn't finish", async () => {
  const { store, service, own } = setUpStore();
  await own("p1");
  store.setMark("myList", "a", true);
  service.interrupt = failWith(new ApiError(409, PROFILE_CHANGED));
  expect([await store.flush(), store.outbox()]).toMatchObject([
    "not-signed-in",
    [{ key: "key 1", state: "queued" }],
  ]);
});

it.each([
  ["no answer", new TypeError("Network request failed"), 125],
  ["500", new ApiError(500, "INTERNAL"), 125],
  ["408", new ApiError(408, "TIMEOUT"), 125],
  ["429", new ApiError(429, "LATER", undefined, undefined, undefined, 30_000), 30_000],
  ["400", new ApiError(400, "INVALID"), undefined],
  ["401", new ApiError(401, "AUTH"), undefined],
  ["409", new ApiError(409, "NO_PROFILE"), undefined],
])("tries again only what may go better: %s", async (_, error, delayMs) => {
  const { store, service, timers, own } = setUpStore();
  await own("p1");
  store.setMark("myList", "a", true);
  service.interrupt = failWith(error);
  await store.flush();
  service.interrupt = () => {};
  service.requests.length = 0;
  expect(timers.pending()).toBe(delayMs ? 1 : 0);
  if (!delayMs) return;
  timers.advance(delayMs - 1);
  expect(service.requests).toEqual([]);
  timers.advance(1);
  await store.settled();
  expect(service.shown("p1")).toEqual(["myList a"]);
});

it.each([100, 30_000])("leaves the service alone for as long as it asks: %i ms", async (askedMs) => {
  const { store, service, timers, own } = setUpStore();
  await own("p1");
  store.setMark("myList", "a", true);
  service.interrupt = failWith(new ApiError(500, "INTERNAL"));
  await store.flush();
  service.interrupt = failWith(new ApiError(429, "LATER", undefined, undefined, undefined, askedMs));
  await store.flush();
  service.requests.length = 0;
  timers.advance(askedMs - 1);
  expect([await store.flush(), service.requests]).toEqual(["down", []]);
  timers.advance(1);
  await store.settled();
  expect(service.requests).toEqual(["send p1"]);
});

it("waits longer after each failure, up to a limit", async () => {
  const { store, service, timers, own } = setUpStore();
  await own("p1");
  store.setMark("myList", "a", true);
  service.interrupt = failWith(new ApiError(500, "INTERNAL"));
  await store.flush();
  const delays: number[] = [];
  for (let failure = 0; failure < 5; failure++) {
    const from = timers.now();
    while (timers.pending() > 0) timers.advance(25);
    delays.push(timers.now() - from);
    await store.settled();
  }
  expect(delays).toEqual([125, 250, 500, 1000, 1000]);
});

it("reads what other devices changed once for each owner, and when it is asked to", async () => {
  const { store, service, own } = setUpStore();
  service.change("p1", { itemId: "a" });
  service.change("p1", { itemId: "b" });
  await own("p1");
  expect([...store.items("myList")].sort()).toEqual(["a", "b"]);
  store.setMark("myList", "c", true, cardOf("c"));
  await store.flush();
  service.change("p1", { itemId: "b", op: "remove" });
  store.setMark("like", "waiting", true);
  expect(await store.refresh()).toBe(true);
  expect([...store.items("myList")].sort()).toEqual(["a", "c"]);
  expect([store.entry("myList", "b"), store.entry("myList", "c")?.card]).toEqual([undefined, cardOf("c")]);
  expect(store.has("like", "waiting")).toBe(true);

  vi.spyOn(service, "getSyncState").mockResolvedValue({} as { items: [] });
  expect([await store.refresh(), store.has("myList", "a")]).toEqual([false, true]);
});

it("drops a state that is older than a change applied meanwhile", async () => {
  const { store, service, own } = setUpStore();
  await own("p1");
  const { there, go } = holdUp(service, "state", "answered");
  const read = store.refresh();
  await there;
  store.setMark("myList", "a", true);
  await store.flush();
  go();
  expect([await read, store.items("myList")]).toEqual([true, ["a"]]);
  expect(service.requests).toEqual(["state p1", "send p1", "results p1", "state p1"]);
});

it("takes a state that was under way while a title page without marks was shown", async () => {
  const { store, service, own } = setUpStore();
  await own("p1");
  const { there, go } = holdUp(service, "state", "answered");
  const read = store.refresh();
  await there;
  store.noteTitlePage({ id: "a" });
  go();
  await read;
  expect(service.requests).toEqual(["state p1"]);
});

it("knows the later of two places, whichever device was there", async () => {
  const { store, service, timers, own } = setUpStore();
  await own("p1");
  const elsewhere = (positionSec: number) => {
    timers.advance(1000);
    const moment = new Date(timers.now()).toISOString();
    service.change("p1", { kind: "progress", op: "set", itemId: "a", at: moment, ...at(positionSec) });
  };
  store.saveProgress("a", at(90));
  elsewhere(400);
  // Who stands still on a paused picture hasn't come back there.
  timers.advance(1000);
  store.saveProgress("a", at(90));
  await store.refresh();
  expect([store.place("a")?.sec, store.hasUnsentPlace("a")]).toEqual([400, true]);
  await store.flush();
  expect([service.shown("p1"), store.hasUnsentPlace("a")]).toEqual([["progress a 400"], false]);
  store.saveProgress("a", at(95));
  await store.refresh();
  expect(store.place("a")?.sec).toBe(95);
});

it("rests while the service is down, and catches up when it is back", async () => {
  const availability = createAvailability();
  const { store, service, own } = setUpStore({ availability });
  await own("p1");
  store.setMark("myList", "a", true);
  availability.onNetwork(true, { method: "GET", path: "/me/rows/continue", status: 503 });
  expect([await store.flush(), service.requests]).toEqual(["down", []]);
  availability.onNetwork(true, { method: "GET", path: "/me/rows/continue", status: 200 });
  await vi.waitFor(() => expect(service.requests).toEqual(["send p1", "results p1", "state p1"]));
});
