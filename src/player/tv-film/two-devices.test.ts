// @vitest-environment node
import "vyx-common/brand/pandovira";
import { expect, it, vi } from "vitest";
import { createFakeTimers, createMemoryStorage } from "vyx-common/models/memory-ports";
import type { Timers } from "vyx-common/models/ports";
import { createServiceClock } from "vyx-common/models/service";
import { type Random, seeded } from "../../../content/random";
import { fixtureRelease } from "../../../service/testing/release";
import { testService } from "../../../service/testing/test-service";
import { createFilmApplication, type ItemPlace } from "./film-application.fixture";

vi.mock("../../adapters", () => ({ analytics: () => ({ capture() {} }) }));
vi.mock("../../app/session/profile-policies", () => ({
  profilePolicies: { state: () => ({ profileId: null }), watched() {} },
}));

const RUNS = 20;
const STEPS = 30;
const LOSS = 0.1;
const WRONG_CLOCKS = 0.5;
const WRONG_BY_MS = 10 * 3_600_000;
const EPISODES = ["epi_11", "epi_12", "epi_21"] as const;
const EPISODE_SEC = 2400;
/** From here on the service takes an episode for finished. */
const CREDITS_SEC = 2280;
/** Two heartbeats, as one may be lost. */
const TOLERANCE_MS = 22_000;
/** An application that has lost no request for so long knows all that the service knows. */
const HEARD_WITHIN_MS = 6000;

const clock = createFakeTimers(Date.parse("2026-03-10T18:00:00Z"));
const service = testService({ now: clock.now });
let underWay = 0;

let lastRequest: Promise<unknown> = Promise.resolve();

/** One request after the other, so that every run of a seed is the same. */
function inTurn<Response>(request: () => Promise<Response>): Promise<Response> {
  const done = lastRequest.then(request);
  lastRequest = done.catch(() => {});
  return done;
}

/** Everything has happened but for what waits for its time. */
async function calm() {
  for (let idle = 0; idle < 3; idle = underWay > 0 ? 0 : idle + 1) {
    await new Promise<void>((resolve) => setImmediate(resolve));
  }
}

/** Remembers when the viewer was where, and finds fault with every place that isn't the newest. */
function createViewer() {
  const views: (ItemPlace & { at: number })[] = [];
  const log: string[] = [];
  const faults: string[] = [];
  /** Positions stored by the service. */
  const stored = new Map<string, { sec: number; at: number }>();
  const timeOf = ({ itemId, sec }: ItemPlace) =>
    views.findLast((view) => view.itemId === itemId && Math.abs(view.sec - sec) <= 1.5)?.at ?? 0;

  function check(what: string, place: ItemPlace, newestAt: number) {
    const lateMs = newestAt - timeOf(place);
    if (lateMs > TOLERANCE_MS)
      faults.push(`${log.join(" ")}: ${what} ${place.itemId} ${place.sec}, ${lateMs / 1000} s too old`);
  }
  return {
    log,
    faults,
    watched: (place: ItemPlace) => void views.push({ ...place, at: clock.now() }),
    wentOn(place: ItemPlace, openedAt: number | undefined, newestAt: number) {
      const newest = views.findLast(({ itemId, at }) => itemId === place.itemId && at <= newestAt);
      // What was watched to its end begins again, but only when the viewer has asked for it since.
      const isFinished = newest !== undefined && newest.sec >= CREDITS_SEC && newest.at <= (openedAt ?? 0);
      const isAgain = isFinished && place.sec === 0;
      if (!isAgain) check("went on at", place, newestAt);
    },
    /** When the viewer was at the place that the service has. */
    storedAt: (itemId: string) => stored.get(itemId)?.at ?? 0,
    /** When the viewer was where the service says. */
    toldAt(place: ItemPlace) {
      const last = stored.get(place.itemId);
      return last && last.sec === place.sec ? last.at : timeOf(place);
    },
    finds(place: ItemPlace) {
      const last = stored.get(place.itemId);
      if (place.sec === last?.sec) return;
      check("stored", place, last?.at ?? 0);
      stored.set(place.itemId, { sec: place.sec, at: timeOf(place) });
    },
    /** The episode to watch now. */
    due(): string {
      const { itemId, sec } = views.at(-1) ?? { itemId: EPISODES[0], sec: 0 };
      const index = (EPISODES as readonly string[]).indexOf(itemId) + (sec < CREDITS_SEC ? 0 : 1);
      return EPISODES[index % EPISODES.length] as string;
    },
  };
}

