import { describe, expect, it, vi } from "vitest";
import { type CsaiConfig, createPrerollCap } from "../../models/ads";
import { createAdServer, inline, vast } from "../../models/ads/ad-server.fixture";
import { createFakePlayerEngine, createFakeTimers, type FakePlayerEngine } from "../../models/memory-ports";
import {
  type LiveDescriptor,
  NO_ADS,
  type PlaybackDescriptor,
  type ServerAdBreak,
} from "../../models/playback/playback-descriptor";
import type { PlaybackSnapshot } from "../../models/playback/playback-snapshot";
import { LOCAL_CSAI_SETTINGS } from "../../models/playback/start/local-ads";
import { STALL_RETRY_MS } from "../../models/playback/stream/stall-watch";
import { ApiError } from "../../models/service";
import { createPlayerModel } from "./player-model";
import type { PlayerModelOptions } from "./player-model-options";

const settled = () => new Promise((resolve) => setTimeout(resolve));
const FILM = { kind: "title", titleId: "t1" } as const;
const NEWS = { kind: "live", channelId: "c1" } as const;

const film = (more: Partial<PlaybackDescriptor> = {}): PlaybackDescriptor => ({
  sessionId: "s1",
  titleId: "t1",
  title: "Film",
  durationSec: 3600,
  resumeSec: 0,
  streamUrl: "film.m3u8",
  heartbeatSec: 60,
  ads: NO_ADS,
  ...more,
});

const channel = {
  sessionId: "s2",
  channelId: "c1",
  name: "News",
  hlsUrl: "live.m3u8",
  mode: "live",
  live: true,
  startOverAllowed: true,
  liveEdgeOffsetSec: 600,
  heartbeatSec: 60,
} as LiveDescriptor;

function setUp(answer: PlaybackDescriptor | ApiError = film(), options: Partial<PlayerModelOptions> = {}) {
  const timers = createFakeTimers();
  const engines: FakePlayerEngine[] = [];
  const stops: unknown[][] = [];
  const heard: unknown[][] = [];
  const service = {
    answer,
    beat: undefined as ApiError | undefined,
    /** What happens while the response is on its way. */
    delay: async () => {},
  };
  const model = createPlayerModel({
    timers,
    createEngine(callbacks) {
      const fake = createFakePlayerEngine(callbacks);
      engines.push(fake);
      return fake.engine;
    },
    api: {
      async startPlayback() {
        await service.delay();
        if (service.answer instanceof ApiError) throw service.answer;
        return service.answer;
      },
      startLivePlayback: async () => channel,
      async heartbeat() {
        if (service.beat) throw service.beat;
      },
      stopSession: async (...stop) => void stops.push(stop),
    },
    onNext: (...next) => heard.push(next),
    onKidsStop: (code) => heard.push([code]),
    onAuthRequired: (intent) => heard.push([intent]),
    ...options,
  });
  const fake = () => {
    const last = engines.at(-1);
    if (!last) throw new Error("no engine was made");
    return last;
  };
  async function watch(sec = 0) {
    await model.start(FILM);
    // A start in the first two seconds may be one that fails.
    timers.advance(10_000);
    if (sec > 0) fake().emitEngineTime(sec, 3600);
  }
  /** The engine has gone where it was sent, and plays on. */
  function land(sec: number) {
    fake().emitEngineTime(sec + 0.1);
    fake().emitEngineTime(sec + 0.6);
  }
  const shown = (...names: (keyof PlaybackSnapshot)[]) => names.map((name) => model.snapshot()[name]);
  return { model, timers, service, stops, heard, fake, watch, land, shown };
}

describe("a start", () => {
  it("plays from where the title was left", async () => {
    const { model, fake, shown, watch } = setUp(film({ resumeSec: 500 }));
    await watch();
    expect(fake().state).toMatchObject({ position: 500, playing: true, source: { streamUrl: "film.m3u8" } });
    expect(shown("status", "positionSec", "durationSec")).toEqual(["playing", 500, 3600]);
    await model.start(FILM, { startSec: 0 });
    expect(fake().state.position).toBe(0);
  });

  it("starts over when the length shows a stored place to be the end", async () => {
    const { fake, shown, watch } = setUp(film({ resumeSec: 500, durationSec: undefined }));
    await watch();
    fake().emitEngineTime(500, 510);
    expect([fake().state.position, ...shown("positionSec")]).toEqual([0, 0]);
  });

  it.each<[ApiError, object]>([
    [new ApiError(404, "NOT_FOUND"), { kind: "unavailable", canRetry: false }],
    [new ApiError(401, "AUTH_REQUIRED"), { kind: "auth", canRetry: false }],
    [new ApiError(403, "KIDS_BEDTIME"), { kind: "kids", code: "KIDS_BEDTIME", canRetry: false }],
    [new ApiError(500, "BROKEN"), { kind: "start", code: "BROKEN", canRetry: true }],
  ])("fails with %s", async (failure, error) => {
    const { watch, shown } = setUp(failure);
    await watch();
    expect(shown("status", "error")).toEqual(["error", error]);
  });

  it("is forgotten once the viewer has left, and its session closed", async () => {
    const { model, service, stops, shown } = setUp();
    const started = model.start(FILM);
    service.delay = model.leave;
    await started;
    expect([shown("status"), stops]).toEqual([["idle"], [["s1"]]]);
  });
});

