import { expect, it, vi } from "vitest";
import type { KeptPlace } from "vyx-common/models/local-first";
import { createFakeTimers } from "vyx-common/models/memory-ports";
import { createTitlePlaces } from "./create-title-places";

const settle = () => new Promise((resolve) => setTimeout(resolve));

interface SetUp {
  startSec?: number;
  isDue?: boolean;
  isUnsent: boolean;
  kept?: Partial<KeptPlace>;
}

function setUp({ startSec, isDue, isUnsent, kept }: SetUp) {
  const timers = createFakeTimers(10_000);
  let place: KeptPlace = { sec: 310, at: 5000, isEnd: false, ...kept };
  let isRead = false;
  let reads = 0;
  const onOver = vi.fn();
  const places = createTitlePlaces({
    startSec,
    isDue,
    timers,
    store: () => ({
      loaded: async () => {},
      place: () => place,
      hasUnsentPlace: () => isUnsent,
      followPlaces: () => () => isRead,
      refresh() {
        reads += 1;
        return new Promise(() => {});
      },
    }),
  });
  return {
    timers,
    places,
    reads: () => reads,
    start: (resumeSec: number, episodeId?: string) =>
      places.next("film", onOver)({ titleId: "film", episodeId, sessionId: "s1", resumeSec }),
    onOver,
    read(sec: number, changes?: Partial<KeptPlace>) {
      isRead = true;
      place = { ...place, sec, at: 8000, ...changes };
    },
  };
}

it("waits a second for the times that it needs, and knows a later place afterwards", async () => {
  const { timers, start, read } = setUp({ isUnsent: true });
  const started = start(250);
  let isStarted = false;
  void started.then(() => {
    isStarted = true;
  });
  await settle();
  timers.advance(999);
  await settle();
  expect(isStarted).toBe(false);
  timers.advance(1);
  const place = await started;
  expect([place, place.newest?.()]).toMatchObject([{ sec: 310 }, { sec: 310 }]);
  read(1500);
  expect(place.newest?.()).toEqual({ sec: 1500, stored: true });
});

it("waits for none when the service has everything, or the viewer has chosen", async () => {
  const all = setUp({ isUnsent: false });
  expect([await all.start(1500), all.reads()]).toEqual([{ sec: 1500, stored: true }, 0]);
  const chosen = setUp({ startSec: 0, isUnsent: true });
  expect([await chosen.start(250), chosen.reads()]).toEqual([{ sec: 0, stored: true }, 0]);
});

it("prefers the account's place to an earlier one of a guest who has just signed in", async () => {
  const { start } = setUp({ isUnsent: true, kept: { sec: 3, isGuests: true } });
  expect((await start(4000)).sec).toBe(4000);
});

it("takes the viewer's choice once", async () => {
  const { timers, start, places, read } = setUp({ startSec: 30, isUnsent: false });
  await start(250);
  read(310);
  expect((await start(310)).sec).toBe(30);
  places.reached(42.5);
  expect(await start(310)).toEqual({ sec: 42.5, stored: false });
  const next = start(0, "next episode");
  await settle();
  timers.advance(1000);
  expect((await next).sec).not.toBe(42.5);
});

it("goes on where another device had been offline until now, if nothing was watched here", async () => {
  const { start, read } = setUp({ isUnsent: false });
  expect(await start(900)).toMatchObject({ sec: 900 });
  read(1500, { at: 9000 });
  expect(await start(1500)).toMatchObject({ sec: 1500 });
});

const FINISHED = { sec: 2650, isEnd: true };

it.each([
  { offer: "an episode", over: ["series"] },
  { offer: "an episode, which is known late", isLate: true, over: ["series"] },
  { offer: "an episode that was begun again", started: { resumeSec: 600 }, over: [] },
  { offer: "an episode, in an outage", started: { sessionId: "" }, over: [] },
  { offer: "a series of which nothing is left", asked: "series", over: [undefined] },
  { offer: "a film, which begins again", asked: "series", started: { episodeId: undefined }, over: [] },
])(
  "goes on with the series where a screen still offered what is finished: $offer",
  async ({ asked = "e1", started, isLate = false, over }) => {
    const kept = isLate ? undefined : FINISHED;
    const { timers, places, read, onOver } = setUp({ isDue: true, isUnsent: false, kept });
    const descriptor = { titleId: "series", episodeId: "e1", sessionId: "s1", resumeSec: 0, ...started };
    const starting = places.next(asked, onOver)(descriptor);
    await settle();
    timers.advance(1000);
    const place = await starting;
    if (isLate) {
      expect(onOver).not.toHaveBeenCalled();
      read(FINISHED.sec, FINISHED);
      expect(place.newest?.()).toBeUndefined();
    }
    expect(onOver.mock.calls.map(([dueIn]) => dueIn)).toEqual(over);
  },
);

it.each([
  { finds: "by its next start", episodeId: undefined },
  { finds: "by its next start, which is of another episode", episodeId: "next episode" },
  { finds: "after it", episodeId: undefined, isLate: true },
  { finds: "by its next start, without having begun here", episodeId: undefined, hasBegun: false },
  {
    finds: "by its next start, when it was left before it was known where to begin",
    episodeId: undefined,
    hasBegun: false,
    isUnsent: true,
  },
])(
  "says that the title was finished elsewhere: it is known $finds",
  async ({ episodeId, isLate = false, hasBegun = true, isUnsent = false }) => {
    const { timers, places, start, read, onOver } = setUp({ isUnsent });
    const opening = start(250);
    await settle();
    timers.advance(1000);
    await opening;
    if (hasBegun) places.reached(900);
    const finish = () => read(5300, { at: 20_000, isEnd: true });
    if (!isLate) finish();
    const starting = start(0, episodeId);
    await settle();
    timers.advance(1000);
    const place = await starting;
    expect(onOver.mock.calls.length > 0).toBe(!isLate);
    if (!isLate) return;
    expect(place).toMatchObject({ sec: 900 });
    finish();
    expect([place.newest?.(), onOver.mock.calls.length]).toEqual([undefined, 1]);
  },
);