type Viewer = ReturnType<typeof createViewer>;

async function createDevice(deviceId: string, viewer: Viewer, random: Random) {
  const client = service.device({ deviceId });
  await client.signIn();
  const storage = createMemoryStorage();
  let isOffline = false;
  let lostAt = 0;
  /** When the viewer was at the newest place that the application knows of, and at the newest that the device keeps. */
  let knownAt = new Map<string, number>();
  const keptAt = new Map<string, number>();
  let sessionId = "";
  let clockLateMs = random() < WRONG_CLOCKS ? Math.round((2 * random() - 1) * WRONG_BY_MS) : 0;
  let process = start();
  await calm();

  function told(times: Map<string, number>, place: ItemPlace) {
    times.set(place.itemId, Math.max(times.get(place.itemId) ?? 0, viewer.toldAt(place)));
  }

  /** Runs the application. Once its process has ended, nothing happens in it any more. */
  function start() {
    let hasEnded = false;
    const whileItRuns = (run: () => void) => () => {
      if (!hasEnded) run();
    };
    const serviceClock = createServiceClock({
      now: () => clock.now() - clockLateMs,
      elapsedMs: clock.now,
    });
    const heard = () => serviceClock.responded(new Date(clock.now()).toUTCString(), clock.now());
    // The first request of every run, before there is anything to play.
    heard();
    const timers: Timers = {
      now: serviceClock.now,
      after: (ms, run) => clock.after(ms, whileItRuns(run)),
      every: (ms, run) => clock.every(ms, whileItRuns(run)),
    };

    function loseSome() {
      if (!isOffline && random() >= LOSS) return;
      lostAt = clock.now();
      throw new TypeError("Network request failed");
    }
    const overLine =
      <Args extends unknown[], Response>(
        request: (...args: Args) => Promise<Response>,
        received?: (response: Response) => void,
      ) =>
      async (...args: Args): Promise<Response> => {
        underWay += 1;
        try {
          loseSome();
          const response = await inTurn(() => request(...args));
          loseSome();
          heard();
          received?.(response);
          return response;
        } finally {
          underWay -= 1;
          if (hasEnded) await new Promise(() => {});
        }
      };

    const application = createFilmApplication({
      durationSec: EPISODE_SEC,
      profileId: "prf_layla",
      release: fixtureRelease,
      storage,
      timers,
      random,
      api: {
        postSync: overLine(client.postSync),
        getSyncResults: overLine(client.getSyncResults),
        getSyncState: overLine(client.getSyncState, ({ items }) => {
          for (const { itemId, positionSec: sec = 0 } of items) {
            for (const times of [keptAt, knownAt]) told(times, { itemId, sec });
          }
        }),
        heartbeat: overLine(client.heartbeat),
        stopSession: overLine(client.stopSession),
        startPlayback: overLine(client.startPlayback, (descriptor) => {
          ({ sessionId } = descriptor);
          const { episodeId: itemId = "", resumeSec: sec } = descriptor;
          // It doesn't say since when, so it may be older than what the device has still to send.
          if (!application.hasUnsentPlace(itemId)) told(knownAt, { itemId, sec });
        }),
        startLivePlayback: client.startLivePlayback,
      },
      onWentOn(place, openedAt) {
        const known = knownAt.get(place.itemId) ?? 0;
        const isHeard = !isOffline && clock.now() - lostAt > HEARD_WITHIN_MS;
        viewer.wentOn(place, openedAt, isHeard ? Math.max(known, viewer.storedAt(place.itemId)) : known);
      },
      onWatched(place) {
        viewer.watched(place);
        knownAt.set(place.itemId, clock.now());
      },
      onKept: (place) => told(keptAt, place),
    });
    return {
      application,
      end() {
        hasEnded = true;
        knownAt = new Map(keptAt);
      },
    };
  }

  return {
    client,
    application: () => process.application,
    end: () => process.end(),
    restart() {
      process.end();
      process = start();
    },
    /** The service loses the session of what plays. */
    forgetSession: () => client.stopSession(sessionId).catch(() => {}),
    setClockRight() {
      clockLateMs = 0;
    },
    changeLine() {
      isOffline = !isOffline;
      if (!isOffline) void process.application.recover();
    },
  };
}

