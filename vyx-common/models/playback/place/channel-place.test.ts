import { expect, it } from "vitest";
import { NO_ADS } from "../playback-descriptor";
import { channelPlace } from "./channel-place";

const onNow = { name: "News", start: "2026-03-10T18:00:00Z", end: "2026-03-10T19:00:00Z" };
const live = {
  sessionId: "s1",
  channelId: "news",
  name: "News",
  number: 1,
  hlsUrl: "news.m3u8",
  mode: "live" as const,
  live: true,
  startOverAllowed: true,
  liveEdgeOffsetSec: 600,
  heartbeatSec: 30,
  ads: NO_ADS,
  onNow,
};
const was = { sec: 90, onAirSince: onNow.start };

it.each([
  ["at the live edge", live, { onAirSince: onNow.start }, undefined],
  ["in the programme on air", live, was, 90],
  ["at its beginning when that was wanted", live, { sec: 0 }, 0],
  ["at the live edge once another is on", { ...live, onNow: { ...onNow, start: onNow.end } }, was, undefined],
  ["at the live edge of what can't be started over", { ...live, startOverAllowed: false }, was, undefined],
  ["in a programme of the past", { ...live, mode: "catch-up" as const }, was, 90],
  ["at the beginning of a programme of the past", { ...live, mode: "catch-up" as const }, {}, 0],
])("goes on %s", (_, descriptor, last, sec) => {
  expect(channelPlace(descriptor, last).sec).toBe(sec);
});
