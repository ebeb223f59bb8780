/*
 * Tests the store against a service whose requests stay open until a test answers them, so that
 * responses can arrive late, out of order or after the screen has closed. `openMyStuff` builds an
 * open store on the shared fixture's marks and timers, and `opened` also loads both tabs. A test
 * then acts on the store, answers requests by their key and compares what a tab shows. Every id is
 * a single letter in those rows, so a row reads like "ab 2".
 */
import type { EffectCallback } from "react";
import { expect, it } from "vitest";
import { PATIENCE_MS, type PersonalRowItem } from "vyx-common/models/content";
import { createListeners } from "vyx-common/models/ports";
import { ApiError } from "vyx-common/models/service";
import { cardOf, setUpStore } from "../../../vyx-common/models/local-first/store.fixture";
import { createMyStuffStore } from "./my-stuff-store";

const DOWN = new ApiError(0, "NETWORK");

/**
 * A timeout runs after the promise callbacks that are queued, including those they queue in turn,
 * so the store has handled an answer by then.
 */
const settled = () => new Promise((done) => setTimeout(done));

/** A profile's screen. The service responds what was asked when the test wants it to. */
async function openMyStuff() {
  const { store: marks, service, timers, own } = setUpStore();
  await own("p1");
  // Open requests in the order they were made. The same key may occur several times, when a row is
  // read again before its first answer.
  let waiting: { key: string; settle(answer: unknown): void }[] = [];
  const ask = (key: string): Promise<never> =>
    new Promise((resolve, reject) => {
      // An Error rejects the request and anything else resolves it, so undefined and null both
      // count as successful answers.
      const settle = (answer: unknown) =>
        answer instanceof Error ? reject(answer) : resolve(answer as never);
      waiting.push({ key, settle });
    });
  const progressSaved = createListeners();
  // Each restore adds two values: what the removal had returned, and the profile it is for.
  const sent: unknown[] = [];
  const store = createMyStuffStore({
    api: {
      getPersonalRow: (row) => ask(`read ${row}`),
      removeRowItem: (row, id) => ask(`remove ${row} ${id}`),
      restoreRowItem(row, id, removed, profileId) {
        sent.push(removed, profileId);
        return ask(`restore ${row} ${id}`);
      },
    },
    marks,
    timers,
    onProgressSaved: progressSaved.add,
    onOtherRules: () => () => {},
  });
  // The store drops what arrives while it is closed, so it has to be open before a test loads
  // anything.
  const close = store.open();

  // Answers the oldest open request with this key, or a later one when `skipped` is given: 1 picks
  // the second. A key that nobody asked for throws, so a test in the wrong order fails here and
  // lists what is open.
  async function answer(key: string, given: unknown, skipped = 0) {
    const request = waiting.filter((one) => one.key === key)[skipped];
    if (!request) throw new Error(`Nobody asked to ${key}, but to ${waiting.map((one) => one.key)}`);
    waiting = waiting.filter((one) => one !== request);
    request.settle(given);
    await settled();
  }
  const rowOf = (ids: string) => ({ items: [...ids].map(cardOf) as PersonalRowItem[], total: ids.length });
  return {
    store,
    close,
    marks,
    service,
    timers,
    sent,
    answer,
    progressSaved: progressSaved.emit,
    asked: () => waiting.map(({ key }) => key),
    reads: (row: string, ids: string, skipped = 0) => answer(`read ${row}`, rowOf(ids), skipped),
    /** What a tab shows, with its count. */
    shows(tab: "list" | "continue") {
      // Undefined until the tab has a row, which differs from an empty row: that one gives " 0".
      const row = store.state().rows[tab];
      return row && `${row.items.map(({ id }) => id).join("")} ${row.total}`;
    },
  };
}

type MyStuff = Awaited<ReturnType<typeof openMyStuff>>;

async function opened(list: string, continued = "") {
  const screen = await openMyStuff();
  // Gives the service a mark for each title of the list, which loading brings to the device.
  // Removing from the list then goes through the marks, while entries of `continued` have none and
  // are removed by a request.
  for (const id of list) screen.service.change("p1", { kind: "myList", op: "add", itemId: id });
  screen.store.load();
  await screen.reads("my-list", list);
  await screen.reads("continue", continued);
  return screen;
}

const toastOf = ({ store }: MyStuff) => store.state().toast;

it("loses what another device took from the list", async () => {
  const screen = await openMyStuff();
  const { marks, service, store, reads, shows } = screen;
  marks.setMark("myList", "a", true, cardOf("a"));
  marks.setMark("myList", "b", true, cardOf("b"));
  await marks.flush();
  // The flush has sent both marks already, so this change comes after them and is news to the
  // device.
  service.change("p1", { kind: "myList", op: "remove", itemId: "a" });
  store.load();
  await reads("my-list", "b");
  expect(shows("list")).toBe("b 1");
});

