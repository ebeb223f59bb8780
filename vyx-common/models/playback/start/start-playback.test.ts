import "../../../brand/pandovira";
import { describe, expect, it } from "vitest";
import type { ConnectionState } from "../../availability";
import type { ContentRelease, TitleStream, Viewer } from "../../content";
import { both, emptyRelease, film } from "../../content/release.fixture";
import { createFakeTimers } from "../../memory-ports";
import { createListeners } from "../../ports";
import { ApiError } from "../../service";
import { type LiveDescriptor, NO_ADS, type PlaybackDescriptor } from "../playback-descriptor";
import { heldStart } from "./held-start";
import { LOCAL_CSAI_SETTINGS } from "./local-ads";
import {
  AD_DECISION_MS,
  API_PROBE_MS,
  type LocalAds,
  type PlaybackStartContext,
  startPlayback,
} from "./start-playback";

const NOW = Date.parse("2026-03-01T20:00:00Z");
const stream: TitleStream = { hls: "film.m3u8" };
const episode = { series: "show", season: 2, num: 3, name: both("Three"), sec: 1500, stream };
const channel = { num: 4, name: both("News"), kids: false, art: {}, restricted: false, stream };

const release = emptyRelease({
  titles: {
    film: film("Film", { min: 90, stream }),
    short: film("Short", { min: 0, stream, ads: false }),
    locked: film("Locked", { restricted: true, stream }),
    dry: film("Dry"),
    old: film("Old", { stream, until: "2026-02-01T00:00:00Z" }),
    grown: film("Grown", { stream, mat: 4 }),
    cartoon: film("Cartoon", { stream, mat: 0, kids: true }),
    show: film("Show", { kind: "series", mat: 3 }),
    dark: film("Dark", { kind: "series", restricted: true }),
  },
  episodes: {
    e3: episode,
    expired: { ...episode, until: "2026-02-01T00:00:00Z" },
    orphan: { ...episode, series: "missing" },
    hidden: { ...episode, series: "dark" },
    // Never found: the title of the same id has no stream.
    dry: episode,
  },
  channels: {
    news: channel,
    closed: { ...channel, availability: [{ from: "2026-03-02T00:00:00Z" }] },
    paid: { ...channel, restricted: true },
  },
} as Partial<ContentRelease>);

const viewer = (more: Partial<Viewer>): Viewer => ({
  audience: "adult",
  deviceClass: "tv",
  platform: "androidtv",
  lang: "en",
  ...more,
});

const title = (titleId: string) => ({ kind: "title", titleId }) as const;

describe("a start out of the held release", () => {
  const held = (id: string, who?: Viewer, locale?: "ar") => {
    const start = heldStart(title(id), release, { now: NOW, viewer: who, locale, resumeSec: () => 70 });
    return start?.kind === "title" ? start.descriptor : undefined;
  };

  it("names what plays", () => {
    expect(held("film", undefined, "ar")).toEqual({
      sessionId: "",
      titleId: "film",
      title: "ع Film",
      durationSec: 5400,
      resumeSec: 70,
      streamUrl: "film.m3u8",
      heartbeatSec: 300,
      ads: NO_ADS,
    });
    expect(held("short")).not.toHaveProperty("durationSec");
    expect(held("e3")).toMatchObject({
      titleId: "show",
      episodeId: "e3",
      title: "Show",
      seasonNumber: 2,
      episodeNumber: 3,
      durationSec: 1500,
    });
  });

  it.each(["locked", "dry", "old", "expired", "orphan", "hidden", "constructor"])("has none for %s", (id) =>
    expect(held(id)).toBeUndefined(),
  );

  it("keeps the viewer's rules, for an episode those of its series", () => {
    const child = viewer({ audience: "kids-5-8", maxMaturityRank: 1 });
    expect([held("cartoon", child), held("film", child)].map(Boolean)).toEqual([true, false]);
    const careful = viewer({ maxMaturityRank: 2, blocked: ["film"] });
    expect([held("film", careful), held("grown", careful), held("e3", careful)]).toEqual([
      undefined,
      undefined,
      undefined,
    ]);
  });

  it("opens channels within their times", () => {
    const live = (channelId: string) => heldStart({ kind: "live", channelId }, release, { now: NOW });
    expect(live("news")).toMatchObject({ kind: "live", live: { name: "News", mode: "live", sessionId: "" } });
    expect([live("closed"), live("paid"), live("none")]).toEqual([undefined, undefined, undefined]);
  });
});

type Availability = NonNullable<PlaybackStartContext["availability"]>;

const service = (status: "up" | "down" | "unknown", more: Partial<Availability> = {}): Availability => ({
  connection: () => "online",
  capability: () => status,
  featureState: () => ({ state: "available" }),
  ...more,
});

const signed = { sessionId: "s1", titleId: "film" } as PlaybackDescriptor;

function setUp(more: Partial<PlaybackStartContext> = {}, failure?: unknown) {
  const timers = createFakeTimers(NOW);
  const answer = async <T>(value: T) => {
    if (failure) throw failure;
    return value;
  };
  const context: PlaybackStartContext = {
    item: title("film"),
    api: {
      startPlayback: () => answer(signed),
      startLivePlayback: () => answer({ sessionId: "s2" } as LiveDescriptor),
    },
    timers,
    release,
    ...more,
  };
  return { timers, start: startPlayback(context) };
}

const session = { signedIn: true };

