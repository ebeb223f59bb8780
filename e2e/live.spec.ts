/*
 * Browser tests of the live screen and its programme guide, on a television and on a phone: focus
 * in the grid, reminders, catching up, starting over, and guides that are late, odd or failed.
 * Before each test the viewer is signed in and the heartbeat is cut to a second, which makes a
 * player that was left running show itself soon. A test then moves the service's clock or serves a
 * guide built by `guideOf`, opens the screen, and checks focus, boxes on the page, playback
 * position or the requests received.
 */
import type { Guide, Programme } from "vyx-common/models/live";
import { guideTime } from "./guide-time";
import { expectNear, expectPlaying, positionOf, seekToLastSecond } from "./picture";
import { type Application, expect, type ServiceControls, test } from "./scenario";

const at = (name: string) => `tv.TvLive.${name}`;

/**
 * These words are looked for in accessible names. `toTomorrow` is a key rather than a word: the
 * row of days is mirrored in Arabic, so the next day lies to the left there.
 */
const WORDS = {
  en: { onNow: "On now", reminder: "Reminder", catchUp: "Catch up", play: "Play", toTomorrow: "right" },
  ar: { onNow: "يُعرض الآن", reminder: "تذكير", catchUp: "متاح للإعادة", play: "تشغيل", toTomorrow: "left" },
} as const;

/**
 * Matches the beginning of the path, so that a request with an id at its end is found as well.
 */
const requests = async (service: ServiceControls, method: string, path: string) =>
  (await service.requests()).filter((request) => request.method === method && request.path.startsWith(path));

/** The key has no name of its own among the keyboard's. */
const rewind = ({ page }: Application) =>
  page.evaluate(() => {
    for (const type of ["keydown", "keyup"]) dispatchEvent(new KeyboardEvent(type, { key: "MediaRewind" }));
  });

/** Where the focused control is, with its ring, and what of the window it may be in. */
const focusedBox = ({ page }: Application) =>
  page.evaluate(() => {
    const control = document.activeElement as HTMLElement;
    const { left, top, right, bottom } = control.getBoundingClientRect();
    // A control outside any scroll view has the whole window as its room.
    const scroller = control.closest("[data-scroll-view]")?.getBoundingClientRect();
    const room = {
      left: Math.max(0, scroller?.left ?? 0),
      right: Math.min(innerWidth, scroller?.right ?? innerWidth),
    };
    return { id: control.dataset.testid, left, top, right, bottom, room, height: innerHeight };
  });

/**
 * Pixels around the control's box that have to be in sight too, as the ring is drawn outside it.
 */
const RING = 5;

/**
 * Tried again until it holds, because the grid may still be gliding. The vertical check applies to
 * each control. The horizontal one is skipped for a cell too wide to fit: in a room of 1000 pixels
 * that is one wider than 990.
 */
async function expectSeen(tv: Application) {
  await expect(async () => {
    const { id, left, top, right, bottom, room, height } = await focusedBox(tv);
    expect.soft(id).toBeDefined();
    expect(top - RING).toBeGreaterThanOrEqual(0);
    expect(bottom + RING).toBeLessThanOrEqual(height);
    // What is longer than the grid fills it.
    if (right - left > room.right - room.left - 2 * RING) return;
    expect(left - RING).toBeGreaterThanOrEqual(room.left);
    expect(right + RING).toBeLessThanOrEqual(room.right);
  }).toPass();
}

test.beforeEach(async ({ service }) => {
  await service.signIn();
  // The waits of 2.5 seconds in the tests below thus span at least two heartbeats.
  await service.change({ heartbeatSec: 1 });
});

