import { expect, it } from "vitest";
import { createAvailability } from "../availability";
import { createMemoryStorage } from "../memory-ports";
import type { TitleRule } from "./guest-merge";
import { at, cardOf, setUpStore } from "./store.fixture";

const unreachable = () => {
  throw new TypeError("Network request failed");
};

it("keeps everybody's marks apart, a guest's on the device alone", async () => {
  const { store, service, own, queue } = setUpStore();
  await own("p1");
  store.setMark("myList", "a", true);
  await own("p2");
  expect([store.owner(), store.has("myList", "a")]).toEqual(["p2", false]);
  await own(null);
  store.setMark("like", "b", true);
  expect([queue(), await store.flush(), service.requests]).toEqual([[], "guest", []]);
  await own("p1");
  expect(store.items("myList")).toEqual(["a"]);
});

it("gives a profile what the guest has, and forgets the guest once the service has it", async () => {
  const position = { version: 4, ...at(10) };
  const held = {
    myList: { held: { in: true, version: 2, at: "2026-03-01T00:00:00Z" } },
    progress: {
      behind: { ...position, at: "2026-03-01T00:00:00Z" },
      ahead: { ...position, at: "2027-01-01T00:00:00Z" },
    },
  };
  const storage = createMemoryStorage({ "local-first.p1.model": JSON.stringify(held) });
  const { store, service, own, queue } = setUpStore({ storage });
  await own(null);
  store.setMark("myList", "held", true);
  store.setMark("myList", "new", true, cardOf("new"));
  store.setMark("like", "undone", true);
  store.setMark("like", "undone", false);
  for (const itemId of ["behind", "ahead", "fresh", "removed"]) store.saveProgress(itemId, at(20));
  store.removeProgress("removed");

  service.interrupt = unreachable;
  await own("p1");
  expect(queue()).toEqual(["add held", "add new", "set behind", "set ahead", "set fresh"]);
  expect(store.outbox()[1]).toMatchObject({ baseVersion: 0, fromGuest: true });
  expect(store.entry("myList", "new")?.card).toEqual(cardOf("new"));
  expect(["behind", "ahead", "fresh"].map((id) => store.progress(id)?.positionSec)).toEqual([20, 10, 20]);
  expect(await storage.get("local-first.guest.model")).toContain("fresh");

  service.interrupt = () => {};
  await store.flush();
  await store.settled();
  expect(await storage.get("local-first.guest.model")).toBeNull();
  expect(JSON.parse((await storage.get("local-first.p1.outbox")) ?? "")).toEqual({ v: 1, items: [] });
  await own("p2");
  expect(store.items("myList")).toEqual([]);
});

const ACCOUNTS_PLACES = [
  { account: "further on", place: at(400), stored: 400 },
  { account: "finished", place: { ...at(590), finished: true }, stored: 590 },
  {
    account: "finished and watched again",
    place: { ...at(590), finished: true },
    guest: at(300),
    stored: 300,
  },
  { account: "less far", place: at(10), stored: 20 },
  { account: "nowhere", stored: 20 },
];

it.each(
  ACCOUNTS_PLACES.flatMap((each) => [
    { ...each, isKnown: true, ends: false },
    { ...each, isKnown: false, ends: false },
    { ...each, isKnown: false, ends: true },
  ]),
)(
  "takes a guest's place over only where it is the furthest: account $account, known here $isKnown, process ends $ends",
  async ({ place, guest = at(20), stored, isKnown, ends }) => {
    const { store, service, timers, own, restart } = setUpStore();
    if (place) {
      service.change("p1", {
        kind: "progress",
        op: "set",
        itemId: "film",
        at: "2026-03-10T17:00:00Z",
        ...place,
      });
    }
    await own(isKnown ? "p1" : null);
    await own(null);
    timers.advance(1000);
    store.saveProgress("film", guest);
    if (ends) service.interrupt = unreachable;
    await own("p1");
    service.interrupt = () => {};
    const next = ends ? restart() : store;
    await next.setOwner("p1");
    // Whatever is read first.
    await next.refresh();
    expect(next.place("film")?.sec).toBe(stored);
    await next.flush();
    await next.settled();
    expect([service.shown("p1"), next.place("film")?.sec]).toEqual([[`progress film ${stored}`], stored]);
    expect(next.outbox()).toEqual([]);
  },
);

it("gives a profile a guest's title also where only the device's copy still has it", async () => {
  const { store, service, own } = setUpStore();
  service.change("p1", { itemId: "a" });
  await own("p1");
  await store.refresh();
  await own(null);
  service.change("p1", { itemId: "a", op: "remove" });
  store.setMark("myList", "a", true);
  await own("p1");
  await store.recover();
  expect([store.items("myList"), service.shown("p1")]).toEqual([["a"], ["myList a"]]);
});

it.each([true, false])(
  "leaves a title off that is taken off after the merge; known to be on: %s",
  async (isKnown) => {
    const availability = createAvailability();
    const { store, service, own } = setUpStore({ availability });
    service.change("p1", { itemId: "a" });
    if (isKnown) await own("p1");
    await own(null);
    store.setMark("myList", "a", true);
    availability.onNetwork(false);
    await own("p1");
    store.setMark("myList", "a", false);
    availability.onNetwork(true);
    await store.recover();
    expect([store.items("myList"), service.shown("p1")]).toEqual([[], []]);
  },
);

