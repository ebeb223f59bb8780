import { expect, it, vi } from "vitest";
import type { PlaybackDescriptor, StreamDeps } from "vyx-common/models/playback";
import { ApiError } from "vyx-common/models/service";
import { ELSEWHERE_NOTICE, PLAYBACK_NOTICE } from "vyx-common/tv";
import { noAnswer } from "../start/create-held-streams";
import { placesOf } from "../start/title-places.fixture";
import { createVodHost } from "./vod-host";

const settle = () => new Promise((resolve) => setTimeout(resolve));

const answer = (sessionId: string) =>
  ({ sessionId, titleId: "t1", streamUrl: `${sessionId}.m3u8`, heartbeatSec: 5 }) as PlaybackDescriptor;

function setUp({ startSec }: { startSec?: number } = {}) {
  let now = 0;
  let sessions = 0;
  const start = vi.fn<StreamDeps["start"]>(async () => {
    sessions += 1;
    return answer(`s${sessions}`);
  });
  const held = vi.fn<() => PlaybackDescriptor | undefined>();
  const calls = {
    stop: vi.fn(async () => {}),
    beforeStart: vi.fn(),
    dropHeld: vi.fn(),
    stopLate: vi.fn(),
    onAuthRequired: vi.fn(),
    onLeave: vi.fn(),
    onNext: vi.fn(),
  };
  const host = createVodHost({
    ...calls,
    titleId: "t1",
    places: placesOf({ startSec, now: () => now }),
    streamDeps: () => ({ start, stop: calls.stop, now: () => now, held: { hold() {}, get: held, noAnswer } }),
    noAnswer,
  });
  async function open() {
    host.open();
    await settle();
  }
  const place = () => {
    const state = host.state();
    return state.kind === "playing" ? [state.grant.sessionId, state.start] : state.kind;
  };
  function pass(ms: number) {
    now += ms;
  }
  return { ...calls, host, start, held, open, place, pass };
}

it("replaces a broken stream twice a minute, and goes on where the viewer was", async () => {
  const { host, open, place, pass, stop, dropHeld } = setUp({ startSec: 0 });
  await open();
  expect(place()).toEqual(["s1", { sec: 0, stored: true }]);
  const renewed = [];
  for (const positionSec of [undefined, 70, 80]) {
    if (positionSec !== undefined) host.reached(positionSec);
    renewed.push(host.failed());
    await settle();
    renewed.push(place());
    pass(10_000);
  }
  expect(renewed).toEqual([
    true,
    ["s2", { sec: 0, stored: true }],
    true,
    ["s3", { sec: 70, stored: false }],
    false,
    ["s3", { sec: 70, stored: false }],
  ]);
  expect(stop.mock.calls).toEqual([["s1"], ["s2"]]);
  expect(dropHeld).toHaveBeenCalledTimes(3);

  host.ended(PLAYBACK_NOTICE);
  expect(host.state()).toEqual({ kind: "notice", notice: PLAYBACK_NOTICE });
  host.retry();
  await settle();
  expect(place()).toEqual(["s4", { sec: 80, stored: false }]);
  pass(31_000);
  host.reached(90);
  expect(host.failed()).toBe(true);
});

it("asks the viewer when streams take long to fail", async () => {
  const { host, open, place, pass } = setUp();
  await open();
  pass(29_000);
  expect(host.failed()).toBe(true);
  await settle();
  pass(29_000);
  expect(host.failed()).toBe(false);

  host.ended(PLAYBACK_NOTICE);
  host.retry();
  await settle();
  pass(600_000);
  host.reached(590);
  expect(host.failed()).toBe(true);
  await settle();
  expect(place()).toEqual(["s4", { sec: 590, stored: false }]);
});

it.each([
  [new ApiError(500, "ANY"), "down"],
  [new ApiError(0, "NETWORK"), "down"],
  [new ApiError(503, "MAINTENANCE"), "tv-player-error"],
  [new ApiError(404, "NOT_FOUND"), "tv-player-unavailable"],
  [new ApiError(409, "STREAM_LIMIT"), "tv-player-refused"],
  [new ApiError(403, "KIDS_LIMIT"), "tv-player-kids"],
])("says why a start came to nothing: %s", async (error, shown) => {
  const { host, start, open } = setUp();
  start.mockRejectedValueOnce(error);
  await open();
  const state = host.state();
  expect(state.kind === "notice" ? state.notice.testID : state.kind).toBe(shown);
});

it("asks for another sign-in where the service wants one", async () => {
  const { start, open, onAuthRequired, place } = setUp();
  start.mockRejectedValueOnce(new ApiError(401, "AUTH_REQUIRED"));
  await open();
  expect([onAuthRequired.mock.calls.length, place()]).toEqual([1, "loading"]);
});

it("ends a session that arrives after the viewer has left", async () => {
  const { host, stopLate, onLeave, place } = setUp();
  host.open();
  host.leave();
  host.leave();
  host.next("e2");
  await settle();
  expect([stopLate.mock.calls, onLeave.mock.calls.length, place()]).toEqual([[["s1"]], 1, "loading"]);
});

it("plays only while it can be seen", async () => {
  const { host, open, place, stopLate } = setUp({ startSec: 30 });
  host.seen(false);
  await open();
  expect([place(), stopLate.mock.calls]).toEqual(["suspended", [["s1"]]]);
  host.seen(true);
  await settle();
  expect(place()).toEqual(["s2", { sec: 30, stored: true }]);
  host.reached(95);
  host.suspended();
  host.seen(false);
  host.seen(true);
  await settle();
  expect(place()).toEqual(["s3", { sec: 95, stored: false }]);
});

it("believes that another screen plays once the service has accepted a kept stream's session", async () => {
  const { host, start, held, open } = setUp();
  start.mockRejectedValueOnce(new ApiError(0, "NETWORK"));
  held.mockReturnValueOnce(answer("old"));
  await open();
  host.beatAccepted();
  host.ended(ELSEWHERE_NOTICE);
  expect(host.state()).toEqual({ kind: "notice", notice: ELSEWHERE_NOTICE });
});

it("believes that another screen plays only of a fresh session", async () => {
  const { host, start, held, open, place } = setUp();
  start.mockRejectedValueOnce(new ApiError(0, "NETWORK"));
  held.mockReturnValueOnce(answer("old"));
  await open();
  expect(place()).toEqual(["old", { sec: 0, stored: true }]);
  host.reached(40);
  host.ended(ELSEWHERE_NOTICE);
  await settle();
  expect(place()).toEqual(["s1", { sec: 40, stored: false }]);
  host.ended(ELSEWHERE_NOTICE);
  expect(host.state()).toEqual({ kind: "notice", notice: ELSEWHERE_NOTICE });
});