for (const locale of ["en", "ar"] as const) {
  const { onNow, reminder, catchUp, play, toTomorrow } = WORDS[locale];

  test(`the remote leads through the guide, in ${locale}`, async ({ tv, service }) => {
    await tv.open("/live", { locale });
    await tv.expectFocus(at("watch"));
    await tv.press("down");
    await tv.expectFocus(at("onNowRow.0"));
    await tv.press("down", toTomorrow, "select");
    // The next day doesn't contain the present moment, so it has no line for it.
    await expect(tv.byId("tv-live-now-line")).toBeHidden();
    await tv.press("down");
    await tv.expectFocus(at("guideBlock.0.0"));
    await expectSeen(tv);

    // Back leads to what is on now, and from there to the side navigation.
    await tv.press("back");
    await expect(tv.focused()).toHaveAttribute("aria-label", new RegExp(onNow));
    await expectSeen(tv);
    // Kept for the end of the test, where Back has to lead from the neighbouring programme to this
    // one.
    const first = await tv.focused().getAttribute("data-testid");
    // The same key in both languages: unlike the days, the grid runs from left to right in Arabic
    // too, with later programmes at the right.
    await tv.press("right", "select");
    await expect(tv.focused()).toHaveAttribute("aria-label", new RegExp(reminder));
    await expect(tv.byId(at("reminderRemove.0"))).toBeVisible();
    expect(await requests(service, "PUT", "/v1/me/reminders/")).toHaveLength(1);
    // A second press on the same programme takes the reminder away.
    await tv.press("select");
    await expect(tv.byId("tv-live-reminders-empty")).toBeVisible();

    await tv.press("back");
    await tv.expectFocus(first ?? "");
    await tv.press("back");
    await expect(tv.byId("tv-side-nav").locator("*:focus")).toBeVisible();
  });

  test(`a programme that is over is caught up with, in ${locale}`, async ({ tv, service }) => {
    await tv.open("/live", { locale });
    await tv.expectFocus(at("watch"));
    // The third `down` enters the grid on what is on now, so the cell to its left is already over.
    await tv.press("down", "down", "down", "left");
    await expect(tv.focused()).toHaveAttribute("aria-label", new RegExp(catchUp));
    const programme = await tv.focused().getAttribute("data-testid");
    await tv.press("select");
    await expect(tv.screen("LivePlayer")).toBeVisible();
    await expectNear(tv, 1);
    // The id of a programme in the request shows that this programme was asked for, not just its
    // channel.
    const [start] = await requests(service, "GET", "/v1/playback/live/");
    expect(start?.query.slotId).toMatch(/^prg_/);

    // Playing to the end turns the button into Play, and pressing it has to begin at the start
    // again instead of staying at the end.
    await seekToLastSecond(tv);
    await expect(tv.byId("player-play-pause")).toHaveAccessibleName(play);
    await tv.press("select");
    await expectNear(tv, 1);
    await expectPlaying(tv);

    await tv.press("back");
    await tv.expectFocus(programme ?? "");
    await expect.poll(() => requests(service, "DELETE", "/v1/playback/sessions/")).toHaveLength(1);
    // Heartbeats sent during playback are of no interest, so they are dropped once the session has
    // been deleted. Whatever comes after that is from a player that still runs.
    await service.forgetRequests();
    await tv.page.waitForTimeout(2500);
    expect(await requests(service, "POST", "/v1/playback/")).toEqual([]);
  });
}

/**
 * The name carries the channel and the start in minutes, which lets a test find a cell by a name
 * such as "three -10". The id has the end as well, since two programmes of a channel may start
 * together.
 */
const programme = (channelId: string, from: number, to: number): Programme => ({
  id: `${channelId} ${from} ${to}`,
  channelId,
  name: `${channelId} ${from}`,
  start: guideTime(from),
  end: guideTime(to),
  live: false,
  startOverAllowed: true,
  catchUpHours: 0,
  catchUp: false,
  state: "later",
});

const DAY_MIN = 24 * 60;

/** A day from eight hours ago, with these programmes in minutes from now, or the same some days later. */
function guideOf(
  channels: Record<string, readonly (readonly [from: number, to: number])[]>,
  daysLater = 0,
): Guide {
  // Shifts the day, its clock and its programmes together. One day later, a programme from -10
  // starts at 1430 and is named so.
  const later = daysLater * DAY_MIN;
  const [from, to] = [guideTime(later - 480), guideTime(later + 960)];
  return {
    timeZone: "Asia/Dubai",
    now: guideTime(later),
    from,
    to,
    days: [{ date: from.slice(0, 10), start: from, end: to }],
    channels: Object.entries(channels).map(([id, spans], index) => ({
      id,
      name: id,
      number: index + 1,
      kidsSafe: true,
      artwork: {},
      programmes: spans.map(([start, end]) => programme(id, later + start, later + end)),
    })),
  };
}

