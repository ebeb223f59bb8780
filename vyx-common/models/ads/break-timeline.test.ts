import { describe, expect, it } from "vitest";
import type { AdPlan, ServerAdBreak } from "../playback";
import {
  breakAt,
  breaksOf,
  contentDuration,
  finishedBreak,
  matchTime,
  rewatchedBreak,
  seekPlan,
  streamPositionFor,
  streamTime,
} from "./break-timeline";

const adBreak = (id: string, startSec: number, more: Partial<ServerAdBreak> = {}): ServerAdBreak => ({
  id,
  startSec,
  durationSec: 60,
  adCount: 3,
  skippable: false,
  slate: false,
  ...more,
});
const mid = adBreak("mid", 600);
const late = adBreak("late", 1200, { durationSec: 30 });
const NONE = new Set<string>();

it("finds no breaks in a stream whose ads the device plays", () => {
  const breaksFor = (mode: AdPlan["mode"]) => breaksOf({ ads: { mode, breaks: [mid], personalised: false } });
  expect([breaksFor("ssai"), breaksFor("csai")]).toEqual([[mid], []]);
});

describe("what shows in a break", () => {
  it.each([
    [600, { ad: 1, remainingSec: 20 }],
    [619.5, { ad: 1, remainingSec: 1 }],
    [620, { ad: 2, remainingSec: 20 }],
    [659.9, { ad: 3, remainingSec: 1 }],
  ])("is one ad after the other at %d s", (streamSec, shown) => {
    expect(breakAt([mid], streamSec)).toMatchObject({ kind: "ad", count: 3, ...shown });
  });

  it("is a slate where there are no ads, and nothing after the end", () => {
    for (const more of [{ slate: true }, { adCount: 0 }]) {
      const state = { kind: "slate", breakId: "mid", remainingSec: 30 };
      expect(breakAt([adBreak("mid", 600, more)], 630)).toEqual(state);
    }
    expect(breakAt([mid], 660)).toBeNull();
  });
});

it("tells stream and content time apart", () => {
  const breaks = [late, mid];
  expect([599, 630, 700, 1300].map((sec) => matchTime(breaks, sec))).toEqual([599, 600, 640, 1210]);
  expect([599, 600, 1140].map((sec) => streamTime(breaks, sec))).toEqual([599, 660, 1230]);
  const preroll = [adBreak("pre", 0)];
  expect([0, 10].map((sec) => streamPositionFor(preroll, sec))).toEqual([0, 70]);
  expect(contentDuration({ durationSec: 900 }, breaks, 1890)).toBe(1800);
  expect(contentDuration({ durationSec: 900 }, breaks, Number.POSITIVE_INFINITY)).toBe(900);
});

it("stops a seek forward at the last break that must be watched", () => {
  const breaks = [adBreak("mid", 600, { skippable: true }), late];
  const plan = seekPlan(breaks, NONE, 100, 1500);
  expect([plan.seekTo, plan.then]).toEqual([1200, 1500]);
  expect(seekPlan(breaks, new Set(["late"]), 100, 1500)).toEqual({ seekTo: 1500 });
  expect(seekPlan(breaks, NONE, 1500, 100)).toEqual({ seekTo: 100 });
});

it("can't be left forwards by a seek where it must be watched", () => {
  const plan = seekPlan([mid, late], NONE, 630, 1500);
  expect([plan.seekTo, plan.then]).toEqual([630, 1500]);
  expect(seekPlan([mid, late], NONE, 630, 100)).toEqual({ seekTo: 100 });
  expect(seekPlan([adBreak("mid", 600, { skippable: true })], NONE, 630, 900)).toEqual({ seekTo: 900 });
});

it("knows a break that has played out from one that was left", () => {
  expect(finishedBreak([mid], 659, 659.96)).toBe(mid);
  expect(finishedBreak([mid], 659, 700)).toBeUndefined();
  expect(rewatchedBreak([mid], new Set(["mid"]), 630)).toBe(mid);
  expect(rewatchedBreak([mid], new Set(["mid"]), 659.6)).toBeUndefined();
  expect(rewatchedBreak([mid], NONE, 630)).toBeUndefined();
});
