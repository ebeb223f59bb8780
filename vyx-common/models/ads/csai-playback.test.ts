import { describe, expect, it } from "vitest";
import { createFakePlayerEngine, createFakeTimers } from "../memory-ports";
import { AD_OVERRUN_SEC, MAX_UNDECLARED_AD_SEC } from "./ad-on-show";
import { createAdServer, inline, settled, vast } from "./ad-server.fixture";
import type { CsaiConfig, CsaiPlaybackOptions } from "./csai-config";
import { createCsaiPlayback } from "./csai-playback";
import { createPrerollCap } from "./preroll-cap";

const TIMEOUT_MS = 2000;
const TAGS = { vastPrerollUrl: "http://ads/tag" };

interface SetUp extends Partial<Omit<CsaiPlaybackOptions, "config">> {
  answers?: Parameters<typeof createAdServer>[0];
  config?: Partial<CsaiConfig>;
}

/** A playback over the fake engine, and everything that it says. */
function setUp({ answers = { tag: vast(inline("a")) }, config, ...options }: SetUp = {}) {
  const server = createAdServer(answers);
  const timers = createFakeTimers();
  const log: string[] = [];
  const fake = createFakePlayerEngine({ onAdEvent: (event) => ads.onAdEvent(event) });
  fake.state.autoStartAds = false;
  const ads = createCsaiPlayback({
    config: {
      fetch: server.fetch,
      platform: "android_tv",
      tags: TAGS,
      timeoutMs: TIMEOUT_MS,
      skipEnabled: true,
      ...config,
    },
    settings: { prerollEnabled: true, maxMidrollAds: 2 },
    personalised: false,
    engine: fake.engine,
    timers,
    durationSec: 2000,
    onState: (ad, canSkip) =>
      log.push(ad?.kind === "ad" ? `${ad.ad}/${ad.count} ${ad.remainingSec}${canSkip ? " skip" : ""}` : "-"),
    onAdReport: ({ name, position, adIndex, podSize }) =>
      log.push(`${name} ${position} ${adIndex}/${podSize}`),
    onBreakDone: (id) => log.push(`done ${id}`),
    ...options,
  });
  const taken = () => log.splice(0);

  /** Content runs, and the ads before it are over. */
  async function playContent() {
    await ads.prepare();
    await fake.engine.play();
    while (fake.state.ad) {
      fake.adFirstFrame();
      fake.adComplete();
    }
    await settled();
    taken();
    server.takenBeacons();
  }
  return { ...server, ...fake, timers, ads, taken, playContent };
}