it("gives a profile what a guest had also when there was no room for it at first", async () => {
  const storage = createMemoryStorage();
  const { set } = storage;
  const { store, service, own, restart } = setUpStore({ storage });
  await own(null);
  store.setMark("myList", "a", true);
  await store.settled();
  storage.set = async (key, value) => (key.includes("p1") ? unreachable() : set(key, value));
  service.interrupt = unreachable;
  await own("p1");

  const second = restart();
  await second.setOwner("p1");
  expect(second.items("myList")).toEqual(["a"]);
  storage.set = set;
  second.setMark("like", "b", true);
  second.setMark("myList", "a", false);
  await second.settled();

  const third = restart();
  await third.setOwner("p1");
  expect(third.items("myList")).toEqual([]);
});

it("gives nobody else what a profile took, also while the service can't have it", async () => {
  const { store, service, own } = setUpStore();
  await own(null);
  store.setMark("myList", "first", true);
  service.interrupt = unreachable;
  await own("p1");
  await own(null);
  expect(store.items("myList")).toEqual(["first"]);
  store.setMark("myList", "second", true);
  await own("p2");
  expect(store.items("myList")).toEqual(["second"]);
  await own("p1");
  expect(store.items("myList")).toEqual(["first"]);
});

it("merges nothing when the first to come is a profile", async () => {
  const marks = { a: { in: true, version: 0, at: "2026-03-01T00:00:00Z" } };
  const storage = createMemoryStorage({ "local-first.guest.model": JSON.stringify({ myList: marks }) });
  const { store, own } = setUpStore({ storage });
  await own("p1");
  expect([store.items("myList"), store.outbox()]).toEqual([[], []]);
});

it("holds back from a kids profile what its rules hide, for a profile that may see it", async () => {
  let rule: TitleRule | undefined;
  const { store, own } = setUpStore({ titleRule: () => rule });
  await own(null);
  store.setMark("myList", "cartoon", true);
  store.setMark("myList", "thriller", true);
  store.saveProgress("episode", { ...at(20), titleId: "thriller" });

  await own("kid");
  expect(store.items("myList")).toEqual([]);
  rule = (titleId) => titleId === "cartoon";
  await store.flush();
  expect([store.items("myList"), store.progress("episode")]).toEqual([["cartoon"], undefined]);

  await store.settled();
  rule = () => true;
  await own("adult");
  expect([store.items("myList"), store.progress("episode")?.positionSec]).toEqual([["thriller"], 20]);
  await own(null);
  expect(store.items("myList")).toEqual([]);
});

it("keeps what a guest had when something is marked before anybody is known", async () => {
  const marks = { old: { in: true, version: 0, at: "2026-03-01T00:00:00Z" } };
  const storage = createMemoryStorage({ "local-first.guest.model": JSON.stringify({ myList: marks }) });
  const { store, own, restart } = setUpStore({ storage });
  store.setMark("myList", "early", true);
  await own(null);
  expect(store.items("myList")).toEqual(["early", "old"]);
  const next = restart();
  await next.setOwner(null);
  expect(next.items("myList")).toEqual(["early", "old"]);
});

it("writes nothing over a state that can't be read at the moment", async () => {
  const storage = createMemoryStorage();
  const { store, own, restart } = setUpStore({ storage });
  await own("p1");
  store.setMark("myList", "a", true);
  await store.settled();

  const { get } = storage;
  storage.get = async () => unreachable();
  const next = restart();
  await next.setOwner("p1");
  next.setMark("myList", "b", true);
  storage.get = get;
  next.setMark("like", "c", true);
  await next.settled();
  const last = restart();
  await last.setOwner("p1");
  expect([...last.items("myList")].sort()).toEqual(["a", "b"]);
});

it("sends a guest's marks also where one of them is damaged", async () => {
  const marks = { bad: null, a: { in: true, version: 0, at: "2026-03-01T00:00:00Z" } };
  const storage = createMemoryStorage({ "local-first.guest.model": JSON.stringify({ myList: marks }) });
  const { store, service, own } = setUpStore({ storage });
  await own(null);
  await own("p1");
  await store.flush();
  expect(service.shown("p1")).toEqual(["myList a"]);
});

it("reads damaged texts as far as they make sense", async () => {
  const item = { key: "k", kind: "like", op: "add", itemId: "a", baseVersion: 0, at: "", state: "queued" };
  const items = [item, { ...item, state: "lost" }, { ...item, baseVersion: "0" }, null];
  const storage = createMemoryStorage({
    "local-first.p1.model": '{"myList": [], "like"',
    "local-first.p1.outbox": JSON.stringify({ items, guestMerge: 0 }),
  });
  const { store, service } = setUpStore({ storage });
  service.interrupt = unreachable;
  await store.setOwner("p1");
  expect(store.outbox()).toEqual([item]);
  expect(store.items("myList")).toEqual([]);
});
