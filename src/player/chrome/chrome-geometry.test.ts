import { expect, it } from "vitest";
import { type AdRowContent, adRowBoxes, fullPlayerChrome, inlineChrome, inside, meets } from "./chrome-boxes";
import {
  fullBottomBar,
  fullPlayerAdPlace,
  fullTopBand,
  inlineAdPlace,
  inlineBreakPlace,
  tvAdPlace,
} from "./chrome-places";

const none = { top: 0, bottom: 0, left: 0, right: 0 };
const phone = { width: 844, height: 390 };

it("measures the bars with a device's edges", () => {
  expect([fullTopBand(none), fullTopBand({ top: 30 })]).toEqual([64, 86]);
  expect([fullBottomBar(none, false), fullBottomBar(none, true)]).toEqual([92, 56]);
});

it("places the ad strip above whatever is on show", () => {
  const notch = { ...none, right: 44 };
  expect([
    fullPlayerAdPlace(notch, { live: false, chromeShown: true }),
    fullPlayerAdPlace(notch, { live: false, chromeShown: false }),
    inlineAdPlace(true),
    inlineAdPlace(false),
    inlineBreakPlace(),
    tvAdPlace({ x: 96, y: 64 }, null),
    tvAdPlace({ x: 96, y: 64 }, 50),
    tvAdPlace({ x: 96, y: 64 }, 300),
  ]).toEqual([
    { start: 44, end: 44, bottom: 94 },
    { start: 44, end: 44, bottom: 16 },
    { start: 12, end: 12, bottom: 66 },
    { start: 12, end: 12, bottom: 54 },
    { start: 8, end: 8, bottom: 8 },
    { start: 96, end: 96, bottom: 64 },
    { start: 96, end: 96, bottom: 64 },
    { start: 96, end: 96, bottom: 302 },
  ]);
});

it("centres the transport, and puts the inline buttons at the start", () => {
  expect(fullPlayerChrome(phone, none, false).transport).toEqual([
    { x: 282, y: 167, width: 56, height: 56 },
    { x: 386, y: 159, width: 72, height: 72 },
    { x: 506, y: 167, width: 56, height: 56 },
  ]);
  expect(fullPlayerChrome(phone, none, true).transport).toEqual([{ x: 386, y: 159, width: 72, height: 72 }]);
  expect(inlineChrome({ width: 390, height: 219 }, true)).toEqual({
    bottomBar: { x: 0, y: 155, width: 390, height: 64 },
    buttons: [
      { x: 12, y: 171, width: 40, height: 40 },
      { x: 52, y: 171, width: 40, height: 40 },
    ],
  });
});

it("keeps the parts of the ad strip apart, in two rows where one is too short", () => {
  const place = fullPlayerAdPlace(none, { live: false, chromeShown: true });
  const ad: AdRowContent = { kind: "ad", badge: "Ad", counter: "1 of 2 · 0:15", skip: "Skip ad" };
  const counter = "The match resumes in a good while, after all of the advertisements";
  const long: AdRowContent = { kind: "slate", line: "The match resumes in", counter };
  for (const [content, window, rows] of [
    [ad, phone, 1],
    [long, { width: 390, height: 844 }, 2],
  ] as const) {
    const { strip, ...parts } = adRowBoxes(window, place, content, 40);
    const boxes = Object.values(parts);
    expect(strip.height > 48).toBe(rows === 2);
    expect(boxes.every((box) => inside(box, strip))).toBe(true);
    expect(boxes.some((box, index) => boxes.slice(index + 1).some((other) => meets(box, other)))).toBe(false);
  }
});