describe("a retry", () => {
  it("starts where the first start was asked to when the stream never began", async () => {
    const { model, service, fake } = setUp(new ApiError(500, "BROKEN"));
    await model.start(FILM, { startSec: 70 });
    service.answer = film({ resumeSec: 500 });
    await model.retry();
    expect(fake().state.position).toBe(70);
  });

  it("goes on where the stream broke, however near the end", async () => {
    const { model, fake, watch, stops } = setUp();
    await watch(3595);
    fake().emitError("PLAYBACK");
    await model.retry();
    expect([fake().state.position, stops]).toEqual([3595, [["s1", 3595]]]);
  });
});

describe("seeking", () => {
  it("adds quick presses up while paused", async () => {
    const { model, timers, fake, watch, shown } = setUp();
    await watch(100);
    model.pause();
    for (const positionSec of [110, 120, 130]) {
      timers.advance(900);
      model.seekForward10();
      expect(shown("positionSec")).toEqual([positionSec]);
    }
    timers.advance(1000);
    fake().emitEngineTime(130);
    model.seekBack10();
    model.seekTo(9999);
    expect(fake().state.position).toBe(3599);
  });

  it("waits for the stream before it takes another", async () => {
    const { model, fake, watch, land, shown } = setUp();
    await watch(100);
    const seeks: number[] = [];
    fake().engine.seek = (sec) => void seeks.push(sec);
    model.seekTo(500);
    model.seekTo(900);
    expect([seeks, ...shown("status", "positionSec")]).toEqual([[500], "buffering", 500]);
    fake().emitEngineTime(101);
    expect(shown("positionSec")).toEqual([500]);
    land(500);
    expect(shown("status")).toEqual(["playing"]);
  });
});

describe("breaks in the stream", () => {
  const adBreak = (id: string, startSec: number, skippable: boolean): ServerAdBreak => ({
    id,
    startSec,
    durationSec: 60,
    adCount: 2,
    skippable,
    slate: false,
  });
  const withBreaks = (skippable: boolean) =>
    film({ ads: { mode: "ssai", breaks: [adBreak("b", 300, skippable)], personalised: false } });

  it("play before a seek across them goes on, and only once", async () => {
    const { model, fake, watch, land, shown } = setUp(withBreaks(false));
    await watch(100);
    model.seekTo(900);
    expect(fake().state.position).toBe(300);
    land(300);
    expect(shown("ad")).toMatchObject([{ ad: 1, count: 2 }]);
    const seek = vi.spyOn(fake().engine, "seek");
    model.seekTo(700);
    expect(seek).not.toHaveBeenCalled();
    fake().emitEngineTime(359.9);
    fake().emitEngineTime(360);
    expect(fake().state.position).toBe(760);
    land(760);
    model.seekTo(290);
    land(290);
    fake().emitEngineTime(301);
    expect([fake().state.position, ...shown("ad")]).toEqual([360, null]);
  });

  it("are skipped where that is allowed, and reported", async () => {
    const { model, fake, watch, shown } = setUp(withBreaks(true));
    await watch(299.9);
    fake().emitEngineTime(301);
    fake().emitEngineTime(331);
    model.skipAd();
    fake().emitEngineTime(361);
    expect(fake().state.position).toBe(361);
    const names = (shown("adEvents")[0] as PlaybackSnapshot["adEvents"])?.map(({ name }) => name);
    expect(names).toEqual([
      "ad_break_start",
      "ad_start",
      "ad_complete",
      "ad_start",
      "ad_skip",
      "ad_break_end",
    ]);
  });
});

it("requests and plays the device's own ads as it is told to", async () => {
  const { fetch, takenBeacons } = createAdServer({ tag: vast(inline("a", { skipOffset: "00:00:05" })) });
  const config: CsaiConfig = {
    fetch,
    platform: "android_tv",
    tags: { vastPrerollUrl: "http://ads/tag" },
    timeoutMs: 2000,
    skipEnabled: true,
  };
  const csai = vi.fn(() => config);
  const ads = { mode: "csai", breaks: [], csai: LOCAL_CSAI_SETTINGS, personalised: true } as const;
  const { model, timers, fake, shown } = setUp(film({ ads }), {
    csai,
    prerollCap: createPrerollCap({ now: () => timers.now() }),
  });
  await model.start(FILM);
  expect(csai).toHaveBeenCalledWith({ personalised: true });
  expect(shown("ad", "canSkipAd")).toMatchObject([{ kind: "ad", ad: 1, count: 1 }, false]);
  fake().adProgress(6);
  model.skipAd();
  fake().adComplete();
  await settled();
  expect(shown("status", "ad")).toEqual(["playing", null]);
  expect(takenBeacons()).toEqual(["a/impression", "a/start", "a/skip"]);

  // A seek across a break within the content goes on after it.
  fake().emitEngineTime(10, 3600);
  model.seekTo(1000);
  expect(fake().state.position).toBe(900);
});

