// @vitest-environment node
import "vyx-common/brand/pandovira";
import { expect, it, vi } from "vitest";
import { createFakeTimers, createMemoryStorage } from "vyx-common/models/memory-ports";
import type { Timers } from "vyx-common/models/ports";
import { type Random, seeded } from "../../../content/random";
import { fixtureRelease } from "../../../service/testing/release";
import { testService } from "../../../service/testing/test-service";
import { createFilmApplication } from "./film-application.fixture";

vi.mock("../../adapters", () => ({ analytics: () => ({ capture() {} }) }));

const RUNS = 20;
const STEPS = 30;
const LOSS = 0.1;
const FILM = "ttl_kite";
const FILM_SEC = 5400;
const FARTHEST_SEC = 4000;
/** Two heartbeats, as one may be lost. */
const TOLERANCE_MS = 22_000;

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
  const views: { sec: number; at: number }[] = [];
  const log: string[] = [];
  const faults: string[] = [];
  /** Position stored by the service. */
  let stored = { sec: 0, at: 0 };
  const timeOf = (sec: number) => views.findLast((view) => Math.abs(view.sec - sec) <= 1.5)?.at ?? 0;

  function check(what: string, sec: number, newestAt: number) {
    const lateMs = newestAt - timeOf(sec);
    if (lateMs > TOLERANCE_MS) faults.push(`${log.join(" ")}: ${what} ${sec}, ${lateMs / 1000} s too old`);
  }
  return {
    log,
    faults,
    check,
    watched: (sec: number) => void views.push({ sec, at: clock.now() }),
    /** When the viewer was where the service says. */
    toldAt: (sec = 0) => (sec === stored.sec ? stored.at : timeOf(sec)),
    finds(sec = 0) {
      if (sec === stored.sec) return;
      check("stored", sec, stored.at);
      stored = { sec, at: timeOf(sec) };
    },
  };
}

type Viewer = ReturnType<typeof createViewer>;

async function createDevice(deviceId: string, viewer: Viewer, random: Random) {
  const client = service.device({ deviceId });
  await client.signIn();
  const storage = createMemoryStorage();
  let isOffline = false;
  /** When the viewer was at the newest place that the application knows of, and at the newest that the device keeps. */
  let knownAt = 0;
  let keptAt = 0;
  let process = start();

  /** Runs the application. Once its process has ended, nothing happens in it any more. */
  function start() {
    let hasEnded = false;
    const whileItRuns = (run: () => void) => () => {
      if (!hasEnded) run();
    };
    const timers: Timers = {
      now: clock.now,
      after: (ms, run) => clock.after(ms, whileItRuns(run)),
      every: (ms, run) => clock.every(ms, whileItRuns(run)),
    };

    function loseSome() {
      if (isOffline || random() < LOSS) throw new TypeError("Network request failed");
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
          received?.(response);
          return response;
        } finally {
          underWay -= 1;
          if (hasEnded) await new Promise(() => {});
        }
      };

    const application = createFilmApplication({
      titleId: FILM,
      durationSec: FILM_SEC,
      profileId: "prf_layla",
      release: fixtureRelease,
      storage,
      timers,
      random,
      api: {
        postSync: overLine(client.postSync),
        getSyncResults: overLine(client.getSyncResults),
        getSyncState: overLine(client.getSyncState, ({ items }) => {
          keptAt = Math.max(keptAt, viewer.toldAt(items[0]?.positionSec));
          knownAt = Math.max(knownAt, keptAt);
        }),
        heartbeat: overLine(client.heartbeat),
        stopSession: overLine(client.stopSession),
        startPlayback: overLine(client.startPlayback, ({ resumeSec }) => {
          knownAt = Math.max(knownAt, viewer.toldAt(resumeSec));
        }),
        startLivePlayback: client.startLivePlayback,
      },
      onWentOn: (sec) => viewer.check("went on at", sec, knownAt),
      onWatched(sec) {
        viewer.watched(sec);
        knownAt = clock.now();
      },
      onKept() {
        keptAt = clock.now();
      },
    });
    return {
      application,
      end() {
        hasEnded = true;
        knownAt = keptAt;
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
  const anywhere = () => Math.floor(random() * FARTHEST_SEC);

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
      application().open(random() < 0.2 ? anywhere() : undefined);
    },
    restart() {
      devices[inHand].restart();
      application().open();
    },
    async otherDevice() {
      application().toBackground();
      await pass(2);
      inHand = inHand === 0 ? 1 : 0;
      if (application().isOpen()) application().toForeground();
      else application().open();
    },
    line: () => devices[inHand].changeLine(),
  };
  const names = Object.keys(steps) as (keyof typeof steps)[];

  application().open(anywhere());
  for (let step = 0; step < STEPS; step++) {
    const name = (random() < 0.5 && names[Math.floor(random() * names.length)]) || "watch";
    viewer.log.push(name);
    await steps[name]();
    await pass(2);
    const { items } = await devices[0].client.getSyncState();
    viewer.finds(items[0]?.positionSec);
  }
  for (const device of devices) device.end();
  return viewer.faults;
}

it("goes on at the newest place on either device, and stores no older one over it", async () => {
  const faults = [];
  for (let seed = 0; seed < RUNS; seed++) faults.push(...(await runOf(seed)));
  expect(faults).toEqual([]);
}, 60_000);