/**
 * Cells of a minute, cells of twelve hours that fill the day, a channel with nothing, one with
 * nothing on now, and one whose programmes overlap. The channels keep this order as rows 0 to 5.
 */
const ODD_GUIDE = guideOf({
  minutes: [
    [-2, -1],
    [-1, 0],
    [0, 1],
    [1, 2],
    [2, 30],
  ],
  halfDays: [
    [-480, 240],
    [240, 960],
  ],
  hours: [
    [-100, -40],
    [-40, 20],
    [20, 80],
  ],
  nothing: [],
  gaps: [
    [-400, -380],
    [300, 330],
    [900, 960],
  ],
  overlaps: [
    [-60, 60],
    [-30, 30],
    [-30, 0],
    [10, 90],
  ],
});

test("every cell of an odd guide is reached and seen", async ({ tv, service }) => {
  // Triples the time limit, as the test visits the cells one by one.
  test.slow();
  // Of yesterday there is no guide.
  await service.answer(
    { path: "/v1/guide", status: 200, body: ODD_GUIDE, times: 1 },
    { path: "/v1/guide", status: 404 },
  );
  await tv.open("/live");
  await tv.expectFocus(at("watch"));
  await tv.press("down", "down", "down");
  for (const [row, { programmes }] of ODD_GUIDE.channels.entries()) {
    // A channel without programmes still has one cell to focus, at column 0, hence no less than 0.
    const last = Math.max(0, programmes.length - 1);
    await expect(tv.focused()).toHaveAttribute("data-testid", new RegExp(`guideBlock\\.${row}\\.`));
    // The column is the last part of the test id: 3 in `guideBlock.5.3`. Where focus enters a row
    // depends on the row above, so it is read rather than assumed.
    const entered = Number((await tv.focused().getAttribute("data-testid"))?.split(".").at(-1));
    // First back to the row's start, then through the whole row, so that each cell is also checked
    // when reached from its left.
    for (let col = entered - 1; col >= 0; col -= 1) {
      const cell = tv.byId(at(`guideBlock.${row}.${col}`));
      // After a leap it is drawn a moment later, though sooner than a thumb finds the next key.
      await expect(cell).toBeAttached();
      await tv.press("left");
      await expect(cell).toBeFocused();
    }
    for (let col = 0; col <= last; col += 1) {
      if (col > 0) await tv.press("right");
      await tv.expectFocus(at(`guideBlock.${row}.${col}`));
      await expectSeen(tv);
    }
    await tv.press("down");
  }
  // The `down` after the last row leads nowhere, so focus is still on the fourth programme of the
  // sixth channel.
  await tv.expectFocus(at("guideBlock.5.3"));
});

test("a channel that has focus before its row is measured comes into view all the same", async ({ tv }) => {
  // Has to be registered before the page opens, so that the app finds the slow observer in place
  // of the browser's own.
  await tv.page.addInitScript(() => {
    const Observer = window.ResizeObserver;
    window.ResizeObserver = class extends Observer {
      constructor(report: ResizeObserverCallback) {
        // Holds each report back for 700 ms, which leaves time to move focus to a row whose size
        // isn't known yet.
        super((entries, observer) => void setTimeout(report, 700, entries, observer));
      }
    };
  });
  await tv.open("/live", { locale: "ar" });
  await tv.expectFocus(at("watch"));
  await tv.press("down");
  await tv.expectFocus(at("onNowRow.0"));
  // Longer than the 700 ms, so the measurements have arrived by the time the position is judged.
  await tv.page.waitForTimeout(1500);
  await expectSeen(tv);
});

