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
  expect(next.items("myList")).toEqual(["sent"]);
  await next.setOwner(null);
  next.setMark("myList", "guest's", true);
  next.forget(["p1"]);
  await next.settled();
  expect(await kept("p1")).toEqual([null, null]);
  expect(next.items("myList")).toEqual(["guest's"]);
});

it("forgets what the service receives while the profile signs out", async () => {
  const { store, service, own, kept } = setUp();
  await own("p1");
  let respond = () => {};
  service.interrupt = (_, moment) =>
    moment === "answered" &&
    new Promise<void>((resolve) => {
      respond = resolve;
    });
  store.setMark("myList", "a", true);
  const sending = store.flush();
  await expect.poll(() => service.shown("p1")).toEqual(["myList a"]);
  store.setOwner(null);
  store.forget(["p1"]);
  respond();
  await sending;
  await store.settled();
  expect(await kept("p1")).toEqual([null, null]);
});

it("keeps what a profile has that is back before it was forgotten", async () => {
  const { store, own, kept } = setUp();
  await own("p1");
  store.setMark("myList", "a", true);
  await store.flush();
  store.setOwner(null);
  store.forget(["p1"]);
  store.setOwner("p1");
  await store.settled();
  expect(store.items("myList")).toEqual(["a"]);
  expect((await kept("p1")).join()).toContain('"a"');
});
