/*
 * Drives the store through its public methods against a service, storage and timers set up by the
 * fixture. Each test makes p1 the owner at some point, changes something, then compares what the
 * store answers with what it queued, stored or sent. Storage is written behind the calls, so a
 * test that reads its changes back awaits settled first.
 */
import { expect, it, vi } from "vitest";
import { at, cardOf, setUpStore } from "./store.fixture";

it("answers from memory at once, stores each change and queues it", async () => {
  const { store, storage, timers, own, queue } = setUpStore();
  await own("p1");
  const listener = vi.fn();
  store.subscribe(listener);
  expect(store.toggle("myList", "a", cardOf("a"))).toBe(true);
  timers.advance(1000);
  store.setMark("myList", "b", true);
  store.setMark("myList", "b", true);
  // Three calls but two notices: setting b a second time changes nothing.
  expect(listener).toHaveBeenCalledTimes(2);
  expect(store.items("myList")).toEqual(["b", "a"]);
  expect(queue()).toEqual(["add a", "add b"]);

  expect(store.toggle("myList", "a")).toBe(false);
  expect(store.entry("myList", "a")).toEqual({ in: false, version: 0, at: "2026-03-10T18:00:01.000Z" });
  // The add of a was still unsent, so taking a out drops it and queues no removal.
  expect(queue()).toEqual(["add b"]);
  // An id that is also the name of an inherited object property must not count as marked.
  expect(store.has("like", "constructor")).toBe(false);

  await store.settled();
  const stored = JSON.parse((await storage.get("local-first.p1.model")) ?? "");
  expect(stored.myList.b).toEqual({ in: true, version: 0, at: "2026-03-10T18:00:01.000Z" });
  expect(JSON.parse((await storage.get("local-first.p1.outbox")) ?? "")).toEqual({
    v: 1,
    items: store.outbox(),
  });
});

it("remembers where a title was left, until it is taken out", async () => {
  const { store, own, queue } = setUpStore();
  await own("p1");
  store.saveProgress("e1", { ...at(90), titleId: "t1" });
  store.removeProgress("e1");
  store.removeProgress("never watched");
  // The removal replaces the unsent position in the queue, and removing an unknown item queues
  // nothing.
  expect([store.progress("e1"), store.isForgotten("e1"), queue()]).toEqual([undefined, true, ["remove e1"]]);
  store.saveProgress("e1", { ...at(120), titleId: "" });
  expect(store.progress("e1")).toEqual({ version: 0, at: "2026-03-10T18:00:00.000Z", ...at(120) });
  expect([store.isForgotten("e1"), queue()]).toEqual([false, ["set e1"]]);
});

it("keeps a position that the service is being told, and sends it when the run ended before the answer", async () => {
  const { store, service, own, queue, restart } = setUpStore();
  await own("p1");
  store.noteProgress("film", at(423));
  store.confirmProgress("film");
  store.noteProgress("series", at(90));
  expect([queue(), store.progress("film")?.positionSec]).toEqual([[], 423]);
  await store.refresh();
  // The refresh brings no place for film, so the confirmed one goes; the unconfirmed series stays,
  // since the service may not have it yet.
  expect([store.progress("film"), store.progress("series")?.positionSec]).toEqual([undefined, 90]);
  await store.settled();

  const next = restart();
  next.setOwner("p1");
  await next.loaded();
  expect(next.progress("series")).toMatchObject(at(90));
  await next.settled();
  // After the restart the leftover position is sent without a new change.
  expect(service.shown("p1")).toEqual(["progress series 90"]);
});

it("takes the marks of a title page, but for what changed here and what it knows better", async () => {
  const { store, own } = setUpStore();
  const page = { id: "a", inMyList: true, liked: true, versions: { myList: 3, favourite: 0, like: 5 } };
  store.noteTitlePage(page);
  await own("p1");
  expect(store.has("myList", "a")).toBe(false);
  // Without versions the page can't tell which side is newer, so it is ignored.
  store.noteTitlePage({ id: "a", inMyList: true });
  expect(store.has("myList", "a")).toBe(false);

  store.setMark("like", "a", true);
  store.noteTitlePage(page);
  // The like keeps version 0 because it was changed here and not yet sent; myList takes the page's
  // version 3.
  expect(["myList", "favourite", "like"].map((kind) => store.entry(kind as "like", "a"))).toMatchObject([
    { in: true, version: 3 },
    { in: false, version: 0 },
    { in: true, version: 0 },
  ]);
  // Version 2 is older than the known 3, so the page can't take the title out.
  store.noteTitlePage({ ...page, inMyList: false, versions: { ...page.versions, myList: 2 } });
  expect(store.has("myList", "a")).toBe(true);
});

it("is silent once it is disposed of", async () => {
  const { store, storage, service, own } = setUpStore();
  await own("p1");
  const listener = vi.fn();
  store.subscribe(listener);
  const before = await storage.get("local-first.p1.model");
  store.dispose();
  store.setMark("myList", "a", true);
  await store.setOwner("p2");
  // After disposal a flush reports down, a refresh false, and the switch to p2 has no effect.
  expect([await store.flush(), await store.refresh(), store.owner()]).toEqual(["down", false, "p1"]);
  expect([await storage.get("local-first.p1.model"), service.requests]).toEqual([before, []]);
  expect(listener).not.toHaveBeenCalled();
});