describe("before the content", () => {
  it("plays its ads, and tells of each step once", async () => {
    const answers = {
      tag: vast(inline("a", { sequence: 1, skipOffset: "00:00:05" }), inline("b", { sequence: 2 })),
    };
    const { ads, engine, adFirstFrame, adProgress, adComplete, taken, takenBeacons, state } = setUp({
      answers,
    });
    const preparing = ads.prepare();
    expect(ads.inBreak()).toBe(true);
    await preparing;
    expect([...state.adBreaks.keys()]).toEqual(["midroll-900", "midroll-1800", "postroll", "preroll"]);
    await engine.play();
    adFirstFrame();
    expect(taken()).toEqual(["1/2 30", "ad_break_start pre 1/2", "ad_start pre 1/2"]);
    adProgress(7.5);
    adProgress(8);
    expect([taken(), ads.canSkip()]).toEqual([["1/2 23 skip", "1/2 22 skip"], true]);
    adProgress(30);
    adComplete();
    adFirstFrame();
    adProgress(6);
    expect(taken()).toEqual(["1/2 0 skip", "ad_complete pre 1/2", "2/2 30", "ad_start pre 2/2", "2/2 24"]);
    ads.skip();
    adComplete();
    expect(taken()).toEqual(["ad_complete pre 2/2", "-", "ad_break_end pre 2/2", "done preroll"]);
    await settled();
    expect(takenBeacons()).toEqual([
      ...["impression", "start", "firstQuartile", "midpoint", "thirdQuartile", "complete"].map(
        (event) => `a/${event}`,
      ),
      ...["b/impression", "b/start", "b/complete"],
    ]);
    expect(ads.inBreak()).toBe(false);
  });

  it.each([
    ["has none", vast(), []],
    ["fails", 500, ["ad_error pre 0/0"]],
  ])("goes on when the ad server %s", async (_, answer, reports) => {
    const { ads, taken, engine, state } = setUp({ answers: { tag: answer } });
    await ads.prepare();
    expect(taken()).toEqual([...reports, "-", "done preroll"]);
    await engine.play();
    expect([state.held, ads.inBreak()]).toEqual([null, false]);
  });

  it("goes on when ads are too late to load or to show", async () => {
    const slow = setUp({ answers: { tag: "silent" } });
    const preparing = slow.ads.prepare();
    await settled();
    slow.timers.advance(TIMEOUT_MS);
    await preparing;
    expect(slow.taken()).toEqual(["ad_timeout pre 0/0", "-", "done preroll"]);

    const dark = setUp();
    await dark.ads.prepare();
    await dark.engine.play();
    dark.timers.advance(TIMEOUT_MS);
    expect(dark.taken()).toEqual(["ad_timeout pre 1/1", "-", "done preroll"]);
    expect([dark.state.held, dark.ads.inBreak()]).toEqual([null, false]);
    dark.ads.onAdEvent({ type: "adStart", breakId: "preroll", index: 0 });
    await settled();
    expect([dark.taken(), dark.beacons, dark.ads.inBreak()]).toEqual([[], ["a/error/402"], false]);
  });

  it.each([
    ["longer than it says", "00:00:10", 979, 10 + AD_OVERRUN_SEC],
    ["on, and never says how long", "", Number.POSITIVE_INFINITY, MAX_UNDECLARED_AD_SEC],
  ])("gives way to the film when an ad runs %s", async (_, duration, streamSec, endSec) => {
    const { ads, engine, adFirstFrame, adProgress, taken, takenBeacons, state } = setUp({
      answers: { tag: vast(inline("a", { duration })) },
    });
    await ads.prepare();
    await engine.play();
    adFirstFrame();
    for (let sec = 0.5; sec <= endSec; sec += 0.5) adProgress(sec, streamSec);
    expect(taken().at(-1)).toBe("1/1 0");
    adProgress(endSec + 0.5, streamSec);
    expect(taken()).toEqual(["ad_error pre 1/1", "-", "-", "ad_break_end pre 1/1", "done preroll"]);
    await settled();
    expect([state.held, takenBeacons().at(-1)]).toEqual([null, "a/error/202"]);
  });

  it("gives way when the ad is a live stream, too", async () => {
    const { ads, engine, adFirstFrame, adProgress, state } = setUp();
    await ads.prepare();
    await engine.play();
    adFirstFrame();
    // Android counts from the start of a window that moves on with every segment.
    for (let sec = 0; sec < 40; sec += 0.5) adProgress(100 + (sec % 6), 120);
    expect(state.held).toBeNull();
  });

  it("doesn't wait for a device that never says who it is", async () => {
    const { ads, timers, requests } = setUp({ config: { macros: () => new Promise(() => {}) } });
    const preparing = ads.prepare();
    timers.advance(TIMEOUT_MS);
    await preparing;
    expect(requests).toEqual(["tag"]);
  });

  it("spares viewers who let episodes follow each other", async () => {
    const prerollCap = createPrerollCap(createFakeTimers());
    const first = setUp({ prerollCap, autoplayed: true });
    await first.playContent();
    const second = setUp({ prerollCap, autoplayed: true });
    await second.ads.prepare();
    expect([first.state.adBreaks.size, second.requests]).toEqual([3, []]);
    expect(second.ads.inBreak()).toBe(false);
  });
});

