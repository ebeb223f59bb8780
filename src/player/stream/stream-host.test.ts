import { expect, it, vi } from "vitest";
import { type LiveDescriptor, NO_ADS, type PlaybackDescriptor } from "vyx-common/models/playback";
import { ApiError, NETWORK_ERROR } from "vyx-common/models/service";
import { createHeldStreams } from "../start/create-held-streams";
import { placesOf } from "../start/title-places.fixture";
import { createStreamHost, type FullPlayerMode } from "./stream-host";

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

function setUp(mode: FullPlayerMode = { kind: "vod", titleId: "film", startSec: 30 }) {
  const answers = { start: vi.fn<() => Promise<PlaybackDescriptor>>().mockResolvedValue(film("s1")) };
  const stopLate = vi.fn();
  const onAuthRequired = vi.fn();
  const held = createHeldStreams();
  held.setHeldOwner({ signedIn: true, activeProfile: { id: "p1", kind: "adult" } } as never);
  const host = createStreamHost({
    mode,
    places: placesOf({ startSec: mode.kind === "vod" ? mode.startSec : undefined, now: () => 0 }),
    startTitle: (titleId) => held.startOrHeld(titleId, answers.start),
    startLive: async () => channel,
    noAnswer: (error) => error instanceof ApiError && error.status === 0,
    dropHeld: held.dropHeld,
    stopLate,
    beforeStart: () => {},
    onAuthRequired,
  });
  /** Where playback begins. */
  const start = () => {
    const state = host.state();
    return state.status === "vod" ? state.start : state.status;
  };
  return { host, start, answers, held, stopLate, onAuthRequired };
}

async function playing(mode?: FullPlayerMode) {
  const world = setUp(mode);
  await world.host.open();
  return world;
}

it("starts where it was told to, and later where the viewer was", async () => {
  const { host, start } = await playing();
  expect([start(), host.attempt()]).toEqual([{ sec: 30, stored: true }, 0]);
  host.stopped("elsewhere");
  host.restart();
  await settled();
  host.reached(3595);
  host.failed();
  host.restart();
  await settled();
  expect([start(), host.attempt()]).toEqual([{ sec: 3595, stored: false }, 2]);
});

it.each([
  { error: new ApiError(404, "NOT_FOUND"), state: { status: "failed", failure: { kind: "unavailable" } } },
  { error: new ApiError(403, "KIDS_BEDTIME"), state: { status: "kids", code: "KIDS_BEDTIME" } },
  { error: new ApiError(0, NETWORK_ERROR), state: { status: "down" } },
  { error: new ApiError(409, "STREAM_LIMIT"), state: { status: "failed", failure: { kind: "error" } } },
  { error: new ApiError(401, "AUTH_REQUIRED"), state: { status: "loading" }, signIn: 1 },
])("answers $error.code with $state.status", async ({ error, state, signIn = 0 }) => {
  const { host, answers, onAuthRequired } = setUp();
  answers.start.mockRejectedValue(error);
  await host.open();
  expect(host.state()).toMatchObject(state);
  expect(onAuthRequired).toHaveBeenCalledTimes(signIn);
});

it("ends the session of an answer that nobody waits for any more", async () => {
  const { host, stopLate } = setUp();
  const opening = host.open();
  host.close();
  await opening;
  expect([stopLate.mock.calls, host.state().status]).toEqual([[["s1"]], "loading"]);
});

it("names the episode that plays of a series, for which another one may be due by now", async () => {
  const { host, answers } = setUp({ kind: "vod", titleId: "series" });
  answers.start.mockResolvedValue({ ...film("s1"), titleId: "series", episodeId: "e1" });
  await host.open();
  expect(host.item()).toEqual({ kind: "title", titleId: "e1" });
});

it.each(["before", "after"])(
  "waits while nobody sees it, also when they leave %s the answer",
  async (when) => {
    const { host, start, stopLate } = setUp();
    const opening = host.open();
    if (when === "before") host.seen(false);
    await opening;
    if (when === "after") host.reached(700);
    host.seen(false);
    expect([host.state().status, stopLate.mock.calls.length]).toEqual([
      "background",
      when === "before" ? 1 : 0,
    ]);
    host.seen(true);
    await settled();
    expect(start()).toMatchObject({ sec: when === "before" ? 30 : 700 });
  },
);

it("returns to a programme that was started over, but tries again with what is on", async () => {
  const { host } = await playing({ kind: "live", channelId: "news", startOver: true });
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
  const { host, answers, held } = await playing();
  answers.start.mockRejectedValue(new ApiError(0, NETWORK_ERROR));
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

it("leaves playback to another screen once the service has accepted an earlier answer's session", async () => {
  const { host, answers } = await playing();
  answers.start.mockRejectedValue(new ApiError(0, NETWORK_ERROR));
  host.stopped("background");
  host.restart();
  await settled();
  host.beatAccepted();
  host.stopped("elsewhere");
  expect(host.state().status).toBe("elsewhere");
});

it("forgets an earlier answer whose stream is broken", async () => {
  const { host, answers } = await playing();
  host.failed();
  expect(host.state()).toMatchObject({ status: "failed", failure: { err: { code: "PLAYBACK" } } });
  answers.start.mockRejectedValue(new ApiError(0, NETWORK_ERROR));
  host.restart();
  await settled();
  expect(host.state().status).toBe("down");
});

it("hears of one end only", async () => {
  const { host } = await playing({ kind: "live", channelId: "news" });
  host.stopped("KIDS_LIMIT");
  host.failed();
  host.stopped("background");
  expect(host.state()).toEqual({ status: "kids", code: "KIDS_LIMIT" });
});
