import { expect, it } from "vitest";
import {
  createFakePlayerEngine,
  createFakeTimers,
  type FakePlayerEngine,
} from "vyx-common/models/memory-ports";
import { createPlaybackTracking, type PlaybackTrackingOptions } from "./playback-tracking";
import { trackedEngine } from "./tracked-engine";

async function setUp(more: Partial<PlaybackTrackingOptions> = {}) {
  const timers = createFakeTimers();
  const captured: string[] = [];
  const options: PlaybackTrackingOptions = {
    info: { kind: "title", name: "Film", titleId: "t1" },
    live: false,
    now: timers.now,
    analytics: () => ({
      identify() {},
      reset() {},
      capture(event) {
        captured.push(event);
        throw new Error("analytics are down");
      },
    }),
    ...more,
  };
  const tracking = createPlaybackTracking(options);
  let fake: FakePlayerEngine | undefined;
  const heard: string[] = [];
  const engine = trackedEngine(
    options,
    (callbacks) => {
      fake = createFakePlayerEngine(callbacks);
      fake.state.duration = 1000;
      return fake.engine;
    },
    { onTime: () => heard.push(tracking.snapshot().status), onEnded: () => heard.push("ended") },
    tracking,
  );
  await engine.load({ streamUrl: "film.m3u8" });
  await engine.play();
  if (!fake) throw new Error("no engine was made");
  return { fake, engine, tracking, captured, heard, timers };
}

it("follows the engine and lets the player hear of everything after it", async () => {
  const { fake, engine, tracking, captured, heard, timers } = await setUp();
  timers.advance(250_000);
  fake.emitEngineTime(250);
  engine.pause();
  fake.emitEnded();
  expect(captured).toEqual(["player_start", "player_progress", "player_pause", "player_complete"]);
  expect(heard).toEqual(["loading", "playing", "ended"]);
  expect(tracking.snapshot()).toMatchObject({ status: "ended", positionSec: 1000 });
});

it("tells a rebuffer from the end of the stream", async () => {
  for (const [sec, events] of [
    [500, ["player_rebuffer"]],
    [999.6, []],
  ] as const) {
    const { fake, tracking, captured } = await setUp();
    fake.emitEngineTime(sec);
    captured.length = 0;
    tracking.playingChange(false);
    expect(captured).toEqual(events);
  }
});

it("records where a live viewer went, also behind the place where they joined", async () => {
  const { engine, tracking } = await setUp({ live: true });
  engine.seek(-30);
  expect(tracking.snapshot()).toMatchObject({ positionSec: -30, durationSec: 0 });
});

it("shows content time, and the break that the stream is in", async () => {
  const breaks = [{ id: "b", startSec: 100, durationSec: 60, adCount: 2, skippable: true, slate: false }];
  const { fake, tracking } = await setUp({ breaks });
  fake.emitEngineTime(130);
  expect(tracking.snapshot()).toMatchObject({
    positionSec: 100,
    durationSec: 940,
    canSkipAd: true,
    ad: { kind: "ad", ad: 2 },
  });
});

it("passes failures on, and takes a refused start for a pause", async () => {
  const { fake, engine, tracking } = await setUp();
  fake.engine.play = () => Promise.reject(new Error("refused"));
  await expect(engine.play()).rejects.toThrow("refused");
  tracking.playingChange(false);
  expect(tracking.snapshot().status).toBe("paused");
  fake.engine.load = () => Promise.reject(new Error("broken"));
  await expect(engine.load({ streamUrl: "x" })).rejects.toThrow("broken");
  expect(tracking.snapshot()).toMatchObject({ status: "error", error: { code: "PLAYBACK" } });
});
