import { expect, test } from "vitest";
import "../../brand/pandovira";
import { translator } from "../../i18n";
import type { GuideQuery, GuideSpan } from "../../models/content";
import { at, guideChannel, guideDay, msAt, programme } from "../../models/live/guide.fixture";
import { ApiError } from "../../models/service";
import { loadGuide } from "./guide-data";
import { buildGuideView } from "./guide-view";
import { detailModel } from "./programme-detail";
import { toggleReminder } from "./reminder-operations";

const today = guideDay();
const yesterday = guideDay("2026-03-09T00:00:00.000Z", "00:00", "2026-03-09");
const overnight = programme("2026-03-09T23:00:00.000Z", "01:00");
const caughtUp = programme("2026-03-09T20:00:00.000Z", "2026-03-09T21:00:00.000Z", {
  catchUpUntil: "2026-03-12T00:00:00Z",
});
const noon = programme("12:00", "13:00");

const span = (days: GuideSpan["days"], channels: GuideSpan["channels"]): GuideSpan => ({
  timeZone: "",
  now: at("12:15"),
  from: days[0]?.start ?? "",
  to: days.at(-1)?.end ?? "",
  days,
  channels,
});

const clock = { now: () => 1000 };
const reads = (ofYesterday: () => GuideSpan) => ({
  getGuide: async ({ from }: GuideQuery = {}) =>
    from ? ofYesterday() : span([today], [guideChannel("news", [overnight, noon])]),
});
const loaded = () =>
  loadGuide(
    reads(() => span([yesterday], [guideChannel("news", [caughtUp, overnight]), guideChannel("old", [])])),
    clock,
  );

test("yesterday's programmes are added once, and a channel of yesterday as well", async () => {
  const { guide, yesterday: day } = await loaded();
  expect(day).toBe(yesterday);
  expect(guide.channels.map(({ id, programmes }) => [id, programmes.map(({ id: each }) => each)])).toEqual([
    ["news", [overnight.id, noon.id, caughtUp.id]],
    ["old", []],
  ]);
});

test("without yesterday's guide there is today's, unless the load was cancelled", async () => {
  const failing = (error: unknown) =>
    loadGuide(
      reads(() => {
        throw error;
      }),
      clock,
    );
  expect(await failing(new ApiError(503, "X"))).toMatchObject({ yesterday: null, receivedAt: 1000 });
  await expect(failing(new DOMException("", "AbortError"))).rejects.toThrow();
});

test("a day and a programme of it, in words", async () => {
  const data = await loaded();
  const t = translator("en");
  const view = buildGuideView({ data, reminders: [{ id: noon.id }], clock, locale: "en", t });
  expect(view?.days.map(({ label, selected }) => [label, selected])).toEqual([
    ["Yesterday", false],
    ["Today", true],
  ]);
  expect(view?.rows[0]?.blocks.at(-1)).toMatchObject({
    label: "From 12:00, news, 16:00 to 17:00, On now",
    progress: 25,
    startOver: true,
  });
  const channel = { id: "news", name: "News", number: 1 };
  expect(detailModel(caughtUp, channel, data, clock, false, { t, locale: "en" })).toMatchObject({
    action: { kind: "catchup" },
    meta: "News · 1 · Yesterday 00:00–01:00",
    target: { name: "LivePlayer", params: { channelId: "news" }, extra: { slotId: caughtUp.id } },
  });
  expect(msAt(data.guide.now)).toBe(msAt("12:15"));
});

test("a reminder without an account waits for one", async () => {
  const saved: unknown[] = [];
  const api = { setReminder: async () => ({}) as never, removeReminder: async () => undefined };
  const intents = { save: async (...intent: unknown[]) => void saved.push(intent) };
  const toggle = (signedIn: boolean, isSet: boolean) =>
    toggleReminder(api, intents, signedIn ? ({ signedIn } as never) : null, () => {}, "late", isSet, "/live");
  expect(await toggle(false, false)).toEqual({ status: "signin" });
  expect(saved).toEqual([["reminder", "late", "/live"]]);
  expect(await toggle(true, true)).toEqual({ status: "done", reminded: false });
});
