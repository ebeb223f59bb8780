import { expect, it } from "vitest";
import { testService } from "../testing/test-service";

const service = testService();

it("a reminder is kept for what has not begun, and shows in the guide", async () => {
  const device = service.device();
  await device.signIn();
  await expect(device.setReminder("prg_evening")).rejects.toMatchObject({ code: "REMINDER_STARTED" });
  await expect(device.setReminder("prg_none")).rejects.toMatchObject({ code: "NOT_FOUND" });
  const reminder = {
    id: "prg_late",
    name: "prg_late",
    start: "2026-03-10T18:30:00Z",
    channel: { name: "News" },
  };
  expect(await device.setReminder("prg_late")).toEqual(reminder);
  expect((await device.listReminders()).items).toEqual([reminder]);
  const { channels } = await device.getGuide({ days: 1 });
  const reminded = channels.flatMap(({ programmes }) => programmes).filter((programme) => programme.reminder);
  expect(reminded.map(({ id }) => id)).toEqual(["prg_late"]);
  await device.removeReminder("prg_late");
  expect((await device.listReminders()).items).toEqual([]);
});

it("a match is played by the clock, on the channel that shows it", async () => {
  const device = service.device();
  const kickoff = "2026-03-10T17:15:00.000Z";
  const [live] = (await device.getMatches({})).matches;
  expect(live).toMatchObject({ matchId: "mtc_prg_match", status: "live", kickoff, clock: "45′" });
  const now = await device.getLive();
  expect(now.matches).toMatchObject([{ matchId: "mtc_prg_match", minute: 45, score: live?.score }]);
  const sport = now.channels.find(({ id }) => id === "chn_sport");
  expect(sport?.onNow).toMatchObject({ live: true, state: "now", titleId: live?.titleId });
  expect(await device.startPlayback(live?.titleId ?? "")).toMatchObject({
    live: true,
    titleId: live?.titleId,
  });
  await service.control("PATCH", "state", { guideNow: "2026-03-10T16:00:00Z" });
  expect((await device.getMatches({})).matches).toMatchObject([{ status: "scheduled" }]);
  expect((await device.getMatches({ view: "results" })).matches).toEqual([]);
  await service.control("PATCH", "state", { guideNow: "2026-03-10T19:10:00Z" });
  expect((await device.getMatches({ view: "results" })).matches).toMatchObject([{ status: "full-time" }]);
  expect((await device.getLive()).matches).toMatchObject([{ matchId: "mtc_prg_match", status: "full-time" }]);
});

it("a match doesn't play for a child to whom its channel is closed", async () => {
  await service.control("PATCH", "state", { matches: { mtc_prg_match: { channelId: "chn_news" } } });
  const device = service.device();
  const [match] = (await device.getMatches()).matches;
  await device.signIn("prf_noor");
  await expect(device.startPlayback(match?.titleId ?? "")).rejects.toMatchObject({ status: 404 });
});

it("a match can be set to any score, or made up", async () => {
  const score = { home: 2, away: 1 };
  const made = {
    status: "live",
    titleId: "ttl_kite",
    channelId: "chn_news",
    kickoff: "2026-03-10T17:00:00Z",
    home: { code: "AAA" },
    away: { code: "BBB" },
    clock: "67′",
    score,
  };
  await service.control("PATCH", "state", { matches: { mtc_prg_match: { score }, mtc_made: made } });
  const device = service.device();
  expect((await device.getMatches({})).matches).toMatchObject([{ matchId: "mtc_made" }, { score }]);
  const { matches, channels } = await device.getLive();
  expect(matches[0]).toEqual({ matchId: "mtc_made", status: "live", minute: 67, score });
  expect(channels[0]?.onNow?.titleId).toBe("ttl_kite");
  expect(await device.getMatch("mtc_prg_match")).toMatchObject({ alsoOn: [{ matchId: "mtc_made" }] });
  await expect(device.getMatch("mtc_none")).rejects.toMatchObject({ status: 404 });
});
