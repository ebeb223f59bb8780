import { describe, expect, it } from "vitest";
import { createFakeTimers } from "../memory-ports";
import { createAdDeadline } from "./ad-deadline";
import { createAdLoader } from "./ad-loader";
import { createAdServer, inline, settled, vast, wrapper } from "./ad-server.fixture";
import { tagSource } from "./csai-breaks";
import type { BreakLoadResult } from "./loaded-ad";
import { MAX_AD_FETCHES, MAX_ERROR_BEACONS } from "./vast-resolver";
import type { BreakSource } from "./vmap";

const TIMEOUT_MS = 2000;
const tag = (path: string) => tagSource(`http://ads/${path}`);

function setUp(answers: Parameters<typeof createAdServer>[0]) {
  const server = createAdServer(answers);
  const timers = createFakeTimers();
  const deadline = createAdDeadline(timers, TIMEOUT_MS);
  const loader = createAdLoader({
    fetch: server.fetch,
    timers,
    platform: "android_tv",
    personalised: false,
    random: () => 0,
  });
  const load = async (sources: BreakSource[], fallback?: BreakSource[]) => {
    const result = await loader.loadBreak({ sources, fallback }, deadline);
    await settled();
    return result;
  };
  return { ...server, timers, deadline, loader, load };
}

const idsOf = (result: BreakLoadResult) =>
  result.status === "ads" ? result.ads.map(({ id }) => id) : result;

/** Wrappers from "w1" on, each of which leads to the next, and an ad behind them. */
const chainOf = (length: number) =>
  Object.fromEntries([
    ...Array.from({ length }, (_, index) => {
      const next = index + 2 > length ? "ad" : `w${index + 2}`;
      return [`w${index + 1}`, vast(wrapper(`w${index + 1}`, `http://ads/${next}`))];
    }),
    ["ad", vast(inline("ad"))],
  ]);

it("no longer requests personalised ads, nor names the device, once the viewer refuses them", async () => {
  const urls: string[] = [];
  let agreed = true;
  const timers = createFakeTimers();
  const loader = createAdLoader({
    async fetch(url) {
      urls.push(url);
      return { ok: true, text: async () => vast(inline("ad")) };
    },
    timers,
    platform: "android_tv",
    personalised: true,
    agrees: () => agreed,
    macros: { deviceId: "tv-1" },
    random: () => 0,
  });
  const load = () =>
    loader.loadBreak({ sources: [tag("ad?device={{DEVICE_ID}}")] }, createAdDeadline(timers, TIMEOUT_MS));
  await load();
  agreed = false;
  await load();
  expect(urls).toEqual([
    "http://ads/ad?device=tv-1&correlator=1",
    "http://ads/ad?device=&correlator=1&npa=1",
  ]);
});

describe("wrappers", () => {
  it("are followed five deep, and all of them hear of the ad", async () => {
    const { load, deadline } = setUp(chainOf(5));
    const result = await load([tag("w1")]);
    expect(result).toMatchObject({ status: "ads", ads: [{ id: "ad", durationSec: 30 }] });
    if (result.status === "ads") {
      const heard = result.ads[0]?.tracking.impression.map((url) => url.split("/")[3]);
      expect(heard).toEqual(["w1", "w2", "w3", "w4", "w5", "ad"]);
    }
    expect(deadline.state()).toBe("running");
  });

  it("are given up at the sixth", async () => {
    const { load, beacons, deadline } = setUp(chainOf(6));
    expect(await load([tag("w1")])).toEqual({ status: "failed", errorCode: 302 });
    expect(beacons).toEqual([1, 2, 3, 4, 5, 6].map((number) => `w${number}/error/302`));
    expect(deadline.state()).toBe("cancelled");
  });

  it.each([
    [vast(wrapper("w", "http://ads/next", 'followAdditionalWrappers="false"')), "302", "failed"],
    [vast(wrapper("w", "")), "101", "failed"],
    [vast(wrapper("w", "http://ads/missing")), "301", "failed"],
    [vast(wrapper("w", "http://ads/text")), "100", "failed"],
    [vast(wrapper("w", "http://ads/old")), "102", "failed"],
    [vast(wrapper("w", "http://ads/empty")), "303", "empty"],
    [vast(inline("w", { mimeType: "video/webm" })), "403", "empty"],
    [
      "<VAST version='2.0'><Ad><InLine><Error>http://beacon/w/error/[ERRORCODE]</Error></InLine></Ad></VAST>",
      "201",
      "empty",
    ],
  ])("and ads that lead nowhere are told why: %#", async (document, code, status) => {
    const { load, beacons } = setUp({
      tag: document,
      next: vast(wrapper("inner", "http://ads/ad")),
      ad: vast(inline("ad")),
      text: "no markup",
      old: '<VAST version="1.0"/>',
      empty: vast("<Error>http://beacon/root/error/[ERRORCODE]</Error>"),
    });
    expect(await load([tag("tag")])).toEqual({ status, errorCode: Number(code) });
    expect(beacons).toContain(`w/error/${code}`);
    if (code === "303") expect(beacons[0]).toBe("root/error/303");
  });
});

