import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { beforeAll, expect, it, vi } from "vitest";
import { createAdDeadline, createAdLoader, tagSource } from "vyx-common/models/ads";
import { createFakeTimers } from "vyx-common/models/memory-ports";
import { testService } from "../testing/test-service";
import type { Beacon } from "./beacon-log";

const service = testService();

beforeAll(() => {
  mkdirSync(join(service.folder, "ads"));
  const films = [
    { id: "middle", sec: 10 },
    { id: "short", sec: 8 },
    { id: "long", sec: 75 },
  ];
  writeFileSync(join(service.folder, "ads", "ads.json"), JSON.stringify(films));
});

/** Loads a response as a player does. */
async function load(path: string) {
  const timers = createFakeTimers();
  const loader = createAdLoader({ fetch, timers, platform: "android_tv", personalised: true });
  const url = `${service.urls().mediaUrl}/ads/${path}`;
  const deadline = createAdDeadline(timers, 2000);
  return path === "schedule"
    ? loader.loadSchedule(url, deadline)
    : loader.loadBreak({ sources: [tagSource(url)] }, deadline);
}

it("serves ads that players understand", async () => {
  const pod = [
    { id: "long", durationSec: 75, skipOffsetSec: 5 },
    { id: "short", durationSec: 8, skipOffsetSec: null },
  ];
  expect(await load("preroll")).toMatchObject({ status: "ads", ads: pod });
  expect(await load("wrappers/5")).toMatchObject({ status: "ads", ads: pod });
  expect(await load("fallback")).toMatchObject({ status: "ads", ads: [{ id: "middle" }] });
  const schedule = await load("schedule");
  const places = schedule.status === "breaks" ? schedule.breaks.map(({ offset }) => offset.kind) : [];
  expect(places).toEqual(["start", "time", "percent", "end"]);
});

it("serves what goes wrong as well, and logs the beacons", async () => {
  expect(await load("failing")).toMatchObject({ status: "failed", errorCode: 301 });
  expect(await load("empty")).toMatchObject({ status: "empty", errorCode: 303 });
  expect(await load("wrappers/6")).toMatchObject({ status: "failed", errorCode: 302 });
  const beacons = () => service.control<Beacon[]>("GET", "beacons");
  await vi.waitFor(async () => expect(await beacons()).toHaveLength(7));
  const [first] = await beacons();
  expect(first).toMatchObject({ ad: "empty", event: "error", code: "303" });
  await service.control("DELETE", "beacons");
  expect(await beacons()).toEqual([]);
});

it("plans the ads of a playback by the conditions that are set", async () => {
  await service.control("PATCH", "state", { ads: { mode: "csai", csai: { maxMidrollAds: 1 } } });
  const answer = async (query: string) => {
    const url = `${service.urls().apiUrl}/v1/playback/ttl_kite?${query}`;
    return (await (await fetch(url, { method: "POST" })).json()) as { ads: unknown; streamUrl: string };
  };
  const start = async (query: string) => (await answer(query)).ads;
  expect(await start("ads=on&adConsent=granted")).toEqual({
    mode: "csai",
    breaks: [],
    csai: { prerollEnabled: true, maxMidrollAds: 1 },
    personalised: true,
  });
  expect(await start("ads=off&adConsent=not-granted")).toEqual({
    mode: "none",
    breaks: [],
    personalised: false,
  });

  const inserted = { id: "mid", startSec: 600, durationSec: 60, adCount: 3 };
  await service.control("PATCH", "state", { ads: { mode: "ssai", breaks: [inserted] } });
  expect((await answer("ads=on")).streamUrl).toMatch(/\/film~600-60-3\/main\.m3u8$/);
});
