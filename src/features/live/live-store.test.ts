import { beforeEach, describe, expect, it } from "vitest";
import "vyx-common/brand/pandovira";
import type { FeatureState } from "vyx-common/models/availability";
import type { GuideQuery } from "vyx-common/models/content";
import type { Guide } from "vyx-common/models/live";
import { createFakeTimers } from "vyx-common/models/memory-ports";
import { ApiError, type Reminder } from "vyx-common/models/service";
import { createLiveStore, guideEndsAt, liveNow } from "./live-store";

const DAY_MS = 86_400_000;
const TODAY = Date.parse("2026-03-09T20:00:00Z");
const iso = (ms: number) => new Date(ms).toISOString();

const guideFrom = (startMs: number, nowMs = startMs, dayCount = 1): Guide => ({
  timeZone: "Asia/Dubai",
  now: iso(nowMs),
  from: iso(startMs),
  to: iso(startMs + dayCount * DAY_MS),
  days: Array.from({ length: dayCount }, (_, index) => ({
    date: `day ${index}`,
    start: iso(startMs + index * DAY_MS),
    end: iso(startMs + (index + 1) * DAY_MS),
  })),
  channels: [{ id: "news", name: "News", number: 1, kidsSafe: true, artwork: {}, programmes: [late] }],
});

const late = {
  id: "late",
  channelId: "news",
  name: "Late",
  start: iso(TODAY + DAY_MS / 2),
  end: iso(TODAY + DAY_MS),
  live: false,
  startOverAllowed: false,
  catchUpHours: 0,
  catchUp: false,
  state: "later",
} as const;
const reminder = (id: string, start = late.start): Reminder => ({
  id,
  name: id,
  start,
  channel: { name: "News" },
});

const settled = () => new Promise<void>((done) => setTimeout(done));

/** A request that the test responds to. */
interface Request<Answer> {
  query?: GuideQuery;
  signal?: AbortSignal;
  answer(answer: Answer): Promise<void>;
  fail(error?: unknown): Promise<void>;
}

function requestsOf<Answer>() {
  const requests: Request<Answer>[] = [];
  const request = (query?: GuideQuery, signal?: AbortSignal) =>
    new Promise<Answer>((resolve, reject) => {
      const then = (settle: () => void) => {
        settle();
        return settled();
      };
      requests.push({
        query,
        signal,
        answer: (answer) => then(() => resolve(answer)),
        fail: (error = new ApiError(0, "NETWORK")) => then(() => reject(error)),
      });
    });
  return { requests, request };
}

function createLive() {
  const guides = requestsOf<Guide>();
  const lists = requestsOf<{ items: Reminder[] }>();
  const timers = createFakeTimers(TODAY);
  const account: { state: FeatureState } = { state: { state: "available" } };
  const sent: string[] = [];
  const service: { refusal?: ApiError } = {};
  const store = createLiveStore({
    reads: { getGuide: guides.request },
    api: {
      listReminders: (signal) => lists.request(undefined, signal),
      async setReminder(id) {
        sent.push(`set ${id}`);
        if (service.refusal) throw service.refusal;
        return reminder(id);
      },
      async removeReminder(id) {
        sent.push(`remove ${id}`);
        if (service.refusal) throw service.refusal;
      },
    },
    timers,
    account: () => account.state,
    timeZone: "Asia/Dubai",
  });
  return { store, guides: guides.requests, lists: lists.requests, timers, account, sent, service };
}

let live: ReturnType<typeof createLive>;
beforeEach(() => {
  live = createLive();
});

async function loaded(items: Reminder[] = []) {
  live.store.load(true);
  await live.guides[0]?.answer(guideFrom(TODAY, TODAY + 1000, 2));
  await live.lists[0]?.answer({ items });
}