it("removes from the list on the device, and puts it back in its place", async () => {
  const screen = await opened("abc");
  const { store, marks, asked, shows, reads } = screen;
  store.remove("list", "b");
  expect(shows("list")).toBe("ac 2");
  expect(toastOf(screen)).toMatchObject({ kind: "removed", removal: { index: 1 } });
  expect(asked()).toEqual([]);
  // The row that was read still has b in the middle, so setting its mark again is enough to show
  // it there.
  await store.undo();
  expect([shows("list"), toastOf(screen)]).toEqual(["abc 3", null]);

  // The service hears of it while a row is read that still has the title.
  store.remove("list", "b");
  // This reading starts while the removal is still in the outbox, and so carries an edit for b.
  // The edit keeps b out once the mark is gone, though the answer lists it.
  store.load();
  await marks.recover();
  expect(shows("list")).toBe("ac 2");
  await reads("my-list", "abc");
  expect(shows("list")).toBe("ac 2");
  // A reading that starts after the synchronisation carries no edit, so the service's answer
  // counts as it is.
  store.load();
  await reads("my-list", "abc", 0);
  expect(shows("list")).toBe("abc 3");
});

it("asks the service to remove what has no mark on the device", async () => {
  const screen = await openMyStuff();
  const { store, service, reads, answer, shows, sent } = screen;
  // Without marks from the service the device has none for a, and `remove` has to send a request.
  service.interrupt = () => Promise.reject(DOWN);
  store.load();
  await reads("my-list", "ab");
  store.remove("list", "a");
  expect(shows("list")).toBe("b 1");
  await answer("remove my-list a", DOWN);
  expect(shows("list")).toBe("ab 2");
  expect(toastOf(screen)).toEqual({ kind: "failed", text: "mystuff.removeFailed", title: "a" });

  store.remove("list", "a");
  await answer("remove my-list a", undefined);
  // The entry is back before the restore is answered, as an edit is drawn when its request is
  // sent.
  void store.undo();
  await settled();
  expect(shows("list")).toBe("ab 2");
  await answer("restore my-list a", undefined);
  expect([shows("list"), sent]).toEqual(["ab 2", [undefined, "p1"]]);
});

it("waits with an undo for the removal, and brings the entry back with what the service returned", async () => {
  const screen = await opened("", "xyz");
  const { store, answer, asked, shows, reads, sent, progressSaved } = screen;
  store.remove("continue", "y");
  // The undo waits for the removal's outcome, so there is no restore among the requests yet.
  void store.undo();
  await settled();
  expect([shows("continue"), asked()]).toEqual(["xz 2", ["remove continue y"]]);
  await answer("remove continue y", { progress: 1 });
  expect([shows("continue"), sent]).toEqual(["xyz 3", [{ progress: 1 }, "p1"]]);

  // A response from before the undo lacks the entry.
  progressSaved();
  // The reading began while the restore was open and took over its edit, which puts y back at
  // index 1 of an answer without it.
  await answer("restore continue y", undefined);
  await reads("continue", "xz");
  expect(shows("continue")).toBe("xyz 3");

  store.remove("continue", "x");
  await answer("remove continue x", undefined);
  void store.undo();
  await settled();
  // A refused undo turns the edit back into a removal instead of dropping it, since the service
  // did remove x.
  await answer("restore continue x", DOWN);
  expect(shows("continue")).toBe("yz 2");
  expect(toastOf(screen)).toEqual({ kind: "failed", text: "mystuff.undoFailed", title: "x" });
});

it("offers no undo for what another device had removed already", async () => {
  const screen = await opened("ab", "xy");
  const { store, service, marks, answer, shows } = screen;
  store.remove("continue", "x");
  expect(toastOf(screen)).not.toHaveProperty("isFinal");
  // Null says that there was nothing left to remove, unlike undefined, which is a plain success.
  await answer("remove continue x", null);
  expect(toastOf(screen)).toMatchObject({ kind: "removed", isFinal: true });

  // The viewer was quicker than the response.
  store.remove("continue", "y");
  // The undo is already waiting when null arrives, so it ends in a failure and asks for no
  // restore.
  void store.undo();
  await answer("remove continue y", null);
  expect(toastOf(screen)).toEqual({ kind: "failed", text: "mystuff.undoFailed", title: "y" });
  expect(shows("continue")).toBe(" 0");

  // The device still has its mark for a. The refresh after the removal finds version 0, which
  // means the service has none, and the toast becomes final.
  service.change("p1", { kind: "myList", op: "remove", itemId: "a" });
  store.remove("list", "a");
  await marks.settled();
  expect(toastOf(screen)).toMatchObject({ removal: { card: { id: "a" } }, isFinal: true });
  store.remove("list", "b");
  await marks.settled();
  expect(toastOf(screen)).not.toHaveProperty("isFinal");
  // This mark was never at the service, so its version is 0 before the removal too. That must not
  // be taken for a removal elsewhere.
  marks.setMark("myList", "new", true, cardOf("new"));
  store.remove("list", "new");
  await marks.settled();
  expect(toastOf(screen)).not.toHaveProperty("isFinal");
});