test("the guide of the next day has focus on the same channel, on what is on now", async ({
  tv,
  service,
}) => {
  const day = [
    [-480, -10],
    [-10, 30],
    [30, 960],
  ] as const;
  const channels = { one: day, two: day, three: day };
  await service.answer({ path: "/v1/guide", status: 200, body: guideOf(channels) });
  await tv.open("/live");
  await tv.expectFocus(at("watch"));
  // Three keys lead to the first channel of the grid and two more to the third.
  await tv.press("down", "down", "down", "down", "down");
  await expect(tv.focused()).toHaveAccessibleName(/^three -10,/);
  // Yesterday's guide arrives while the new day is being drawn.
  await service.answer(
    { path: "/v1/guide", status: 200, body: guideOf(channels, 1), times: 1 },
    { path: "/v1/guide", status: 200, body: guideOf(channels), delayMs: 20 },
  );
  // Returning to the foreground makes the app read the guide again. The first request gets the new
  // day, and those after it the old one, a little later.
  await tv.setVisibility("hidden");
  await tv.setVisibility("visible");
  // The programme at -10 a day later: 1440 - 10 = 1430.
  await expect(tv.focused()).toHaveAccessibleName(/^three 1430,/);

  // Back in the foreground, focus is held where it was for a moment.
  await tv.page.waitForTimeout(1000);
  await tv.press("back");
  await tv.expectFocus("tv.TvHome.navItem.3");
  // Splits the first programme in two, so what is on now moves from the second cell to the third,
  // and an old cell index no longer points to it.
  const busyDay = [[-480, -60], [-60, -10], ...day.slice(1)] as const;
  const busyChannels = { one: busyDay, two: busyDay, three: busyDay };
  await service.answer({ path: "/v1/guide", status: 200, body: guideOf(busyChannels, 2) });
  await tv.setVisibility("hidden");
  await tv.setVisibility("visible");
  // 2 × 1440 - 10 = 2870. Once this cell is drawn the new guide is in place, and focus has to stay
  // in the side navigation all the same.
  await expect(tv.page.getByRole("button", { name: /^three 2870,/ })).toBeVisible();
  await tv.page.waitForTimeout(1000);
  await tv.expectFocus("tv.TvHome.navItem.3");
});

test("a guide without channels says so", async ({ tv, service }) => {
  await service.answer({ path: "/v1/guide", status: 200, body: guideOf({}) });
  await tv.open("/live");
  await expect(tv.byId("tv-live-onnow")).toContainText("No channels to show right now.");
  // Without a channel there is nothing to watch, so focus starts on the days.
  await expect(tv.focused()).toHaveText("Today");
});

test("a guide that failed is loaded again", async ({ tv, service }) => {
  await service.answer({ path: "/v1/guide", status: 500 });
  await tv.open("/live");
  await tv.expectFocus(at("guideRetry"));
  // The request stays open, which keeps the screen loading until the answers are set anew below.
  await service.answer({ path: "/v1/guide", held: true });
  await tv.press("select");
  await expect(tv.byId("tv-live-loading")).toBeVisible();
  // Gives the loading screen time to take focus away, which it must not do.
  await tv.page.waitForTimeout(500);
  await tv.expectFocus(at("guideRetry"));
  // Whoever doesn't want to wait can go elsewhere.
  await tv.press("left");
  await expect(tv.byId("tv-side-nav").locator("*:focus")).toBeVisible();
  await tv.press("right");
  await tv.expectFocus(at("guideRetry"));
  // Lifts the rules, so the waiting request is answered with the service's own guide.
  await service.answer();
  await tv.expectFocus(at("watch"));
});