describe("the way to start", () => {
  it.each<[string, Partial<PlaybackStartContext>, unknown, object]>([
    ["a guest out of the release", {}, undefined, { path: "held" }],
    ["a guest at the service for what it lacks", { item: title("dry") }, undefined, { path: "signed" }],
    ["a signed-in viewer at the service", { session }, undefined, { ok: true, path: "signed" }],
    [
      "out of the release while the service is down",
      { session, availability: service("down") },
      undefined,
      { path: "held" },
    ],
    ["out of the release without an answer", { session }, new ApiError(503, "MAINTENANCE"), { path: "held" }],
    [
      "nowhere at a child's bedtime while the service can't decide",
      { session, kidsStop: () => "KIDS_BEDTIME" },
      new ApiError(503, "MAINTENANCE"),
      { ok: false, path: "held", err: { status: 403, code: "KIDS_BEDTIME" } },
    ],
    [
      "nowhere when the service refuses",
      { session },
      new ApiError(404, "NOT_FOUND"),
      { ok: false, path: "signed" },
    ],
    [
      "nowhere without service and release",
      { session, release: null },
      new TypeError("x"),
      {
        ok: false,
        path: "unavailable",
        state: { state: "unavailable", messageKey: "unavailable.playbackStart" },
      },
    ],
  ])("is %s", async (_, context, failure, result) => {
    expect(await setUp(context, failure).start).toMatchObject(result);
  });
});

it("is judged by the device's clock where the caller names none", async () => {
  const timers = { after: createFakeTimers().after };
  expect(await setUp({ timers }).start).toMatchObject({ ok: true, path: "held" });
  expect(["film", "old"].map((id) => heldStart(title(id), release, {}) !== undefined)).toEqual([true, false]);
});

it("waits for a silent service no longer than until that is known, and ends the session that comes late", async () => {
  let connection: ConnectionState = "online";
  const changes = createListeners();
  const respond: ((descriptor: PlaybackDescriptor) => void)[] = [];
  const ended: Promise<string>[] = [];
  const context = {
    session,
    availability: service("up", { connection: () => connection, subscribe: changes.add }),
    api: {
      startPlayback: () => new Promise<PlaybackDescriptor>((resolve) => respond.push(resolve)),
      startLivePlayback: () => Promise.reject(new Error("No channel was asked for")),
    },
    endLate: (sessionId: Promise<string>) => void ended.push(sessionId),
  };
  const held = setUp(context).start;
  const missing = setUp({ ...context, item: title("new") }).start;
  changes.emit();
  connection = "service-unavailable";
  changes.emit();
  expect(await held).toMatchObject({ ok: true, path: "held" });
  for (const arrive of respond) arrive(signed);
  expect(await missing).toMatchObject({ ok: true, path: "signed" });
  expect(await Promise.all(ended)).toEqual(["s1"]);
});

describe("the ads of a start without the service", () => {
  const localAds: LocalAds = {
    values: { ads_enabled: true, ads_enabled_android_tv: true },
    platform: "android_tv",
    engine: "native",
    adConsent: "granted",
    audience: "signed-out",
  };
  const csai = { mode: "csai", breaks: [], csai: LOCAL_CSAI_SETTINGS, personalised: true };

  async function adsOf(more: Partial<PlaybackStartContext>, waitMs = 0) {
    const { timers, start } = setUp({ localAds, ...more });
    await new Promise((resolve) => setTimeout(resolve));
    timers.advance(waitMs);
    const result = await start;
    expect(timers.pending()).toBe(0);
    return result.ok && result.start.kind === "title" ? result.start.descriptor.ads : undefined;
  }

  it("are the device's own while the service can't have a say", async () => {
    expect(await adsOf({ availability: service("down") })).toEqual(csai);
    expect(await adsOf({ localAds: { ...localAds, noApi: true } })).toEqual(csai);
    const silent = service("unknown", { beforeAction: () => ({ state: "available" }) });
    expect(await adsOf({ availability: silent }, API_PROBE_MS)).toEqual(csai);
    const withoutConsent = { ...localAds, adConsent: "not-granted" } as const;
    expect(await adsOf({ availability: service("down"), localAds: withoutConsent })).toEqual({
      ...csai,
      personalised: false,
    });
  });

  it("are none while the service is up, for children and where they are forbidden", async () => {
    const answering = service("unknown", {
      beforeAction(_, emit) {
        emit?.({ state: "available" });
        return { state: "available" };
      },
    });
    const down = { availability: service("down") };
    expect(await adsOf({ availability: service("up") })).toEqual(NO_ADS);
    expect(await adsOf({ availability: answering })).toEqual(NO_ADS);
    expect(await adsOf({ ...down, session })).toEqual(NO_ADS);
    expect(await adsOf({ ...down, item: title("short") })).toEqual(NO_ADS);
    expect(await adsOf({ ...down, item: title("cartoon") })).toEqual(NO_ADS);
    expect(await adsOf({ ...down, localAds: { ...localAds, audience: "kids-5-8" } })).toEqual(NO_ADS);
    expect(await adsOf({ ...down, localAds: { ...localAds, engine: "standard" } })).toEqual(NO_ADS);
  });

  it("are a decider's breaks when it is quick enough", async () => {
    const breaks = [{ id: "b", startSec: 0, durationSec: 10, adCount: 1, skippable: false, slate: false }];
    const up = { availability: service("up") };
    expect(await adsOf({ ...up, decideAds: async () => breaks })).toMatchObject({ mode: "ssai", breaks });
    expect(await adsOf({ ...up, decideAds: () => Promise.reject(new Error("x")) })).toEqual(NO_ADS);
    expect(await adsOf({ ...up, decideAds: () => new Promise(() => {}) }, AD_DECISION_MS)).toEqual(NO_ADS);
  });
});
