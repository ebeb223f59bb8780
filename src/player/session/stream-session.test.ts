import { expect, it } from "vitest";
import { createFakeTimers } from "vyx-common/models/memory-ports";
import { type KidsStopCode, onProgressSaved } from "vyx-common/models/playback";
import { ApiError } from "vyx-common/models/service";
import { createLiveSessions } from "./live-sessions";
import { createDeviceSession, createServerSession, type StreamSessionOptions } from "./stream-session";

const NO_ANSWER = new ApiError(0, "NETWORK");
const settled = () => new Promise((resolve) => setTimeout(resolve));

function setUp(options: StreamSessionOptions = {}) {
  const timers = createFakeTimers();
  const said: string[] = [];
  const failures: { heartbeat?: unknown; stop?: unknown } = {};
  const heldSessions = new Set<string>();
  const child: { stop: KidsStopCode | null } = { stop: null };
  const say =
    (...words: string[]) =>
    (...more: unknown[]) =>
      void said.push([...words, ...more.filter((word) => word !== undefined)].join(" "));
  const answer = async (failure: unknown) => {
    if (failure) throw failure;
  };
  let positionSec: number | undefined = 12.9;
  const live = createLiveSessions();
  const all: StreamSessionOptions = {
    position: () => positionSec,
    titleId: "t1",
    onBeatAccepted: say("accepted"),
    onBeatUnanswered: say("unanswered"),
    onKidsStop: say("kids"),
    onBackground: say("background"),
    ...options,
  };
  const services = {
    api: {
      heartbeat(id: string, sec?: number) {
        say("beat", id)(sec);
        return answer(failures.heartbeat);
      },
      stopSession(id: string, sec?: number) {
        say("stop", id)(sec);
        return answer(failures.stop);
      },
    },
    timers,
    live,
    pending: {
      keepPosition: async (...entry: unknown[]) => say("keep")(...entry),
      forgetPosition: async (id: string) => say("forget")(id),
    },
    held: {
      dropSession: say("drop"),
      isHeldSession: (id: string) => heldSessions.has(id),
    },
    kidsStop: () => child.stop,
  };
  const session = createServerSession(services, "s1", 5000, say("elsewhere"), () => all);
  async function news() {
    await settled();
    return said.splice(0);
  }
  const go = (sec: number | undefined) => {
    positionSec = sec;
  };
  return { timers, session, services, child, failures, heldSessions, live, news, go, say };
}

/** A place on the device that notes what it is given. */
function localTarget() {
  const saved: unknown[] = [];
  const store = { saveProgress: (...progress: unknown[]) => void saved.push(progress), owner: () => "p1" };
  return { saved, store, local: { itemId: "t1", position: () => 12.9, duration: () => 99.6, store } };
}

it("beats after each period with whole seconds, and stops once with the position", async () => {
  const { timers, session, news, go } = setUp();
  timers.advance(4999);
  expect(await news()).toEqual([]);
  timers.advance(1);
  expect(await news()).toEqual(["beat s1 12", "forget s1", "accepted"]);
  go(Number.NaN);
  session.beatNow();
  expect(await news()).toEqual(["beat s1", "accepted"]);
  go(90_000);
  session.dispose();
  session.appState("background");
  session.beatNow();
  timers.advance(20_000);
  expect(await news()).toEqual(["stop s1 86400", "forget s1"]);
});

it("is stopped where the viewer is by whoever ends it first", async () => {
  const { session, live, news } = setUp();
  const stopElsewhere = async () => expect.unreachable("the session knows its position");
  await live.endSession("s1", stopElsewhere);
  session.dispose();
  await live.endSession("s1", stopElsewhere);
  expect(await news()).toEqual(["stop s1 12", "forget s1"]);
  const stopped: string[] = [];
  const stop = async (id: string) => stopped.push(id);
  await Promise.all(["late", ""].map((id) => live.endSession(id, stop)));
  expect(stopped).toEqual(["late"]);
});