for (const hasFailed of [false, true]) {
  const when = hasFailed ? "after it failed" : "at first";
  test(`a guide that arrives late ${when} leaves the viewer in the side navigation`, async ({
    tv,
    service,
  }) => {
    const held = { path: "/v1/guide", held: true };
    // In one case the first request is left waiting. In the other it fails at once, and the one
    // made by the retry is left waiting.
    await service.answer(hasFailed ? { path: "/v1/guide", status: 500 } : held);
    await tv.open();
    await tv.expectFocus("tv.TvHome.heroPlay");
    await tv.press("back", "down", "select");
    if (hasFailed) {
      await tv.expectFocus(at("guideRetry"));
      await service.answer(held);
      // The retry sits in the screen itself, so Back is needed to be in the side navigation as in
      // the other case.
      await tv.press("select", "back");
    }
    await expect(tv.byId("tv-live-loading")).toBeVisible();
    await tv.page.waitForTimeout(1500);
    await tv.press("up", "up");
    // Read after the keys, since the test is about focus staying wherever the viewer has moved it.
    const item = await tv.byId("tv-side-nav").locator("*:focus").getAttribute("data-testid");
    await service.answer();
    await expect(tv.byId(at("watch"))).toBeVisible();
    // A screen that grabbed focus would do so shortly after it is drawn, so a check made at once
    // could miss it.
    await tv.page.waitForTimeout(500);
    await tv.expectFocus(item ?? "");
    // From the side navigation, Back leads into the screen, which now has its control to focus.
    await tv.press("back");
    await tv.expectFocus(at("watch"));
  });
}

/** The streams of the channels have a window of three hours. */
const expectBehindLive = (app: Application, minutes: number) =>
  expect.poll(async () => Math.abs((await positionOf(app)) - (3 * 3600 - minutes * 60))).toBeLessThan(60);

test("the rewind key starts what is on now over, and the player leaves nothing behind", async ({
  tv,
  service,
}) => {
  await tv.open("/live");
  await tv.expectFocus(at("watch"));
  await tv.press("down", "down", "down", "right");
  // On a programme that is yet to start, the key must do nothing.
  await rewind(tv);
  await tv.press("left");
  await expect(tv.focused()).toHaveAttribute("aria-label", /On now/);
  await expect(tv.screen("LivePlayer")).toBeHidden();
  const programme = await tv.focused().getAttribute("data-testid");
  const label = await tv.focused().getAttribute("aria-label");
  // Takes the start from the label's "hh:mm to". If the label had no such time, the result would
  // be NaN and the position check would fail.
  const [, hours, minutes] = /(\d\d):(\d\d) to/.exec(label ?? "") ?? [];
  await rewind(tv);
  await expect(tv.screen("LivePlayer")).toBeVisible();
  // It is 19:40 in the guide's zone. A programme from 19:00 is thus 40 minutes old, and playback
  // should stand near 10800 - 2400 = 8400 seconds of the three-hour window.
  await expectBehindLive(tv, (19 - Number(hours)) * 60 + 40 - Number(minutes));

  await tv.press("back");
  await tv.expectFocus(programme ?? "");
  // The picture has to be gone from the page as well, not just out of sight.
  await expect(tv.page.locator("video")).toHaveCount(0);
  await expect.poll(() => requests(service, "DELETE", "/v1/playback/sessions/")).toHaveLength(1);
  await service.forgetRequests();
  await tv.page.waitForTimeout(2500);
  expect(await requests(service, "POST", "/v1/playback/")).toEqual([]);
});

/** 22:20 in the guide's zone: a live programme of an hour, which may be started over, is featured. */
const lateEvening = () => guideTime(160);

test("Restart plays the featured programme from its beginning", async ({ tv, service }) => {
  // Set before the screen opens, so that the first guide it reads already has the later time.
  await service.change({ guideNow: lateEvening() });
  await tv.open("/live");
  await tv.expectFocus(at("watch"));
  await tv.press("right");
  await tv.expectFocus(at("startOver"));
  await tv.press("select");
  await expect(tv.screen("LivePlayer")).toBeVisible();
  // The programme began at 22:00, 20 minutes before, so the position is near 10800 - 1200 = 9600
  // seconds, give or take a minute.
  await expectBehindLive(tv, 20);
  await tv.press("back");
  await tv.expectFocus(at("startOver"));
});

// The featured programme and the guide have a button each, and both have to lead to the same
// position.
for (const restart of ["live-featured-start-over", "guide-start-over"]) {
  test(`on phones, Restart plays a programme from its beginning: ${restart}`, async ({ phone, service }) => {
    await service.change({ guideNow: lateEvening() });
    await phone.open("/live");
    await phone.byId(restart).click();
    await expect(phone.screen("LivePlayer")).toBeVisible();
    await expectBehindLive(phone, 20);
  });
}