it("brings back what its viewer wanted back, also when they have left, and only for them", async () => {
  const { store, close, marks, answer, asked, sent } = await opened("", "xy");
  store.remove("continue", "x");
  void store.undo();
  close();
  // The profile was noted when the removal was sent, so the restore still names p1 though the
  // marks belong to p2 by now.
  await marks.setOwner("p2");
  await answer("remove continue x", undefined);
  expect([asked(), sent]).toEqual([["restore continue x"], [undefined, "p1"]]);
});

it("keeps an entry out that a row from before its removal still has", async () => {
  const { store, answer, reads, shows, progressSaved } = await opened("", "xy");
  // Starts a reading before the removal. The edit goes to readings under way as well, and stays
  // with this one after the service has accepted the removal.
  progressSaved();
  store.remove("continue", "x");
  await answer("remove continue x", undefined);
  await reads("continue", "xy");
  expect(shows("continue")).toBe("y 1");
});

it("shows the newest answer, whichever comes last, and none once it is closed", async () => {
  const { store, reads, shows, progressSaved, close } = await opened("", "x");
  store.load();
  progressSaved();
  // Two readings of the row are open, and the later one is answered first. The earlier has a lower
  // number than what is shown, so its answer is dropped.
  await reads("continue", "yx", 1);
  await reads("continue", "x");
  expect(shows("continue")).toBe("yx 2");
  close();
  await reads("my-list", "a");
  expect(shows("list")).toBe(" 0");
});

it("shows a slow response though the screen has loaded again meanwhile", async () => {
  const { store, reads, shows } = await openMyStuff();
  const load: EffectCallback = store.load;
  // A screen cancels what it can of its last reading before the next one.
  load()?.();
  load();
  // Answers the first of two open requests, which still counts because nothing newer is shown.
  await reads("my-list", "a");
  expect(shows("list")).toBe("a 1");
});

it("shows the device's own list when the service doesn't answer", async () => {
  const { store, marks, answer, shows } = await openMyStuff();
  store.load();
  await answer("read my-list", DOWN);
  await answer("read continue", DOWN);
  expect(store.state()).toMatchObject({ failed: { list: true, continue: true }, rows: {} });
  marks.setMark("myList", "a", true, cardOf("a"));
  // Now the device has a card of its own to show, so the same failure gives a row instead of an
  // error.
  store.retry("list");
  await answer("read my-list", DOWN);
  expect([shows("list"), store.state().failed.list]).toEqual(["a 1", false]);
});

it("shows the device's own list while the service is late with its", async () => {
  const { store, marks, timers, reads, shows } = await openMyStuff();
  marks.setMark("myList", "a", true, cardOf("a"));
  store.load();
  // One millisecond short of the limit nothing shows. At the limit My list falls back on the
  // device's cards, which the other tab can't do.
  timers.advance(PATIENCE_MS - 1);
  expect(shows("list")).toBeUndefined();
  timers.advance(1);
  expect([shows("list"), shows("continue")]).toEqual(["a 1", undefined]);
  await reads("my-list", "ba");
  expect(shows("list")).toBe("ba 2");
});

it("shows no failure while the row is being read again", async () => {
  const { store, answer, reads, shows } = await openMyStuff();
  store.load();
  store.load();
  // The older of two readings fails. The newer one may still succeed, so no failure is reported.
  await answer("read continue", DOWN);
  expect(store.state().failed.continue).toBeFalsy();
  await reads("continue", "x");
  expect(shows("continue")).toBe("x 1");
});

it("shows a slow response though a later request has failed meanwhile", async () => {
  const { store, marks, answer, reads, shows } = await openMyStuff();
  marks.setMark("myList", "a", true, cardOf("a"));
  store.load();
  store.load();
  // The later request fails and the device's list stands in for it, with number 0. Under the
  // failed request's number, the answer to the earlier one would be dropped as outdated.
  await answer("read my-list", DOWN, 1);
  expect(shows("list")).toBe("a 1");
  await reads("my-list", "ba");
  expect(shows("list")).toBe("ba 2");
});
