import { expect, it, vi } from "vitest";
import type { KeptPlace } from "vyx-common/models/local-first";
import {
  type LiveDescriptor,
  NO_ADS,
  type PlaybackDescriptor,
  renewalAllowed,
} from "vyx-common/models/playback";
import { ApiError, NETWORK_ERROR } from "vyx-common/models/service";
import { createHeldStreams, noAnswer } from "../start/create-held-streams";
import { placesOf } from "../start/title-places.fixture";
import { createStreamHost, type FullPlayerMode, type StreamHost } from "./stream-host";

const film = (sessionId: string) =>
  ({
    sessionId,
    titleId: "film",
    streamUrl: `${sessionId}.m3u8`,
    resumeSec: 600,
    ads: NO_ADS,
  }) as PlaybackDescriptor;
const channel = { sessionId: "live", hlsUrl: "live.m3u8", startOverAllowed: true } as LiveDescriptor;

const settled = () => new Promise((resolve) => setTimeout(resolve));

interface SetUp {
  mode?: FullPlayerMode;
  renews?: boolean;
  live?: LiveDescriptor;
}

const FILM: FullPlayerMode = { kind: "vod", titleId: "film", startSec: 30 };

function setUp({ mode = FILM, renews = false, live = channel }: SetUp = {}) {
  let nowMs = 0;
  let sessions = 0;
  let kept: KeptPlace | undefined;
  const now = () => nowMs;
  const start = vi.fn<() => Promise<PlaybackDescriptor>>(async () => {
    sessions += 1;
    return film(`s${sessions}`);
  });
  const endSession = vi.fn(async () => {});
  const onAuthRequired = vi.fn();
  const held = createHeldStreams();
  held.setHeldOwner({ signedIn: true, activeProfile: { id: "p1", kind: "adult" } } as never);
  const host = createStreamHost({
    mode,
    places: placesOf({ startSec: mode.kind === "vod" ? mode.startSec : undefined, now, place: () => kept }),
    startTitle: (titleId) => held.startOrHeld(titleId, start),
    startLive: async () => live,
    renewalAllowed: renews ? renewalAllowed : () => false,
    noAnswer,
    dropHeld: held.dropHeld,
    endSession,
    now,
    beforeStart: () => {},
    onAuthRequired,
  });
  /** Where playback begins. */
  const place = () => {
    const state = host.state();
    return state.status === "vod" ? state.start : state.status;
  };
  function pass(ms: number) {
    nowMs += ms;
  }
  /** Another device of the viewer's gets as far as this. */
  function watchElsewhere(sec: number, isEnd: boolean) {
    pass(60_000);
    kept = { sec, at: nowMs, isEnd };
  }
  return { host, place, pass, start, held, endSession, onAuthRequired, watchElsewhere };
}

async function playing(options?: SetUp) {
  const world = setUp(options);
  await world.host.open();
  return world;
}

it("starts where it was told to, and later where the viewer was", async () => {
  const { host, place } = await playing();
  expect([place(), host.attempt()]).toEqual([{ sec: 30, stored: true }, 0]);
  host.stopped("elsewhere");
  host.restart();
  await settled();
  host.reached(3595);
  host.failed();
  host.restart();
  await settled();
  expect([place(), host.attempt()]).toEqual([{ sec: 3595, stored: false }, 2]);
});

it.each([
  { error: new ApiError(404, "NOT_FOUND"), state: { status: "failed", failure: { kind: "unavailable" } } },
  { error: new ApiError(403, "KIDS_BEDTIME"), state: { status: "kids", code: "KIDS_BEDTIME" } },
  { error: new ApiError(0, NETWORK_ERROR), state: { status: "down" } },
  { error: new ApiError(500, "ANY"), state: { status: "down" } },
  { error: new ApiError(503, "MAINTENANCE"), state: { status: "failed", failure: { kind: "error" } } },
  { error: new ApiError(409, "STREAM_LIMIT"), state: { status: "failed", failure: { kind: "error" } } },
  { error: new ApiError(401, "AUTH_REQUIRED"), state: { status: "loading" }, signIn: 1 },
])("answers $error.code with $state.status", async ({ error, state, signIn = 0 }) => {
  const { host, start, onAuthRequired } = setUp();
  start.mockRejectedValue(error);
  await host.open();
  expect(host.state()).toMatchObject(state);
  expect(onAuthRequired).toHaveBeenCalledTimes(signIn);
});

it.each(["closed", "left"])("ends the session of a response that arrives after it was %s", async (how) => {
  const { host, endSession } = setUp();
  const go = vi.fn();
  const opening = host.open();
  if (how === "closed") host.close();
  else for (const way of [go, go]) host.leave(way);
  await opening;
  expect([endSession.mock.calls, host.state().status]).toEqual([[["s1"]], "loading"]);
  expect(go).toHaveBeenCalledTimes(how === "left" ? 1 : 0);
});