describe("the guide", () => {
  it("is read with yesterday's, and goes on by the service's clock", async () => {
    live.store.start();
    await loaded();
    expect(live.guides.map(({ query }) => query)).toEqual([{}, { from: iso(TODAY - DAY_MS), days: 1 }]);
    await live.guides[1]?.answer(guideFrom(TODAY - DAY_MS));
    expect(live.store.state().yesterday?.from).toBe(iso(TODAY - DAY_MS));
    live.timers.advance(59_000);
    expect(liveNow(live.store.state())).toBe(TODAY + 1000 + 30_000);
  });

  it("stays up when it can't be read again, and fails only while there is none", async () => {
    live.store.load(false);
    await live.guides[0]?.fail();
    expect(live.store.state().guide.status).toBe("failed");
    live.store.load(false);
    expect(live.store.state().guide.status).toBe("loading");
    await live.guides[1]?.answer(guideFrom(TODAY));
    live.store.reread("back");
    await live.guides.at(-1)?.fail();
    expect(live.store.state().guide.status).toBe("ok");
  });

  it("isn't replaced by an older answer that comes late", async () => {
    live.store.load(false);
    live.store.reread("back");
    await live.guides[1]?.answer(guideFrom(TODAY, TODAY + 5000));
    await live.guides[0]?.answer(guideFrom(TODAY, TODAY));
    expect(liveNow(live.store.state())).toBe(TODAY + 5000);
  });

  it("is over with its first day, by the service's clock", async () => {
    const stop = live.store.start();
    live.store.load(false);
    expect(guideEndsAt(live.store.state().guide)).toBeUndefined();
    live.timers.advance(30_000);
    await live.guides[0]?.answer(guideFrom(TODAY, TODAY + DAY_MS - 45_000));
    expect(guideEndsAt(live.store.state().guide)).toBe(TODAY + 30_000 + 45_000);
    stop();
    expect(live.timers.pending()).toBe(0);
  });

  it("cancels a load that nobody waits for any more", () => {
    live.store.load(true)();
    expect([live.guides[0]?.signal?.aborted, live.lists[0]?.signal?.aborted]).toEqual([true, true]);
  });
});

describe("reminders", () => {
  it("are set and removed, in the list and in the guide", async () => {
    await loaded([reminder("later", iso(TODAY + 2 * DAY_MS))]);
    await live.store.toggleReminder(late);
    const { reminders, guide } = live.store.state();
    expect(reminders?.map(({ id }) => id)).toEqual(["late", "later"]);
    expect(guide).toMatchObject({ data: { channels: [{ programmes: [{ reminder: true }] }] } });

    await live.store.toggleReminder(late);
    expect(live.store.state().reminders?.map(({ id }) => id)).toEqual(["later"]);
    await live.store.remove("later");
    expect(live.store.state().reminders).toEqual([]);
    expect(live.sent).toEqual(["set late", "remove late", "remove later"]);
  });

  it("don't come back with a list that was asked for before", async () => {
    live.store.load(true);
    await live.guides[0]?.answer(guideFrom(TODAY));
    await live.store.toggleReminder(late);
    await live.lists[1]?.answer({ items: [reminder("late")] });
    await live.lists[0]?.answer({ items: [] });
    expect(live.store.state().reminders).toHaveLength(1);
  });

  it("stay removed when responses from before arrive", async () => {
    await loaded([reminder("late")]);
    live.store.reread("back");
    await live.store.remove("late");
    await live.lists[1]?.answer({ items: [reminder("late")] });
    const guide = guideFrom(TODAY);
    const channels = guide.channels.map((channel) => ({
      ...channel,
      programmes: [{ ...late, reminder: true }],
    }));
    await live.guides[2]?.answer({ ...guide, channels });
    expect(live.store.state()).toMatchObject({
      reminders: [],
      guide: { data: { channels: [{ programmes: [{ reminder: false }] }] } },
    });
  });

  it("can be tried again after one failed, and its list couldn't be read", async () => {
    await loaded([reminder("later")]);
    live.service.refusal = new ApiError(503, "DOWN");
    await live.store.toggleReminder(late);
    await live.lists[1]?.fail();
    await live.store.remove("later");
    expect(live.store.state()).toMatchObject({
      reminders: [{ id: "later" }],
      problem: { kind: "failed", removed: "later" },
    });
    live.service.refusal = undefined;
    await live.store.toggleReminder(late);
    expect(live.store.state()).toMatchObject({ reminders: [{}, {}], problem: null });
  });

  it("aren't changed while the account is out of reach", async () => {
    await loaded();
    live.account.state = {
      state: "unavailable",
      reason: "service-unavailable",
      messageKey: "unavailable.account",
    };
    await live.store.toggleReminder(late);
    await live.store.remove("late");
    expect(live.sent).toEqual([]);
    expect(live.store.state().problem).toMatchObject({ messageKey: "unavailable.account" });
  });

  it("aren't asked for while they aren't offered", () => {
    live.store.load(false);
    expect(live.lists).toEqual([]);
    expect(live.store.state().reminders).toBeNull();
  });
});
