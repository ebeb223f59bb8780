import { expect, it } from "vitest";
import { createPrerollCap } from "vyx-common/models/ads";
import { createFakePlayerEngine, createFakeTimers } from "vyx-common/models/memory-ports";
import type { AdPlan } from "vyx-common/models/playback";
import { createAdServer, inline, settled, vast } from "../../../vyx-common/models/ads/ad-server.fixture";
import { type ScreenCsaiOptions, startScreenCsai } from "./screen-csai";

const PLAN: AdPlan = {
  mode: "csai",
  breaks: [],
  csai: { prerollEnabled: true, maxMidrollAds: 1 },
  personalised: false,
};

const { fetch } = createAdServer({ tag: vast(inline("a")) });
const config = {
  fetch,
  platform: "android_tv",
  tags: { vastPrerollUrl: "http://ads/tag" },
  timeoutMs: 2000,
  skipEnabled: true,
} as const;

function setUp(more: Partial<ScreenCsaiOptions> = {}) {
  const timers = createFakeTimers();
  const prerollCap = createPrerollCap(timers);
  const sought: number[] = [];
  const fake = createFakePlayerEngine({
    onAdEvent: (event) => ads?.onAdEvent(event),
    onPlayingChange: (playing) => ads?.watching(playing),
  });
  const ads = startScreenCsai({
    ads: PLAN,
    engineKind: "native",
    engine: fake.engine,
    rules: { ads: true, skip: true, csai: () => config },
    timers,
    resumeSec: 0,
    durationSec: 4000,
    prerollCap,
    onState() {},
    onSeek: (toSec) => sought.push(toSec),
    ...more,
  });
  return { ...fake, timers, prerollCap, sought, ads };
}

function playing(more?: Partial<ScreenCsaiOptions>) {
  const { ads, ...rest } = setUp(more);
  if (!ads) throw new Error("No ads");
  return { ...rest, ads };
}

it.each<[string, Partial<ScreenCsaiOptions>]>([
  ["the player can't", { engineKind: "standard" }],
  ["they are part of the stream", { ads: { ...PLAN, mode: "ssai" } }],
  ["the service says nothing of them", { ads: { ...PLAN, csai: undefined } }],
  ["they are switched off", { rules: { ads: false, skip: false, csai: () => undefined } }],
])("plays no ads where %s", (_, more) => {
  expect(setUp(more).ads).toBeUndefined();
});

it("leads a seek through a break, and on to where it was meant to go", async () => {
  const { ads, engine, adComplete, emitEngineTime, state, sought } = playing();
  const preparing = ads.prepare();
  expect(ads.inBreak()).toBe(true);
  await preparing;
  await engine.play();
  adComplete();
  expect(ads.inBreak()).toBe(false);

  expect(ads.seek(10, 2000)).toBe(1800);
  expect(ads.seek(10, 300)).toBe(300);
  engine.seek(300);
  emitEngineTime(900);
  await settled();
  adComplete();
  expect([sought, state.position]).toEqual([[], 900]);

  engine.seek(ads.seek(900, 2000));
  await settled();
  expect([ads.inBreak(), state.position, ads.wantedSec()]).toEqual([true, 1800, 2000]);
  adComplete();
  expect([sought, state.position, ads.wantedSec()]).toEqual([[2000], 2000, undefined]);
});

it("counts what is watched without the ads, until the player closes", async () => {
  const { ads, engine, timers, prerollCap, adComplete, emitEngineTime } = playing();
  await ads.prepare();
  await engine.play();
  timers.advance(15_000);
  adComplete();
  timers.advance(60_000);
  emitEngineTime(900);
  await settled();
  timers.advance(15_000);
  expect(prerollCap.watchedMs()).toBe(60_000);
  adComplete();
  timers.advance(1000);
  ads.close();
  timers.advance(60_000);
  expect(prerollCap.watchedMs()).toBe(61_000);
});