describe("the end", () => {
  const next = { episodeId: "e2", number: 2, name: "Two", countdownSec: 2 };

  it("counts down to the next episode", async () => {
    const { fake, watch, timers, shown, heard, stops } = setUp(film({ next }));
    await watch(3599);
    fake().emitEnded();
    await settled();
    expect(shown("status", "next")).toMatchObject(["ended", { phase: "counting", left: 2 }]);
    expect(stops).toEqual([["s1", 3600]]);
    timers.advance(2000);
    expect(heard).toEqual([
      [
        { kind: "episode", episodeId: "e2", number: 2, name: "Two" },
        { auto: true, chain: 1 },
      ],
    ]);
  });

  it("asks after three in a row, and goes back before the credits", async () => {
    const credits = film({ next, markers: { creditsStart: 3000 } });
    const { model, fake, watch, shown, land } = setUp(credits, { chain: 3 });
    await watch(3001);
    expect(shown("next")).toMatchObject([{ phase: "still-watching" }]);
    model.seekTo(100);
    land(100);
    expect([fake().state.position, ...shown("next")]).toMatchObject([100.6, { phase: "off" }]);
  });

  it("is none when it comes at once", async () => {
    const { model, fake, shown } = setUp(film({ next }));
    await model.start(FILM);
    fake().emitEngineTime(0.5);
    fake().emitEnded();
    expect(shown("status", "replay", "next")).toEqual(["ended", true, { phase: "off" }]);
  });
});

it("loads a stream again that stands still, then fails", async () => {
  const { fake, watch, timers, shown } = setUp();
  await watch(100);
  fake().engine.pause();
  for (const status of ["buffering", "error"]) {
    timers.advance(STALL_RETRY_MS);
    await settled();
    fake().engine.pause();
    expect(shown("status")).toEqual([status]);
  }
  expect(shown("error", "positionSec")).toMatchObject([{ code: "PLAYBACK_STALLED" }, 100]);
});

it("stops for other screens and kids rules", async () => {
  const { model, service, watch, shown, heard } = setUp();
  await watch(100);
  service.beat = new ApiError(410, "SESSION_ENDED");
  model.pause();
  await settled();
  expect(shown("status", "error")).toEqual(["error", { kind: "elsewhere", canRetry: true }]);
  await model.retry();
  service.beat = new ApiError(403, "KIDS_LIMIT");
  model.pause();
  await settled();
  expect([shown("error"), heard]).toEqual([
    [{ kind: "kids", code: "KIDS_LIMIT", canRetry: false }],
    [["KIDS_LIMIT"]],
  ]);
});

it("follows a live stream from where it was joined", async () => {
  const { model, timers, fake, shown, land } = setUp();
  await model.start(NEWS);
  timers.advance(100_000);
  fake().emitEngineTime(40);
  expect(shown("live", "liveState")).toEqual([true, { behindSec: 60, atEdge: false, canStartOver: true }]);
  model.goLive();
  expect(fake().state.position).toBe(100);
  land(100);
  model.startOver();
  expect(fake().state.position).toBe(-600);
});

it("raises the volume aloud and lowers it in silence", async () => {
  const { model, shown } = setUp(film(), { initialVolume: 0.3, initialMuted: true });
  model.volumeDown();
  expect(shown("volume", "muted")).toEqual([0.2, true]);
  model.dispatch("volumeUp");
  expect(shown("volume", "muted")).toEqual([0.3, false]);
});

it("keeps the viewer's tracks with the engine's", async () => {
  const track = (id: string, language: string, role: "main" | "subtitle") => ({
    id,
    label: id,
    language,
    role,
  });
  const tracks = { audio: [track("en", "en", "main")], text: [track("ar", "ar", "subtitle")] };
  const saved: unknown[] = [];
  const { model, fake, watch, shown } = setUp(film({ tracks }), {
    trackPrefs: { load: async () => ({}), save: async (...choice) => void saved.push(choice) },
    profileId: "p1",
  });
  await watch();
  fake().setTracks([{ language: "en" }], [{ language: "ar" }]);
  model.selectText("unknown");
  model.toggleSubtitles();
  expect([fake().state.selectedText, ...shown("audio", "text")]).toEqual([{ language: "ar" }, "en", "ar"]);
  model.toggleSubtitles();
  expect([fake().state.selectedText, saved]).toEqual([
    null,
    [
      ["p1", { text: "ar" }],
      ["p1", { text: null }],
    ],
  ]);
});