async function runOf(seed: number): Promise<string[]> {
  const random = seeded(`two devices ${seed}`);
  const viewer = createViewer();
  await service.control("POST", "reset");
  const devices = [
    await createDevice("one", viewer, random),
    await createDevice("two", viewer, random),
  ] as const;
  let inHand: 0 | 1 = 0;
  const application = () => devices[inHand].application();
  /** Often not far from the end. */
  const anywhere = () => Math.floor(random() < 0.3 ? CREDITS_SEC - 10 : random() * EPISODE_SEC);

  async function lookAtService() {
    const { items } = await devices[0].client.getSyncState();
    for (const { itemId, positionSec: sec = 0 } of items) viewer.finds({ itemId, sec });
  }

  function take(device: 0 | 1) {
    inHand = device;
    if (application().isOpen()) application().toForeground();
    else application().open(viewer.due());
  }

  async function pass(seconds: number) {
    for (let second = 0; second < seconds; second++) {
      clock.advance(1000);
      for (const device of devices) device.application().runOn();
      await calm();
    }
  }

  const steps = {
    watch: () => pass(5 + random() * 35),
    jump: () => application().jump(anywhere()),
    async background() {
      application().toBackground();
      await pass(random() * 20);
      application().toForeground();
    },
    again() {
      application().leave();
      application().open(viewer.due(), random() < 0.2 ? random() * 2000 : undefined);
    },
    next: () => application().next(),
    /** They open an episode, leave at once, perhaps before there is a picture, and take the other device. */
    async glance() {
      application().leave();
      application().open(viewer.due());
      await pass(random() * 2);
      application().toBackground();
      await pass(2);
      take(inHand === 0 ? 1 : 0);
    },
    restart() {
      devices[inHand].restart();
      application().open(viewer.due());
    },
    async otherDevice() {
      application().toBackground();
      await pass(2);
      take(inHand === 0 ? 1 : 0);
    },
    async pause() {
      const paused = inHand;
      application().pause();
      if (random() < 0.5) await devices[paused].forgetSession();
      await pass(random() * 20);
      take(paused === 0 ? 1 : 0);
      await pass(random() * 60);
      application().toBackground();
      await pass(2);
      await lookAtService();
      if (random() < 0.5) {
        // The paused one reads what the other did, and sends what it has.
        for (const seconds of [12, 2]) {
          void devices[paused].application().recover();
          await pass(seconds);
        }
        await lookAtService();
      }
      inHand = paused;
      application().goOn();
    },
    line: () => devices[inHand].changeLine(),
    clock: () => devices[inHand].setClockRight(),
  };
  const names = Object.keys(steps) as (keyof typeof steps)[];

  application().open(EPISODES[0]);
  for (let step = 0; step < STEPS; step++) {
    const name = (random() < 0.5 && names[Math.floor(random() * names.length)]) || "watch";
    viewer.log.push(name);
    await steps[name]();
    await pass(2);
    if (!application().isOpen()) application().open(viewer.due());
    await lookAtService();
  }
  for (const device of devices) device.end();
  return viewer.faults;
}

it("goes on at the newest place on either device, and stores no older one over it", async () => {
  const faults = [];
  for (let seed = 0; seed < RUNS; seed++) faults.push(...(await runOf(seed)));
  expect(faults).toEqual([]);
}, 60_000);
