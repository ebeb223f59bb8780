import { describe, expect, it } from "vitest";
import { testService } from "../testing/test-service";

const service = testService();

it("a start gives the player all it needs of the title", async () => {
  const device = service.device();
  await device.signIn();
  expect(await device.startPlayback("epi_12")).toMatchObject({
    titleId: "ttl_harbour",
    episodeId: "epi_12",
    title: "Harbour Lights",
    seasonNumber: 1,
    episodeNumber: 2,
    durationSec: 2400,
    resumeSec: 0,
    markers: { introStart: 10, introEnd: 40, creditsStart: 2300 },
    streamUrl: `${service.urls().mediaUrl}/media/episode/main.m3u8`,
    tracks: {
      audio: [
        { id: "audio-ar", label: "Arabic", role: "main", language: "ar" },
        { id: "audio-en", label: "English", role: "dub", language: "en" },
      ],
      text: [{ id: "text-ar" }, { id: "text-en" }],
    },
    next: { episodeId: "epi_21", number: 1 },
  });
  await expect(device.startPlayback("ttl_locked")).rejects.toMatchObject({ status: 404 });
});

it("a guest plays while guests may", async () => {
  const device = service.device();
  expect(await device.startPlayback("ttl_kite")).toMatchObject({ resumeSec: 0 });
  await service.control("PATCH", "state", { config: { switches: { "watch.guest": false } } });
  await expect(device.startPlayback("ttl_kite")).rejects.toMatchObject({ code: "AUTH_REQUIRED" });
});

it("a short clip plays for those whom its title is for", async () => {
  const device = service.device();
  expect(await device.startPlayback("sht_ferry")).toMatchObject({
    titleId: "sht_ferry",
    title: "A ferry's horn",
    streamUrl: `${service.urls().mediaUrl}/media/short/main.m3u8`,
  });
  await device.signIn("prf_noor");
  await expect(device.startPlayback("sht_ferry")).rejects.toMatchObject({ status: 404 });
});

describe("a position", () => {
  it("follows the heartbeats to the next device, where the first one stops", async () => {
    const tv = service.device();
    const phone = service.device({ deviceId: "device-2", platform: "android" });
    await tv.signIn();
    await phone.signIn();
    const { sessionId } = await tv.startPlayback("ttl_kite");
    service.pass(10);
    await tv.heartbeat(sessionId, 700);
    expect(await phone.startPlayback("ttl_kite")).toMatchObject({ resumeSec: 700 });
    await expect(tv.heartbeat(sessionId, 710)).rejects.toMatchObject({ status: 410 });
  });

  it("that arrives late doesn't undo what was watched since", async () => {
    const tv = service.device();
    await tv.signIn();
    const lost = await tv.startPlayback("ttl_kite");
    service.pass(3600);
    const later = await tv.startPlayback("ttl_kite");
    await tv.stopSession(later.sessionId, 900);
    await tv.stopSession(lost.sessionId, 300);
    expect(await tv.startPlayback("ttl_kite")).toMatchObject({ resumeSec: 900 });
    await expect(tv.stopSession(lost.sessionId, 300)).rejects.toMatchObject({ status: 404 });
  });

  it("that arrives late from one device doesn't keep out that of the next", async () => {
    const [tv, phone] = [service.device(), service.device({ deviceId: "device-2" })];
    await tv.signIn();
    await phone.signIn();
    const first = await tv.startPlayback("ttl_kite");
    const next = await phone.startPlayback("ttl_kite");
    service.pass(1);
    await tv.stopSession(first.sessionId, 300);
    await phone.stopSession(next.sessionId, 900);
    expect(await phone.startPlayback("ttl_kite")).toMatchObject({ resumeSec: 900 });
  });
});

it("an account watches on as many devices as its plan has", async () => {
  const start = async (deviceId: string) => {
    const device = service.device({ deviceId });
    await device.signIn();
    return device.startLivePlayback("chn_news", undefined, {});
  };
  for (const deviceId of ["device-1", "device-2", "device-3"]) await start(deviceId);
  const refused = {
    code: "STREAM_LIMIT",
    details: { sessions: [{ name: "News" }, { name: "News" }, { name: "News" }] },
  };
  await expect(start("device-4")).rejects.toMatchObject(refused);
  service.pass(30);
  expect(await start("device-5")).toMatchObject({ mode: "live" });
});

it("a child stops at bedtime and when the day's time is used up", async () => {
  const device = service.device();
  await device.signIn();
  await device.updateProfile("prf_noor", { kids: { dailyLimitMin: 1 } });
  await device.setActiveProfile("prf_noor");
  const { sessionId } = await device.startPlayback("ttl_kite");
  service.pass(25);
  await device.heartbeat(sessionId, 25);
  service.pass(25);
  await device.heartbeat(sessionId, 50);
  service.pass(25);
  await expect(device.heartbeat(sessionId, 75)).rejects.toMatchObject({ status: 403, code: "KIDS_LIMIT" });
  await expect(device.startPlayback("ttl_kite")).rejects.toMatchObject({ code: "KIDS_LIMIT" });
  expect(await device.getProfilePolicy("prf_noor")).toMatchObject({ watchedTodaySec: 75 });
  await device.setActiveProfile("prf_layla", "1234");
  await device.updateProfile("prf_noor", { kids: { bedtime: { start: "21:30", end: "07:00" } } });
  await device.setActiveProfile("prf_noor");
  await expect(device.startPlayback("ttl_kite")).rejects.toMatchObject({ code: "KIDS_BEDTIME" });
});

it("a channel plays what is on, and what was on for as long as it is kept", async () => {
  const device = service.device();
  expect(await device.startLivePlayback("chn_news", undefined, {})).toMatchObject({
    mode: "live",
    liveEdgeOffsetSec: 1800,
    startOverAllowed: true,
    onNow: { name: "prg_evening" },
  });
  const past = await device.startLivePlayback("chn_news", "prg_morning", {});
  expect(past).toMatchObject({ mode: "catch-up", live: false, programme: { name: "prg_morning" } });
  const began = Date.parse("2026-03-10T04:00:00Z") / 1000;
  expect(past.hlsUrl).toContain(`@${began}-${began + 3600}/`);
  const child = service.device();
  await child.signIn("prf_noor");
  await expect(child.startLivePlayback("chn_news", undefined, {})).rejects.toMatchObject({ status: 404 });
  await expect(device.startLivePlayback("chn_news", "prg_late", {})).rejects.toMatchObject({ status: 404 });
  service.pass(24 * 3600);
  await expect(device.startLivePlayback("chn_news", "prg_morning", {})).rejects.toMatchObject({
    status: 404,
  });
});
