import { describe, expect, it } from "vitest";
import { type PlaybackDescriptor, refusalOf, renewalAllowed } from "../../models/playback";
import { ApiError } from "../../models/service";
import { ensureStream, renewStream, requestStream, type StreamDeps } from "./request-stream";
import { beatAccepted, grantEnded, grantState, newGrant } from "./stream-grant";

const NO_ANSWER = new ApiError(0, "NETWORK");

const answer = (more: Partial<PlaybackDescriptor> = {}) =>
  ({ sessionId: "s1", streamUrl: "film.m3u8", heartbeatSec: 5, ...more }) as PlaybackDescriptor;

function setUp(start: () => Promise<PlaybackDescriptor>, earlier?: PlaybackDescriptor) {
  const said: string[] = [];
  const deps: StreamDeps = {
    start(titleId) {
      said.push(`start ${titleId}`);
      return start();
    },
    async stop(sessionId) {
      said.push(`stop ${sessionId}`);
      throw new Error("x");
    },
    now: () => 1000,
    held: {
      hold: (titleId) => said.push(`hold ${titleId}`),
      get: () => earlier,
    },
    fromRelease: ({ title }) => title === "released",
  };
  return { said, deps };
}

const failing = () => Promise.reject(NO_ANSWER);
const grant = newGrant("t1", answer(), 1000);

it("grants what can be played, and holds it for an outage", async () => {
  const { deps, said } = setUp(async () => answer());
  expect(await requestStream("t1", deps)).toEqual({ kind: "granted", grant });
  expect(said).toEqual(["start t1", "hold t1"]);
  const released = setUp(async () => answer({ sessionId: "", title: "released" }));
  expect(await requestStream("t1", released.deps)).toMatchObject({
    kind: "granted",
    grant: { sessionId: "" },
  });
});

it.each([{ streamUrl: "" }, { heartbeatSec: 0 }])("closes a session without a stream: %o", async (fault) => {
  const { deps, said } = setUp(async () => answer(fault));
  expect(await requestStream("t1", deps)).toMatchObject({
    kind: "error",
    err: { status: 0, code: "NO_STREAM" },
  });
  expect(said).toEqual(["start t1", "stop s1"]);
});

it("grants an earlier answer while there is none, but never to a renewal", async () => {
  const { deps, said } = setUp(failing, answer());
  expect(await requestStream("t1", deps)).toEqual({ kind: "granted", grant: { ...grant, held: true } });
  expect(await renewStream(grant, 10, deps)).toEqual({ kind: "error", retry: true, err: NO_ANSWER });
  expect(said).toEqual(["start t1", "stop s1", "start t1"]);
});

it.each([
  { error: new TypeError("offline"), kind: "granted" },
  { error: new ApiError(503, "INTERNAL"), kind: "granted" },
  { error: new ApiError(503, "MAINTENANCE"), kind: "error" },
  { error: new ApiError(403, "OTHER"), kind: "refused" },
])("grants an earlier answer only where the service gave none: $error", async ({ error, kind }) => {
  const { deps } = setUp(() => Promise.reject(error), answer());
  expect(await requestStream("t1", deps)).toMatchObject({ kind });
});

it("grants an earlier answer by the caller's own rule, if there is one", async () => {
  const { deps } = setUp(() => Promise.reject(new ApiError(503, "MAINTENANCE")));
  class Kept {
    usable = "MAINTENANCE";
    hold() {}
    get = () => answer();
    noAnswer(error: unknown) {
      return error instanceof ApiError && error.code === this.usable;
    }
  }
  expect(await requestStream("t1", { ...deps, held: new Kept() })).toMatchObject({ kind: "granted" });
});

it("goes on with a grant that is still good", async () => {
  const { deps, said } = setUp(async () => answer());
  expect(await ensureStream("t1", grant, deps)).toEqual({ kind: "granted", grant });
  expect(said).toEqual([]);
  await ensureStream("t2", grant, deps);
  await ensureStream("t1", grantEnded(grant), deps);
  expect(said).toEqual(["stop s1", "start t2", "hold t2", "start t1", "hold t1"]);
});

it("renews at the same place", async () => {
  const { deps } = setUp(async () => answer());
  expect(await renewStream(grant, -5, deps)).toEqual({ kind: "renewed", grant, resumeSec: 0 });
  expect(await renewStream(grant, Number.NaN, deps)).toEqual({ kind: "renewed", grant });
});

describe("a grant", () => {
  it("lives as long as its session gives a sign of life in time", () => {
    expect([36_000 - 1, 36_000].map((now) => grantState(grant, now))).toEqual(["valid", "expired"]);
    const alive = beatAccepted(grant, 20_000);
    expect(grantState(alive, 54_999)).toBe("valid");
    expect(beatAccepted(alive, 10_000)).toBe(alive);
    expect(beatAccepted(grant, 36_000)).toBe(grant);
    const released = newGrant("t1", answer({ sessionId: "" }), 0);
    expect([released, grantEnded(released)].map((each) => grantState(each, 9e9))).toEqual([
      "valid",
      "expired",
    ]);
  });

  it("is renewed twice a minute at most", () => {
    expect([[], [0], [0, 10_000]].map((times) => renewalAllowed(times, 59_999))).toEqual([true, true, false]);
    expect(renewalAllowed([0, 10_000], 60_000)).toBe(true);
  });
});

it.each<[ApiError, object]>([
  [new ApiError(403, "KIDS_BEDTIME"), { reason: "kids", code: "KIDS_BEDTIME" }],
  [new ApiError(404, "AUTH_REQUIRED"), { reason: "unavailable" }],
  [new ApiError(401, "AUTH_REQUIRED"), { reason: "auth" }],
  [new ApiError(403, "GEO_BLOCKED", "G1"), { reason: "territory", supportCode: "G1" }],
  [new ApiError(403, "OTHER"), { reason: "forbidden", code: "OTHER" }],
  [
    new ApiError(409, "STREAM_LIMIT", "L1", { sessions: 1 }),
    { reason: "limit", sessions: [], supportCode: "L1" },
  ],
  [new ApiError(409, "OTHER"), { kind: "error", retry: true }],
])("knows what %s means", (error, meaning) => expect(refusalOf(error)).toMatchObject(meaning));