describe("within the content", () => {
  const POD = vast(...["a", "b", "c"].map((id, index) => inline(id, { sequence: index + 1 })));

  it("loads a break when it is due, with as many ads as there may be", async () => {
    const { ads, playContent, emitEngineTime, adFirstFrame, adComplete, taken } = setUp({
      answers: { tag: POD },
    });
    await playContent();
    emitEngineTime(901);
    expect(ads.inBreak()).toBe(true);
    await settled();
    adFirstFrame();
    adComplete();
    adFirstFrame();
    adComplete();
    expect(taken()).toEqual([
      ...["1/2 30", "ad_break_start mid 1/2", "ad_start mid 1/2", "ad_complete mid 1/2"],
      ...["2/2 30", "ad_start mid 2/2", "ad_complete mid 2/2"],
      ...["-", "ad_break_end mid 2/2", "done midroll-900"],
    ]);
    ads.onAdEvent({ type: "due", breakId: "midroll-900" });
    expect(taken()).toEqual([]);
  });

  it("loads ahead for a player that tells the time", async () => {
    let hasAds = true;
    const answers = { tag: () => (hasAds ? POD : ("silent" as const)) };
    const { ads, playContent, requests, timers, taken, state, emitEngineTime } = setUp({ answers });
    await playContent();
    ads.contentTime(884, 2000);
    expect(requests).toHaveLength(1);
    ads.contentTime(885, 2000);
    await settled();
    expect([requests.length, state.adBreaks.get("midroll-900")?.ads?.length]).toEqual([2, 2]);
    timers.advance(10 * TIMEOUT_MS);
    expect(taken()).toEqual([]);
    ads.contentTime(899.8, 2000);
    timers.advance(TIMEOUT_MS);
    expect(taken()).toEqual(["ad_timeout mid 1/2", "-", "done midroll-900"]);

    hasAds = false;
    ads.contentTime(1790, 2000);
    emitEngineTime(1800);
    timers.advance(TIMEOUT_MS);
    expect(taken()).toEqual(["ad_timeout mid 0/0", "-", "done midroll-1800"]);
    expect(state.held).toBeNull();
  });

  it("plans its breaks as soon as its length is known", async () => {
    const { ads, playContent, state } = setUp({ durationSec: undefined });
    await playContent();
    expect([...state.adBreaks.keys()]).toEqual(["postroll"]);
    ads.contentTime(1, Number.POSITIVE_INFINITY);
    ads.contentTime(2, 1100);
    ads.contentTime(3, 2000);
    expect([...state.adBreaks.keys()]).toEqual(["postroll", "midroll-900"]);
    expect(ads.seekThrough(3, 1000)).toBe(900);
  });

  it("goes on after an ad that breaks, and drops a break whose first ad never shows", async () => {
    const { playContent, emitEngineTime, adFirstFrame, adFail, taken, takenBeacons, state } = setUp({
      answers: { tag: POD },
    });
    await playContent();
    emitEngineTime(900);
    await settled();
    adFirstFrame();
    taken();
    adFail();
    adFail();
    expect(taken()).toEqual([
      ...["ad_error mid 1/2", "-", "ad_error mid 2/2", "-"],
      ...["-", "ad_break_end mid 1/2", "done midroll-900"],
    ]);
    emitEngineTime(1800);
    await settled();
    takenBeacons();
    adFail();
    await settled();
    expect(taken()).toEqual(["ad_error mid 1/2", "-", "done midroll-1800"]);
    expect([state.held, takenBeacons()]).toEqual([null, ["a/error/405"]]);
  });
});

it("follows the ad server's schedule", async () => {
  const vmap = (time: string) =>
    `<VMAP><AdBreak timeOffset="${time}" breakId="own"><AdSource><VASTAdData>${vast(inline("a"))}</VASTAdData></AdSource></AdBreak></VMAP>`;
  const config = { tags: { vmapUrl: "http://ads/schedule" } };
  const { ads, state } = setUp({ config, answers: { schedule: vmap("50%") } });
  await ads.prepare();
  expect([...state.adBreaks.values()]).toEqual([{ id: "own", position: 1000 }]);

  const broken = setUp({ config, answers: { schedule: 500 } });
  await broken.ads.prepare();
  expect([broken.taken(), broken.ads.inBreak()]).toEqual([["ad_error pre 0/0"], false]);
});

it("says and does nothing any more once it is closed", async () => {
  const { ads, engine, adFirstFrame, taken, timers, state } = setUp();
  await ads.prepare();
  await engine.play();
  ads.close();
  adFirstFrame();
  timers.advance(TIMEOUT_MS);
  await settled();
  expect([taken(), ads.inBreak(), state.held, timers.pending()]).toEqual([[], false, "preroll", 0]);
});
