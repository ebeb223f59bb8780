import { expect, it } from "vitest";
import { type Random, seeded } from "../../../content/random";
import { createFakeTimers, createMemoryStorage } from "../memory-ports";
import { createLocalFirstStore } from "./create-local-first-store";
import type { LocalFirstStore } from "./local-first-store";
import { mortalPorts } from "./mortal-ports.fixture";
import { createSyncService, type SyncService } from "./sync-service.fixture";

const PROFILE = "p1";
const RUNS = 400;
const STEPS = 14;
const OFTEN = ["press", "sync"] as const;
const SELDOM = ["restart", "otherDevice", "changeSide"] as const;
const LOSS = 0.4;

const choose = <Choice>(random: Random, choices: readonly Choice[]) =>
  choices[Math.floor(random() * choices.length)] as Choice;

/** One device of the viewer, whose process can end at any moment. */
function createDevice(service: SyncService, timers: ReturnType<typeof createFakeTimers>, random: Random) {
  const storage = createMemoryStorage();
  let owner: string | null = PROFILE;
  let process = start();

  function start() {
    let hasEnded = false;
    const live = async () => {
      if (hasEnded) await new Promise(() => {});
    };
    const store = createLocalFirstStore({
      ...mortalPorts(storage, service, live),
      timers,
      maxItems: 200,
      random,
      newKey: () => `${random()}`,
    });
    return {
      store,
      loaded: store.setOwner(owner),
      end() {
        hasEnded = true;
        store.dispose();
      },
    };
  }

  return {
    store: (): LocalFirstStore => process.store,
    loaded: () => process.loaded,
    restart() {
      process.end();
      process = start();
    },
    signIn(next: string | null) {
      owner = next;
      process.loaded = process.store.setOwner(next);
    },
    isGuest: () => owner === null,
  };
}

type Device = ReturnType<typeof createDevice>;

/** Everything that can happen has happened, but for what waits for a timer. */
const calm = () => new Promise<void>((resolve) => setImmediate(resolve));

/** A viewer puts a title on My list and takes it off again, over a bad line. */
async function runOf(seed: number) {
  const random = seeded(`last press ${seed}`);
  const service = createSyncService();
  const timers = createFakeTimers(Date.parse("2026-03-10T18:00:00Z"));
  const devices = [0, 1].map(() => createDevice(service, timers, random));
  const log: string[] = [];
  let inHand = devices[0] as Device;
  let wanted = false;
  const guestWants = new Map<Device, boolean>();

  const loseSome = () => {
    if (random() < LOSS) throw new TypeError("Network request failed");
  };

  /** Signs in; the guest's list is merged, and nothing else. */
  function signIn(device: Device) {
    device.signIn(PROFILE);
    wanted ||= guestWants.get(device) ?? false;
    guestWants.delete(device);
  }

  /** The line holds for as long as everything needs. */
  async function deliver() {
    service.interrupt = () => {};
    for (const device of [...devices, ...devices]) {
      if (device.isGuest()) signIn(device);
      await device.store().settled();
      await device.store().recover();
    }
    service.interrupt = loseSome;
  }

  const steps = {
    async press() {
      await inHand.loaded();
      const isIn = inHand.store().toggle("myList", "a");
      if (inHand.isGuest()) guestWants.set(inHand, isIn);
      else wanted = isIn;
    },
    sync: () => inHand.store().noteTransition(),
    restart: () => inHand.restart(),
    changeSide() {
      if (inHand.isGuest()) signIn(inHand);
      else inHand.signIn(null);
    },
    async otherDevice() {
      await deliver();
      inHand = devices[inHand === devices[0] ? 1 : 0] as Device;
    },
  };

  service.interrupt = loseSome;
  for (let step = 0; step < STEPS; step++) {
    timers.advance(300);
    const name = random() < 0.8 ? choose(random, OFTEN) : choose(random, SELDOM);
    log.push(name);
    await steps[name]();
    await calm();
  }
  await deliver();
  const atService = service.shown(PROFILE).length > 0;
  const onDevices = devices.map((device) => device.store().has("myList", "a"));
  return { wanted, found: [atService, ...onDevices], steps: log.join(" ") };
}

it("the last press wins, whatever is lost on the way", async () => {
  const undone = [];
  for (let seed = 0; seed < RUNS; seed++) {
    const run = await runOf(seed);
    if (run.found.some((isIn) => isIn !== run.wanted)) undone.push({ seed, ...run });
  }
  expect(undone).toEqual([]);
}, 60_000);
