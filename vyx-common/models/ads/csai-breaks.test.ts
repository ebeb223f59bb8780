import { expect, it } from "vitest";
import {
  type BreakPlanInput,
  breakBeforeSeek,
  planCsaiBreaks,
  tagSource,
  vastBreaks,
  vastMidrolls,
} from "./csai-breaks";
import type { BreakOffset, VmapBreak } from "./vmap";

const TAG = "http://ads/tag";
const settings = { prerollEnabled: true, maxMidrollAds: 2 };

it.each([
  [3600, [900, 1800, 2700]],
  [1020, []],
  [1021, [900]],
  [undefined, []],
  [Number.POSITIVE_INFINITY, []],
])("breaks a film of %s s with nothing but a tag at %j", (durationSec, expected) => {
  const breaks = vastMidrolls(TAG, durationSec, "http://ads/fallback");
  expect(breaks.map(({ id }) => id)).toEqual(expected.map((sec) => `midroll-${sec}`));
  expect(vastBreaks(TAG, durationSec).map(({ id }) => id)).toEqual([
    "preroll",
    ...expected.map((sec) => `midroll-${sec}`),
    "postroll",
  ]);
});

it("plans what this playback will reach, one break at each place", () => {
  const at = (id: string, offset: BreakOffset): VmapBreak => ({ id, offset, sources: [tagSource(TAG)] });
  const breaks = [
    at("end", { kind: "end" }),
    at("half", { kind: "percent", percent: 50 }),
    at("late", { kind: "time", sec: 1300 }),
    at("early", { kind: "time", sec: 300 }),
    at("again", { kind: "time", sec: 600 }),
    at("start", { kind: "start" }),
  ];
  const plan = (more: Partial<BreakPlanInput>) =>
    planCsaiBreaks({ breaks, settings, ...more }).map(({ id, position }) => `${id} ${position}`);

  expect(plan({ durationSec: 1200 })).toEqual(["start start", "early 300", "half 600", "end end"]);
  expect(plan({ resumeSec: 600 })).toEqual(["start start", "again 600", "late 1300", "end end"]);
  expect(plan({ prerollAllowed: false, settings: { ...settings, maxMidrollAds: 0 } })).toEqual(["end end"]);
  expect(plan({ durationSec: 1200, settings: { ...settings, prerollEnabled: false } })[0]).toBe("early 300");
});

it("finds the last break on the way of a seek", () => {
  const breaks = [
    { id: "a", position: 900 },
    { id: "b", position: 1800 },
    { id: "post", position: "end" as const },
  ];
  const found = (fromSec: number, toSec: number, finished: string[] = []) =>
    breakBeforeSeek(breaks, new Set(finished), fromSec, toSec)?.id;
  expect([
    found(100, 2000),
    found(100, 2000, ["b"]),
    found(100, 900),
    found(900, 1000),
    found(2000, 100),
  ]).toEqual(["b", "a", "a", undefined, undefined]);
});
