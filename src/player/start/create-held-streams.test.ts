import { expect, it } from "vitest";
import { type AdPlan, NO_ADS, type PlaybackDescriptor } from "vyx-common/models/playback";
import { ApiError, type Me } from "vyx-common/models/service";
import { createHeldStreams } from "./create-held-streams";

const me = (id: string, kind: "adult" | "kids" = "adult") =>
  ({ signedIn: true, profiles: [], activeProfile: { id, kind } }) as unknown as Me;

const answer = (more: Partial<PlaybackDescriptor> = {}): PlaybackDescriptor => ({
  sessionId: "s1",
  titleId: "t1",
  title: "Film",
  resumeSec: 10,
  streamUrl: "film.m3u8",
  heartbeatSec: 5,
  ads: NO_ADS,
  ...more,
});

function setUp() {
  const held = createHeldStreams();
  held.setHeldOwner(me("p1"));
  return held;
}

const failing = (error: unknown) => () => Promise.reject(error);

it("steps in only when the service gives no answer", async () => {
  const { startOrHeld } = setUp();
  const down = new ApiError(0, "NETWORK");
  await expect(startOrHeld("t1", failing(down))).rejects.toBe(down);
  expect(await startOrHeld("t1", async () => answer())).toEqual({ d: answer(), held: false });
  for (const error of [down, new ApiError(503, "DOWN"), new TypeError("x")]) {
    expect(await startOrHeld("t1", failing(error))).toEqual({ d: answer(), held: true });
  }
  for (const error of [new ApiError(404, "NOT_FOUND"), new ApiError(503, "MAINTENANCE")]) {
    await expect(startOrHeld("t1", failing(error))).rejects.toBe(error);
  }
});

it("belongs to one adult profile", () => {
  const { holdStream, heldStream, setHeldOwner } = setUp();
  holdStream("t1", answer());
  setHeldOwner(me("p1"));
  expect(heldStream("t1")).toBeDefined();
  for (const next of [me("p2"), me("p1", "kids"), null]) {
    setHeldOwner(next);
    setHeldOwner(me("p1"));
    expect(heldStream("t1")).toBeUndefined();
    holdStream("t1", answer());
  }
  setHeldOwner(me("p1", "kids"));
  holdStream("t1", answer());
  expect(heldStream("t1")).toBeUndefined();
});

it("holds no stream for a profile that became active while it started", async () => {
  const { startOrHeld, heldStream, setHeldOwner } = setUp();
  await startOrHeld("t1", async () => {
    setHeldOwner(me("p2"));
    return answer();
  });
  expect(heldStream("t1")).toBeUndefined();
});

it("holds what has a session and a stream, and lets go of a broken one", () => {
  const { holdStream, heldStream, dropHeld } = setUp();
  holdStream("t1", answer({ sessionId: "" }));
  holdStream("t1", answer({ streamUrl: "" }));
  expect(heldStream("t1")).toBeUndefined();
  holdStream("t1", answer());
  dropHeld("t1", "other.m3u8");
  expect(heldStream("t1")).toBeDefined();
  dropHeld("t1", "film.m3u8");
  expect(heldStream("t1")).toBeUndefined();
});

it("plays without the ads that the device would have to ask for", () => {
  const { holdStream, heldStream } = setUp();
  const csai: AdPlan = { mode: "csai", breaks: [], personalised: true };
  const ssai: AdPlan = { ...csai, mode: "ssai" };
  holdStream("t1", answer({ ads: csai }));
  holdStream("t2", answer({ ads: ssai }));
  expect([heldStream("t1")?.ads, heldStream("t2")?.ads]).toEqual([NO_ADS, ssai]);
});

it("never hands out a session that the service has ended", () => {
  const { holdStream, heldStream, dropSession, isHeldSession } = setUp();
  holdStream("t1", answer());
  expect(isHeldSession("s1")).toBe(false);
  heldStream("t1");
  expect(isHeldSession("s1")).toBe(true);
  dropSession("s1");
  expect(heldStream("t1")).toBeUndefined();
});