it("doesn't take a response to an earlier position for one to the newest", async () => {
  const confirmed: string[] = [];
  const { local, store } = localTarget();
  const confirmProgress = (itemId: string) => void confirmed.push(itemId);
  const { services } = setUp();
  const responses: (() => void)[] = [];
  const position = () => 100 + responses.length;
  const heartbeat = () => new Promise<void>((resolve) => void responses.push(resolve));
  const session = createServerSession(
    { ...services, api: { ...services.api, heartbeat } },
    "s2",
    5000,
    () => {},
    () => ({
      position,
      local: { ...local, position, store: { ...store, noteProgress: () => {}, confirmProgress } },
    }),
  );
  session.beatNow();
  session.beatNow();
  responses[0]?.();
  await settled();
  expect(confirmed).toEqual([]);
  responses[1]?.();
  await settled();
  expect(confirmed).toEqual(["t1"]);
});

it("stores on the device where the picture moves, though a heartbeat is far away", async () => {
  const { services } = setUp();
  const { local, store } = localTarget();
  const told: string[] = [];
  let sec = 900;
  const responses: (() => void)[] = [];
  const heartbeat = () => new Promise<void>((resolve) => void responses.push(resolve));
  const session = createServerSession(
    { ...services, api: { ...services.api, heartbeat } },
    "s2",
    300_000,
    () => {},
    () => ({
      position: () => sec,
      local: {
        ...local,
        position: () => sec,
        store: {
          ...store,
          noteProgress: (_, { positionSec }) => void told.push(`noted ${positionSec}`),
          confirmProgress: () => void told.push("confirmed"),
        },
      },
    }),
  );
  const pass = (ms: number) => services.timers.advance(ms);
  pass(10_000);
  // Paused: another device may get further meanwhile.
  pass(60_000);
  expect(told).toEqual(["noted 900"]);

  session.beatNow();
  sec = 3600;
  pass(10_000);
  responses[0]?.();
  await settled();
  expect(told).toEqual(["noted 900", "noted 3600"]);
  session.beatNow();
  responses[1]?.();
  await settled();
  expect(told).toEqual(["noted 900", "noted 3600", "confirmed"]);
});

it("says nothing more once another screen plays", async () => {
  const { session, failures, news } = setUp();
  failures.heartbeat = new ApiError(410, "SESSION_ENDED");
  session.beatNow();
  expect(await news()).toEqual(["beat s1 12", "drop s1", "elsewhere"]);
  session.beatNow();
  session.dispose();
  expect(await news()).toEqual([]);
});

it("stops for a kids rule, and for nothing else that is forbidden", async () => {
  const { session, failures, news } = setUp();
  failures.heartbeat = new ApiError(403, "OTHER");
  session.beatNow();
  expect(await news()).toEqual(["beat s1 12", "forget s1"]);
  failures.heartbeat = new ApiError(403, "KIDS_LIMIT");
  session.beatNow();
  expect(await news()).toEqual(["beat s1 12", "stop s1 12", "kids KIDS_LIMIT", "forget s1"]);
});

it("ends by a child's rules when the service has no say", async () => {
  const { timers, session, services, child, failures, news, go, say } = setUp();
  child.stop = "KIDS_BEDTIME";
  session.beatNow();
  expect(await news()).toEqual(["beat s1 12", "forget s1", "accepted"]);
  failures.heartbeat = NO_ANSWER;
  go(13);
  session.beatNow();
  expect(await news()).toEqual(["beat s1 13", "stop s1 13", "kids KIDS_BEDTIME", "forget s1"]);

  child.stop = null;
  createDeviceSession(services, 300_000, () => ({ onKidsStop: say("kids") }));
  timers.advance(60_000);
  expect(await news()).toEqual([]);
  child.stop = "KIDS_LIMIT";
  timers.advance(60_000);
  expect(await news()).toEqual(["kids KIDS_LIMIT"]);
});

it("keeps a position that the service couldn't take, first where the viewer's marks are", async () => {
  const { session, failures, news } = setUp();
  failures.heartbeat = NO_ANSWER;
  session.beatNow();
  expect(await news()).toEqual(["beat s1 12", "keep s1 12 t1", "unanswered"]);

  const { local, saved } = localTarget();
  const other = setUp({ local });
  other.failures.heartbeat = other.failures.stop = new ApiError(503, "MAINTENANCE");
  other.session.beatNow();
  expect(await other.news()).toEqual(["beat s1 12", "unanswered"]);
  // Paused: the viewer may watch on elsewhere.
  other.session.beatNow();
  expect(await other.news()).toEqual(["beat s1", "unanswered"]);
  other.session.dispose();
  expect(await other.news()).toEqual(["stop s1"]);
  expect(saved).toEqual([["t1", { positionSec: 12, durationSec: 100 }]]);
});