it("goes on with the device's stream and ads when the service tells more of it", async () => {
  const { host, start } = setUp();
  const own = { ...film(""), streamUrl: "own.m3u8" };
  start.mockResolvedValue(own);
  await host.open();
  const next = { episodeId: "e2", number: 2, name: "Second" };
  const breaks = [{ id: "b", startSec: 0, durationSec: 30, adCount: 1, skippable: false, slate: false }];
  const ads = { mode: "ssai" as const, breaks };
  host.told({ ...film("s1"), next, ads });
  expect(host.state()).toMatchObject({ status: "vod", d: { ...own, next } });
});

it("keeps the programme on air together with its beginning, each time that the service tells of it", async () => {
  const live = { ...channel, sessionId: "" };
  const { host } = setUp({ mode: { kind: "live", channelId: "news" }, live });
  await host.open();
  const programme = (name: string, start: string, end: string) => ({ onNow: { name, start, end } });
  host.told({ ...live, liveEdgeOffsetSec: 1800, ...programme("News", "20:00", "21:00") });
  const next = { liveEdgeOffsetSec: 60, ...programme("Weather", "21:00", "22:00") };
  host.told({ ...live, ...next });
  expect(host.state()).toMatchObject({ d: next });
});

it("names the episode that plays of a series, for which another one may be due by now", async () => {
  const { host, start } = setUp({ mode: { kind: "vod", titleId: "series" } });
  start.mockResolvedValue({ ...film("s1"), titleId: "series", episodeId: "e1" });
  await host.open();
  expect(host.item()).toEqual({ kind: "title", titleId: "e1" });
});

it.each([
  { leaves: "before it starts", stops: ["s1"], sec: 30 },
  { leaves: "before the response", stops: ["s1"], sec: 30 },
  { leaves: "while it plays", stops: [], sec: 700 },
])("plays only while it can be seen: the viewer leaves $leaves", async ({ leaves, stops, sec }) => {
  const { host, place, endSession } = setUp();
  if (leaves === "before it starts") host.seen(false);
  const opening = host.open();
  if (leaves === "before the response") host.seen(false);
  await opening;
  if (leaves === "while it plays") {
    host.reached(700);
    host.seen(false);
  }
  expect([place(), endSession.mock.calls.flat()]).toEqual(["background", stops]);
  host.seen(true);
  await settled();
  expect(place()).toMatchObject({ sec });
});

it.each(["seen", "resumed"] as const)(
  "closes when the title was finished elsewhere before it was %s",
  async (how) => {
    const { host, place, start, endSession, watchElsewhere } = await playing();
    host.reached(700);
    if (how === "seen") host.seen(false);
    watchElsewhere(5300, true);
    start.mockResolvedValueOnce({ ...film("s2"), resumeSec: 0 });
    host[how](true);
    await settled();
    expect([place(), endSession.mock.calls]).toEqual(["over", [["s2"]]]);
  },
);

it("goes on after a pause where another device got to", async () => {
  const { host, place, start, watchElsewhere } = await playing();
  host.reached(700);
  watchElsewhere(1500, false);
  start.mockResolvedValueOnce({ ...film("s2"), resumeSec: 1500 });
  host.resumed();
  host.reached(701);
  await settled();
  expect(place()).toMatchObject({ sec: 1500 });
});

it.each<[string, (host: StreamHost) => void]>([
  ["the application was in the background", (host) => host.stopped("background")],
  ["another screen lay over it", (host) => host.seen(false)],
  ["its stream broke", (host) => host.broke()],
])("leaves what is paused as it is until Play, though %s", async (_, interrupt) => {
  const { host, place, start } = await playing({ renews: true });
  host.reached(700);
  host.paused(true);
  interrupt(host);
  host.seen(true);
  await settled();
  expect([host.state().status, host.isResting(), start.mock.calls.length]).toEqual(["vod", true, 1]);
  host.paused(false);
  await settled();
  expect([place(), host.isResting(), start.mock.calls.length]).toEqual([
    { sec: 700, stored: false },
    false,
    2,
  ]);
});

it("starts what goes on while nobody sees it only once somebody does", async () => {
  const { host, start } = await playing();
  host.paused(true);
  host.seen(false);
  host.paused(false);
  await settled();
  expect([host.state().status, start.mock.calls.length]).toEqual(["background", 1]);
  host.seen(true);
  await settled();
  expect([host.state().status, start.mock.calls.length]).toEqual(["vod", 2]);
});

it("closes when one profile replaces another, not when somebody signs in or out", async () => {
  const { host, place } = await playing();
  const owners = [];
  for (const profileId of [undefined, "layla", undefined, "layla", "noor"]) {
    host.watchedBy(profileId);
    owners.push([place() === "over", ...["guest", "layla", "noor"].filter(host.storesFor)]);
  }
  expect(owners).toEqual([
    [false, "guest"],
    [false, "guest", "layla"],
    [false, "guest", "layla"],
    [false, "guest", "layla"],
    [true, "guest", "layla"],
  ]);
});

