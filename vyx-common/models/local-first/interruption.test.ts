import { expect, it } from "vitest";
import { createFakeTimers, createMemoryStorage } from "../memory-ports";
import { createLocalFirstStore } from "./create-local-first-store";
import type { LocalFirstStore } from "./local-first-store";
import { GUEST, SET_KINDS } from "./local-model";
import { mortalPorts } from "./mortal-ports.fixture";
import { createSyncService, type SyncService } from "./sync-service.fixture";

type Step = (store: LocalFirstStore, service: SyncService) => unknown;

const at = (positionSec: number) => ({ positionSec, durationSec: 600 });

const STEPS: Step[] = [
  (store) => store.setOwner(null),
  (store) => store.setMark("myList", "a", true),
  (store) => store.saveProgress("film", at(90)),
  (store) => store.setOwner("p1"),
  (store) => store.setMark("myList", "b", true),
  (store) => {
    store.flush();
    store.setMark("myList", "a", false);
  },
  (store) => store.setMark("like", "b", true),
  (store) => store.setMark("like", "b", false),
  (store) => store.saveProgress("film", at(120)),
  (store) => store.flush(),
  (_, service) => service.change("p1", { op: "remove", itemId: "b" }),
  (_, service) => service.change("p1", { op: "add", itemId: "b" }),
  (store) => store.setMark("myList", "b", false),
  (store) => store.removeProgress("film"),
  (store) => store.flush(),
  (store) => store.setMark("favourite", "c", true),
  (store) => store.setOwner("p2"),
  (store) => store.setMark("myList", "d", true),
  (store) => store.setOwner(null),
  (store) => store.setMark("myList", "e", true),
  (store) => store.setOwner("p1"),
  (store) => store.saveProgress("film", at(30)),
  (store) => store.flush(),
  (store) => store.setMark("like", "a", true),
];

/** The store's state, in the notation of the service's. */
function shownBy(store: LocalFirstStore): string[] {
  const film = store.progress("film");
  const marks = SET_KINDS.flatMap((kind) => store.items(kind).map((itemId) => `${kind} ${itemId}`));
  return [...marks, ...(film ? [`progress film ${film.positionSec}`] : [])].sort();
}

/** A device whose process can end, and a service that knows nothing of it. */
function createDevice() {
  const storage = createMemoryStorage();
  const service = createSyncService();
  const timers = createFakeTimers(Date.parse("2026-03-10T18:00:00Z"));
  let keys = 0;
  let owner: string | null = null;

  /** A process that ends with its operation number `operations`: from then on nothing happens or comes back. */
  function start(operations = Number.POSITIVE_INFINITY) {
    let left = operations;
    let end = () => {};
    const ended = new Promise<void>((resolve) => {
      end = resolve;
    });
    async function live() {
      left -= 1;
      if (left >= 0) return;
      end();
      await new Promise(() => {});
    }
    const store = createLocalFirstStore({
      ...mortalPorts(storage, service, live),
      timers,
      maxItems: 200,
      newKey: () => `key ${++keys}`,
    });
    const hasEnded = () => left < 0;
    return { store, hasEnded, settled: () => Promise.race([store.settled(), ended]) };
  }

  return {
    /** Returns how many steps were completed. */
    async run(from: number, to: number, operations?: number): Promise<number> {
      const { store, hasEnded, settled } = start(operations);
      const setOwner = (next: string | null) => {
        owner = next;
        return store.setOwner(next);
      };
      if (from > 0) setOwner(owner);
      await settled();
      for (const [index, step] of STEPS.slice(from, to).entries()) {
        timers.advance(1000);
        step({ ...store, setOwner }, service);
        await settled();
        if (hasEnded()) return from + index;
      }
      return to;
    },

    /** The marks that each viewer sees after the next start, whoever opens the store first. */
    async look(first = owner): Promise<Record<string, string[]>> {
      const { store } = start();
      const found: Record<string, string[]> = {};
      for (const viewer of [first, "p1", "p2", null]) {
        store.setOwner(viewer);
        await store.settled();
        expect(store.outbox()).toEqual([]);
        if (viewer) expect(shownBy(store)).toEqual(service.shown(viewer));
        found[viewer ?? GUEST] = shownBy(store);
      }
      return found;
    },
  };
}

async function foundAfter(steps: number) {
  const device = createDevice();
  await device.run(0, steps);
  return device.look();
}

it("loses, doubles and halves nothing wherever the process ends", async () => {
  const last = STEPS.length;
  const expected = await Promise.all([...STEPS.keys(), last].map(foundAfter));
  expect(expected[last]).toEqual({
    guest: [],
    p1: ["favourite c", "like a", "myList e", "progress film 30"],
    p2: ["myList d"],
  });

  for (let operations = 0; ; operations++) {
    const device = createDevice();
    const completed = await device.run(0, last, operations);
    if (completed === last) break;
    const ended = `ended after ${operations} operations, in step ${completed}`;
    expect([expected[completed], expected[completed + 1]], ended).toContainEqual(await device.look());

    const resumed = createDevice();
    await resumed.run(0, last, operations);
    await resumed.run(completed, last);
    expect(await resumed.look(), `${ended}, and went on`).toEqual(expected[last]);
  }
}, 60_000);

it("gives a guest's things to one profile, wherever the process ends and whoever comes next", async () => {
  const untilSignedIn = 4;
  for (let operations = 0; ; operations++) {
    const device = createDevice();
    const completed = await device.run(0, untilSignedIn, operations);
    if (completed < untilSignedIn - 1) continue;
    const { p1 = [], p2 = [], guest } = await device.look("p2");
    expect([[...p1, ...p2], guest], `ended after ${operations} operations`).toEqual([
      ["myList a", "progress film 90"],
      [],
    ]);
    if (completed === untilSignedIn) break;
  }
});
