/*
 * Checks what stays in storage of a profile that signs out, is removed or comes back, read
 * straight from the storage keys. The fixture's service can be interrupted per request, which
 * leaves changes unsent, received but not applied, or applied but unanswered. Signing out is
 * setting the owner to null and then calling forget; a restart gives a new store that finds the
 * stored data.
 */
import { expect, it } from "vitest";
import { createMemoryStorage } from "../memory-ports";
import { at, cardOf, setUpStore } from "./store.fixture";

const unreachable = () => {
  throw new TypeError("Network request failed");
};

function setUp() {
  const storage = createMemoryStorage();
  const kept = (owner: string) =>
    Promise.all(["model", "outbox"].map((part) => storage.get(`local-first.${owner}.${part}`)));
  return { kept, ...setUpStore({ storage }) };
}

it("leaves nothing of a signed-out profile but what the service has yet to receive, until it has", async () => {
  const { store, service, own, restart, kept } = setUp();
  await own("p1");
  store.setMark("myList", "sent", true, cardOf("sent"));
  store.saveProgress("sent", at(20));
  await store.flush();
  service.interrupt = unreachable;
  store.setMark("like", "unsent", true);
  store.noteProgress("unsent", at(30));
  await own(null);
  store.forget(["p1"]);
  await store.settled();
  expect((await kept("p1")).join()).toContain("unsent");
  // The quotes matter: without them the text would also match inside unsent.
  expect((await kept("p1")).join()).not.toContain('"sent"');

  service.interrupt = () => {};
  const next = restart();
  await next.setOwner("p1");
  await next.flush();
  await next.settled();
  expect(service.shown("p1")).toEqual([
    "like unsent",
    "myList sent",
    "progress sent 20",
    "progress unsent 30",
  ]);
  // The mark that was dropped from the device comes back from the service.
  expect(next.items("myList")).toEqual(["sent"]);
  await next.setOwner(null);
  next.setMark("myList", "guest's", true);
  next.forget(["p1"]);
  await next.settled();
  // Everything has been delivered by now, so this time forget leaves nothing.
  expect(await kept("p1")).toEqual([null, null]);
  expect(next.items("myList")).toEqual(["guest's"]);
});

it("keeps a guest's later place that the service has received but not yet applied", async () => {
  const { store, service, timers, own, restart } = setUp();
  const there = { kind: "progress", op: "set", itemId: "film", at: "2026-03-10T17:00:00Z" } as const;
  // The service knows film at 10 from 17:00; the guest's 300 is later, so 300 must win.
  service.change("p1", { ...there, ...at(10) });
  await own(null);
  timers.advance(1000);
  store.saveProgress("film", at(300));
  // Sending works but asking for results fails, which leaves the change accepted and unsettled.
  service.interrupt = (operation) => operation === "results" && unreachable();
  await own("p1");
  expect(store.outbox()).toMatchObject([{ state: "accepted" }]);
  await own(null);
  store.forget(["p1"]);
  await store.settled();

  service.interrupt = () => {};
  const next = restart();
  await next.setOwner("p1");
  await next.settled();
  expect([service.shown("p1"), next.place("film")?.sec]).toEqual([["progress film 300"], 300]);
});

it("settles on a profile's return what the service received while they signed out", async () => {
  const { store, service, own, kept } = setUp();
  await own("p1");
  let respond = () => {};
  service.interrupt = (_, moment) =>
    moment === "answered" &&
    new Promise<void>((resolve) => {
      // Holds the answer back after the service has applied the change; the test lets it go once
      // the profile is forgotten.
      respond = resolve;
    });
  store.setMark("myList", "a", true);
  const sending = store.flush();
  // Without this wait the profile could sign out before the service has the change.
  await expect.poll(() => service.shown("p1")).toEqual(["myList a"]);
  store.setOwner(null);
  store.forget(["p1"]);
  respond();
  await sending;
  await store.settled();
  service.interrupt = () => {};
  await own("p1");
  expect([store.outbox(), store.entry("myList", "a")?.version]).toEqual([[], 1]);
  await own(null);
  store.forget(["p1"]);
  await store.settled();
  expect(await kept("p1")).toEqual([null, null]);
});

it("leaves nothing of a profile that no longer exists, nor of what a guest had left it", async () => {
  const { store, service, own, kept } = setUp();
  await own(null);
  store.setMark("myList", "guest's", true);
  service.interrupt = unreachable;
  await own("p1");
  store.setMark("like", "unsent", true);
  store.setOwner("p2");
  store.remove(["p1"]);
  // A player that closes late.
  store.saveProgress("unsent", at(20));
  await store.settled();
  // Unlike forget, remove drops even the like that was never sent.
  expect(await kept("p1")).toEqual([null, null]);
  await own(null);
  // The mark that p1 took over was still kept with the guest until delivery, and goes with p1.
  expect(store.items("myList")).toEqual([]);
});

it("keeps what a profile has that is back before it was forgotten", async () => {
  const { store, own, kept } = setUp();
  await own("p1");
  store.setMark("myList", "a", true);
  await store.flush();
  store.setOwner(null);
  store.forget(["p1"]);
  // None of these calls is awaited, so p1 is back before the forgetting is carried out; the mark
  // was already sent and would otherwise be dropped.
  store.setOwner("p1");
  await store.settled();
  expect(store.items("myList")).toEqual(["a"]);
  expect((await kept("p1")).join()).toContain('"a"');
});