it("reports a position that once waited when the viewer comes back to it", async () => {
  const { session, failures, news, go } = setUp({ local: localTarget().local });
  failures.heartbeat = new ApiError(503, "MAINTENANCE");
  session.beatNow();
  await news();
  failures.heartbeat = undefined;
  go(20);
  session.beatNow();
  await news();
  go(12);
  session.dispose();
  expect(await news()).toEqual(["stop s1 12", "forget s1"]);
});

it("keeps a position for its own profile only", async () => {
  const { local, store, saved } = localTarget();
  const { session, failures, news } = setUp({ local });
  failures.stop = NO_ANSWER;
  session.dispose();
  store.owner = () => "p2";
  expect(await news()).toEqual(["stop s1 12", "keep s1 12 t1"]);
  expect(saved).toEqual([]);
});

it.each([
  ["drops a position that the service refused", 403, false, 0],
  ["keeps it on the device when the session was a held answer's", 403, true, 2],
  ["keeps it where the viewer's marks are when the service has forgotten the session", 404, false, 2],
])("%s", async (_, status, isHeld, kept) => {
  const { local, saved } = localTarget();
  const { session, failures, heldSessions, news, go } = setUp({ local });
  if (isHeld) heldSessions.add("s1");
  failures.heartbeat = new ApiError(status, "OTHER");
  failures.stop = failures.heartbeat;
  session.beatNow();
  expect(await news()).toEqual(["beat s1 12", "forget s1"]);
  go(13);
  session.dispose();
  expect(await news()).toEqual(["stop s1 13", "forget s1"]);
  expect(saved).toHaveLength(kept);
});

it("stops in the background, and tells that progress was saved", async () => {
  const { session, news, say } = setUp();
  const stopListening = onProgressSaved(say("saved"));
  session.appState("active");
  session.appState("background");
  expect(await news()).toEqual(["stop s1 12", "background", "forget s1", "saved"]);
  session.appState("background");
  session.dispose();
  expect(await news()).toEqual([]);
  stopListening();
});

it("saves on the device while a stream plays that the service doesn't know, long before a heartbeat is due", () => {
  const timers = createFakeTimers();
  const { local, saved } = localTarget();
  let sec = 12;
  const moving = { ...local, position: () => sec };
  const session = createDeviceSession({ timers, kidsStop: () => null }, 300_000, () => ({ local: moving }));
  timers.advance(10_000);
  expect(saved).toHaveLength(1);
  // Paused: the viewer may watch on elsewhere.
  timers.advance(60_000);
  session.beatNow();
  expect(saved).toHaveLength(1);
  sec = 13;
  session.beatNow();
  sec = 14;
  session.dispose();
  expect(saved).toHaveLength(3);
  sec = 15;
  session.dispose();
  timers.advance(10_000);
  expect(saved).toHaveLength(3);
});

it("keeps the place on the device before the service answers, and knows when it has", async () => {
  const { local, store } = localTarget();
  const said: string[] = [];
  const noting = {
    ...store,
    noteProgress: (id: string, { positionSec }: { positionSec: number }) =>
      said.push(`note ${id} ${positionSec}`),
    confirmProgress: (id: string) => said.push(`confirm ${id}`),
  };
  const { session, failures, news } = setUp({ local: { ...local, store: noting } });
  session.beatNow();
  expect(said.splice(0)).toEqual(["note t1 12"]);
  await news();
  expect(said.splice(0)).toEqual(["confirm t1"]);
  failures.stop = new ApiError(403, "OTHER");
  session.dispose();
  await news();
  // The place is the same.
  expect(said).toEqual(["confirm t1"]);
});

it("confirms nothing for a profile that took over while the last position was on its way", async () => {
  const { local, store } = localTarget();
  const confirmed: string[] = [];
  let owner = "p1";
  const confirming = {
    ...store,
    owner: () => owner,
    confirmProgress: (id: string) => void confirmed.push(id),
  };
  const { session, news } = setUp({ local: { ...local, store: confirming } });
  session.dispose();
  owner = "p2";
  await news();
  expect(confirmed).toEqual([]);
});