it("returns to a programme that was started over, but tries again with what is on", async () => {
  const { host } = await playing({ mode: { kind: "live", channelId: "news", startOver: true } });
  const starts = [host.state()];
  host.reached(90);
  host.seen(false);
  host.seen(true);
  await settled();
  starts.push(host.state());
  host.failed();
  host.restart();
  await settled();
  starts.push(host.state());
  expect(starts.map((state) => "startSec" in state && state.startSec)).toEqual([0, 90, undefined]);
});

it("asks anew when an earlier answer's session was over, and never plays on it again", async () => {
  const { host, start, held } = await playing();
  start.mockRejectedValue(new ApiError(0, NETWORK_ERROR));
  host.reached(900);
  host.stopped("background");
  host.restart();
  await settled();
  expect(host.state()).toMatchObject({ status: "vod", held: true });
  held.dropSession("s1");
  host.stopped("elsewhere");
  await settled();
  expect(host.state().status).toBe("down");
});

it("goes on where it was when an earlier answer's session was over, and then believes that another screen plays", async () => {
  const { host, place, start } = await playing();
  start.mockRejectedValueOnce(new ApiError(0, NETWORK_ERROR));
  host.stopped("background");
  host.restart();
  await settled();
  host.reached(40);
  host.stopped("elsewhere");
  await settled();
  expect(place()).toEqual({ sec: 40, stored: false });
  host.stopped("elsewhere");
  expect(host.state().status).toBe("elsewhere");
});

it("leaves playback to another screen once the service has accepted an earlier answer's session", async () => {
  const { host, start } = await playing();
  start.mockRejectedValue(new ApiError(0, NETWORK_ERROR));
  host.stopped("background");
  host.restart();
  await settled();
  host.beatAccepted();
  host.stopped("elsewhere");
  expect(host.state().status).toBe("elsewhere");
});

it("goes on after a pause where another device got to meanwhile, and gives way to one that plays later", async () => {
  const { host, place, pass, watchElsewhere } = await playing();
  host.reached(90);
  expect(host.paused(true)).toBe(false);
  watchElsewhere(2000, false);
  pass(60_000);
  expect(host.paused(false)).toBe(true);
  // The picture moves before the service has responded.
  host.reached(92);
  host.stopped("elsewhere");
  await settled();
  expect(place()).toEqual({ sec: 2000, stored: true });

  host.paused(true);
  host.paused(false);
  host.beatAccepted();
  host.stopped("elsewhere");
  expect(host.state().status).toBe("elsewhere");
});

it.each(["broke", "failed"] as const)("forgets an earlier answer whose stream %s", async (how) => {
  const { host, start } = await playing();
  host[how]();
  expect(host.state()).toMatchObject({ status: "failed", failure: { err: { code: "PLAYBACK" } } });
  start.mockRejectedValue(new ApiError(0, NETWORK_ERROR));
  host.restart();
  await settled();
  expect(host.state().status).toBe("down");
});

it("hears of one end only", async () => {
  const { host } = await playing({ mode: { kind: "live", channelId: "news" } });
  host.stopped("KIDS_LIMIT");
  host.failed();
  host.stopped("background");
  expect(host.state()).toEqual({ status: "kids", code: "KIDS_LIMIT" });
});

it("replaces a broken stream twice a minute, and goes on where the viewer was", async () => {
  const { host, place, pass, endSession } = await playing({ renews: true });
  const places = [];
  for (const positionSec of [undefined, 70, 80]) {
    if (positionSec !== undefined) host.reached(positionSec);
    host.broke();
    await settled();
    places.push(place());
    pass(10_000);
  }
  expect(places).toEqual([{ sec: 30, stored: true }, { sec: 70, stored: false }, "failed"]);
  expect(endSession.mock.calls).toEqual([["s1"], ["s2"]]);
  host.restart();
  await settled();
  expect(place()).toEqual({ sec: 80, stored: false });
  pass(31_000);
  host.reached(90);
  host.broke();
  await settled();
  expect(place()).toEqual({ sec: 90, stored: false });
});

it("asks the viewer when streams take long to fail", async () => {
  const { host, place, pass } = await playing({ renews: true });
  const places = [];
  for (const sec of [undefined, undefined, 590]) {
    if (sec !== undefined) {
      host.restart();
      await settled();
      pass(600_000);
      host.reached(sec);
    } else pass(29_000);
    host.broke();
    await settled();
    places.push(place());
  }
  expect(places).toEqual([{ sec: 30, stored: true }, "failed", { sec: 590, stored: false }]);
});

it.each([
  {
    error: new ApiError(0, NETWORK_ERROR),
    state: { status: "failed", failure: { err: { code: "PLAYBACK" } } },
  },
  { error: new ApiError(403, "KIDS_LIMIT"), state: { status: "kids" } },
])("says why a broken stream couldn't be replaced: $error.code", async ({ error, state }) => {
  const { host, start } = await playing({ renews: true });
  start.mockRejectedValue(error);
  host.broke();
  await settled();
  expect(host.state()).toMatchObject(state);
});