test("with every server off there is a guide all the same", async ({ tv, service }) => {
  // Cuts off the servers but not the app's own origin, or the page itself couldn't load. Addresses
  // that aren't http, such as blobs, are left alone.
  await tv.page.route(
    (url) => url.protocol.startsWith("http") && url.origin !== new URL(service.clientUrl).origin,
    (route) => route.abort("connectionrefused"),
  );
  await tv.open("/live");
  await tv.expectFocus(at("watch"));
  await tv.press("down", "down", "down");
  await expect(tv.focused()).toHaveAttribute("aria-label", /On now/);
});

test("what is missing loads with the connection, and focus stays", async ({ tv, service }) => {
  // Just the reminders fail, so the guide is usable while their section is missing.
  await service.answer({ path: "/v1/me/reminders", status: 400 });
  await tv.open("/live");
  await tv.expectFocus(at("watch"));
  await expect(tv.byId("tv-live-reminders")).toBeHidden();
  await tv.press("down", "down", "down");
  const programme = await tv.focused().getAttribute("data-testid");

  await tv.page.context().setOffline(true);
  await expect(tv.byId("tv.Frame.offline")).toBeVisible();
  // The failure is lifted while the page is still offline, so the request made when the connection
  // returns can succeed.
  await service.answer();
  await tv.page.context().setOffline(false);
  await expect(tv.byId("tv-live-reminders")).toBeVisible();
  // The reminders have been added to the page by now, and this must not move focus from the
  // programme.
  await tv.expectFocus(programme ?? "");
});

/** The clock times over the guide that its edges cut. */
const cutTimes = ({ page }: Application) =>
  page.getByLabel(/^Programme guide/).evaluate((guide) => {
    const scroller = guide.querySelector("[data-scroll-view]")?.getBoundingClientRect();
    const times = [...guide.querySelectorAll("*")].filter(({ textContent }) =>
      /^\d\d:\d\d$/.test(textContent ?? ""),
    );
    return times
      .filter((time) => {
        // A label is cut when it begins before the scroller's left edge and ends after it: from
        // 180 to 220 with the edge at 200.
        const { left, right } = time.getBoundingClientRect();
        return scroller && left < scroller.left && scroller.left < right;
      })
      .map(({ textContent }) => textContent);
  });

test("the phone's guide is scrolled, tapped and played", async ({ phone, service }) => {
  // The guide opens an hour earlier, in the middle of a half hour's label.
  await service.change({ guideNow: guideTime(-5) });
  await phone.open("/live");
  await phone.byId("guide-now-line").scrollIntoViewIfNeeded();
  expect(await cutTimes(phone)).toEqual([]);
  await phone.byId("guide-block-later-first").click();
  // The whole button has to be in view after the tap, without any scrolling by hand.
  await expect(phone.byId("guide-remind")).toBeInViewport({ ratio: 1 });
  await phone.byId("guide-remind").click();
  await expect(phone.byId("guide-remind")).toHaveText("Reminder set");
  await phone.byId("reminder-remove-first").click();
  await expect(phone.byId("live-reminders-empty")).toBeVisible();

  await phone.byId("guide-day-yesterday").click();
  await expect(phone.byId("guide-now-line")).toBeHidden();
  // From yesterday, this has to change the day as well as scroll to the present.
  await phone.byId("guide-jump-now").click();
  await expect(phone.byId("guide-now-line")).toBeInViewport();
  await phone.byId("guide-day-yesterday").click();
  await phone.byId("guide-block-catchup-first").click();
  await phone.byId("guide-catchup").click();
  await expectNear(phone, 1);
  // An array has to match in length too, so this also says that playback was requested once.
  expect(await requests(service, "GET", "/v1/playback/live/")).toMatchObject([
    { query: { slotId: expect.stringMatching(/^prg_/) } },
  ]);
});