describe("a break", () => {
  it("takes the ads of all its sources in their order, and asks the fallback only without any", async () => {
    const answers = { a: vast(inline("a")), b: vast(inline("b")), c: 500, d: vast() };
    const first = setUp(answers);
    expect(idsOf(await first.load([tag("b"), tag("c"), tag("a")], [tag("d")]))).toEqual(["b", "a"]);
    expect(first.requests).not.toContain("d");
    const second = setUp(answers);
    expect(idsOf(await second.load([tag("c")], [tag("a")]))).toEqual(["a"]);
    expect(await setUp(answers).load([tag("c")], [tag("d")])).toEqual({ status: "empty", errorCode: 303 });
  });

  it("fills the gaps of a pod with ads that stand alone", async () => {
    const pod = vast(
      inline("third", { sequence: 3 }),
      inline("spare-broken", { mimeType: "video/ogg" }),
      inline("first", { sequence: 1 }),
      inline("second", { sequence: 2, mimeType: "video/ogg" }),
      inline("spare"),
    );
    const { load, beacons } = setUp({ pod, wrapped: vast(wrapper("w", "http://ads/pod")) });
    expect(idsOf(await load([tag("pod")]))).toEqual(["first", "spare", "third"]);
    expect(beacons).toEqual(["second/error/403", "spare-broken/error/403"]);
    expect(
      idsOf(await setUp({ pod, wrapped: vast(wrapper("w", "http://ads/pod")) }).load([tag("wrapped")])),
    ).toEqual(["spare"]);
  });

  it("makes no more than so many requests", async () => {
    const { load, requests, beacons } = setUp({
      many: vast(
        ...Array.from({ length: MAX_AD_FETCHES }, (_, index) => wrapper(`w${index}`, "http://ads/none")),
      ),
      none: vast(),
    });
    expect(await load([tag("many")])).toMatchObject({ status: "empty" });
    expect(requests).toHaveLength(MAX_AD_FETCHES);
    expect(beacons.at(-1)).toBe(`w${MAX_AD_FETCHES - 1}/error/302`);
  });
});

describe("a hostile document", () => {
  it("causes no flood of beacons", async () => {
    const errors = "<Error>http://beacon/flood</Error>".repeat(500);
    const { load, beacons } = setUp({
      tag: vast(
        `<Ad><Wrapper>${errors}<VASTAdTagURI>http://ads/empty</VASTAdTagURI></Wrapper></Ad>`.repeat(20),
      ),
      empty: vast(...Array.from({ length: 500 }, () => "<Ad><InLine/></Ad>")),
    });
    await load([tag("tag")]);
    expect(beacons).toHaveLength(MAX_ERROR_BEACONS);
  });

  it("has no address that takes long to read", async () => {
    const { load, requests } = setUp({ tag: vast(wrapper("w", `http://ads/${"{{ ".repeat(600_000)}`)) });
    expect(await load([tag("tag")])).toEqual({ status: "failed", errorCode: 101 });
    expect(requests).toEqual(["tag"]);
  });
});

describe("the deadline", () => {
  it("ends a load and tells those whose documents were on their way", async () => {
    const { load, timers, beacons } = setUp({ tag: vast(wrapper("w", "http://ads/slow")), slow: "silent" });
    const loading = load([tag("tag")]);
    await settled();
    timers.advance(TIMEOUT_MS);
    expect(await loading).toEqual({ status: "timedOut" });
    expect(beacons).toEqual(["w/error/301"]);
  });

  it("runs on until the first ad shows", async () => {
    const late = setUp({ tag: vast(inline("a")) });
    await late.load([tag("tag")]);
    late.timers.advance(TIMEOUT_MS);
    await settled();
    expect(late.beacons).toEqual(["a/error/402"]);
    expect(late.deadline.firstFrame()).toBe(false);

    const inTime = setUp({ tag: vast(inline("a")) });
    await inTime.load([tag("tag")]);
    expect(inTime.deadline.firstFrame()).toBe(true);
    inTime.timers.advance(TIMEOUT_MS);
    await settled();
    expect([inTime.beacons, inTime.deadline.signal.aborted]).toEqual([[], false]);
  });

  it("waits with its clock when it is deferred", () => {
    const timers = createFakeTimers();
    const deadline = createAdDeadline(timers, TIMEOUT_MS, { deferred: true });
    timers.advance(10 * TIMEOUT_MS);
    expect([deadline.state(), deadline.started()]).toEqual(["running", false]);
    deadline.start();
    timers.advance(TIMEOUT_MS - 1);
    expect(deadline.state()).toBe("running");
    timers.advance(1);
    expect(deadline.state()).toBe("timedOut");
  });

  it("notices its end without its timer, and tells everybody in spite of one that fails", () => {
    let now = 0;
    const deadline = createAdDeadline({ now: () => now, after: () => () => {} }, TIMEOUT_MS);
    const heard: string[] = [];
    deadline.onTimeout(() => {
      throw new Error("first");
    });
    deadline.onTimeout(() => heard.push("second"));
    deadline.onTimeout(() => heard.push("removed"))();
    deadline.onCancel(() => heard.push("cancelled"));
    now = TIMEOUT_MS;
    expect([deadline.firstFrame(), deadline.signal.aborted, heard]).toEqual([false, true, ["second"]]);
  });
});

it.each([
  [500, { status: "failed", errorCode: 301 }],
  ["text", { status: "failed", errorCode: 100 }],
  ["<VMAP/>", { status: "empty", errorCode: 303 }],
  [vast(), { status: "failed", errorCode: 101 }],
  [
    '<VMAP><AdBreak timeOffset="start"><AdSource><AdTagURI>http://a</AdTagURI></AdSource></AdBreak></VMAP>',
    { status: "breaks" },
  ],
])("reads a schedule: %#", async (answer, result) => {
  const { loader, deadline } = setUp({ schedule: answer });
  expect(await loader.loadSchedule("http://ads/schedule", deadline)).toMatchObject(result);
  expect(deadline.state()).toBe(result.status === "breaks" ? "running" : "cancelled");
});
