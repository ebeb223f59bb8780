/*
 * Checks that playback survives a service that refuses or forgets sessions. The tests set rules
 * for the service's answers, open a film, episode or channel, and then change the rules while the
 * picture plays. What the app did is read from two sides: the requests the service recorded, and
 * the page itself. Rules have to be in place before the app opens, because the start request goes
 * out as the player loads.
 */
import { ids } from "../content/ids";
import { createTestDevice } from "../service/testing/device";
import { expectNear, expectPlaying, placeOf, positionOf, tapInPlayer } from "./picture";
import { programmeOnFor } from "./programme-on";
import { type Application, expect, type ServiceControls, test } from "./scenario";

const FILM = ids.title("last-dhow");
const CHILDRENS_FILM = ids.title("lantern-fish");
const CHANNEL = ids.channel("sahil");
const NO_START = { path: "/v1/playback/*", status: 503 };

/**
 * Counts what the service granted: a refused request has a status of 300 or more, and one without
 * an answer has null.
 */
const playback = async (service: ServiceControls) =>
  (await service.requests()).filter(
    ({ path, status }) => path.startsWith("/v1/playback/") && status !== null && status < 300,
  );
const starts = async (service: ServiceControls) =>
  (await playback(service)).filter(({ path }) => !path.includes("/sessions/"));
/** The sessions that the service has heard of, in their order. */
const beating = async (service: ServiceControls) =>
  new Set(
    (await playback(service)).filter(({ path }) => path.endsWith("/heartbeat")).map(({ path }) => path),
  );

/**
 * The same action pauses and resumes, so a test calls it twice to get the picture going again.
 */
const PAUSES = {
  tv: (tv: Application) => tv.press("playPause"),
  phone: (phone: Application) => tapInPlayer(phone, "player-play-pause"),
};

test.use({ hasTouch: true });

test.beforeEach(async ({ service }) => {
  // With a heartbeat a second, a session shows up in `beating` well within the polling times
  // below.
  await service.change({ heartbeatSec: 1 });
  await service.signIn();
});

for (const device of ["tv", "phone"] as const) {
  test(`a film that began without the service gives way to another screen, on a ${device}`, async ({
    service,
    tv,
    phone,
    page,
  }) => {
    const app = device === "tv" ? tv : phone;
    await service.answer(NO_START);
    await app.open(`/play/${FILM}?startSec=900`);
    await expectNear(app, 900);
    await expectPlaying(app);

    // A session for a paused picture would end the one on another screen.
    await PAUSES[device](app);
    // With the 503 lifted, a start would now succeed and be listed, so an empty list after five
    // seconds means that the paused app obtained no session.
    await service.answer();
    await page.waitForTimeout(5000);
    expect(await starts(service)).toEqual([]);

    await PAUSES[device](app);
    await expect.poll(async () => (await beating(service)).size, { timeout: 20_000 }).toBe(1);
    const other = createTestDevice(service.apiUrl, { deviceId: "other" });
    await other.signIn();
    // A resume point past 900 shows that the late session reported its progress. This second start
    // is also what takes the picture from the first screen.
    expect((await other.startPlayback(FILM)).resumeSec).toBeGreaterThan(900);
    await expect(page.getByText("Playing on another screen")).toBeVisible();
  });
}

const NEXT_EPISODE = {
  async tv(tv: Application) {
    // Waiting for the controls to hide gives the key presses a known beginning: "down" then brings
    // them back with focus on play/pause, three steps from the next episode.
    await expect(tv.byId("tv-player-chrome")).toBeHidden({ timeout: 20_000 });
    await tv.press("down");
    await tv.expectFocus("tv.TvPlayer.playPause");
    await tv.press("right", "right", "right");
    await tv.expectFocus("tv.TvPlayer.nextEpisode");
    await tv.press("select");
  },
  phone: (phone: Application) => tapInPlayer(phone, "player-next-episode"),
};

for (const device of ["tv", "phone"] as const) {
  test(`an episode that began without the service gets its subtitles and the next one, on a ${device}`, async ({
    service,
    tv,
    phone,
    page,
  }) => {
    const app = device === "tv" ? tv : phone;
    // An init script runs before the page's own scripts, so the subtitle choice is already stored
    // when the player looks for it.
    await page.addInitScript(() => {
      localStorage["player.tracks.prf_layla"] = JSON.stringify({ text: "text-en" });
    });
    await service.answer(NO_START);
    await app.open(`/play/${ids.episode("pearl-ledger", 1, 1)}?startSec=900`);
    await expectNear(app, 900);
    await expectPlaying(app);
    // The handle stays with this one video element. If the player replaced it when the session
    // arrived, `isConnected` would be false below, although the new picture might look the same.
    const picture = await page.locator("video").elementHandle();
    const place = await placeOf(app);

    await service.answer();
    const subtitles = () =>
      picture?.evaluate((video) =>
        [...(video as HTMLVideoElement).textTracks]
          .filter(({ mode }) => mode !== "disabled")
          .map(({ language }) => language),
      );
    await expect.poll(subtitles, { timeout: 20_000 }).toEqual(["en"]);
    await expectNear(app, place);
    expect(await picture?.evaluate((video) => video.isConnected)).toBe(true);

    await NEXT_EPISODE[device](app);
    await expect(page.getByText("S1 E2").first()).toBeAttached();
  });

  test(`a channel that began without the service can be started over on a ${device}`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = device === "tv" ? tv : phone;
    // This has to come before the 503 rule, because the helper fetches the channel's real response
    // to build its own. The rule it returns is set again once the channel plays.
    const programme = await programmeOnFor(1800, CHANNEL, service);
    await service.answer(NO_START);
    await app.open(`/live/${CHANNEL}`);
    await expectPlaying(app);
    await service.answer(programme);
    await expect.poll(async () => (await beating(service)).size, { timeout: 20_000 }).toBe(1);
    await tapInPlayer(app, "player-start-over");
    // The programme began 1800 seconds ago, which is 30 minutes; the seconds are left open because
    // the test itself takes time.
    await expect(app.byId("player-behind-live")).toHaveText(/^30:\d\d behind live$/);
  });
}

/** The service says nothing of ads, and its streams can be told from those that the device knows. */
const leaveAdsOut = ({ page }: Application) =>
  page.route(
    ({ pathname }) => pathname.startsWith("/v1/playback/") && !pathname.includes("/sessions/"),
    async (route) => {
      const response = await route.fetch();
      const { ads: _, ...start } = await response.json();
      // A start names its stream in one of two fields. The marker goes on whichever is there, so
      // `a.m3u8` is requested as `a.m3u8?started`.
      const stream = "hlsUrl" in start ? "hlsUrl" : "streamUrl";
      await route.fulfill({ response, json: { ...start, [stream]: `${start[stream]}?started` } });
    },
  );

for (const device of ["tv", "phone"] as const) {
  for (const [what, path] of [
    ["film", `/play/${FILM}`],
    ["channel", `/live/${CHANNEL}`],
  ] as const) {
    test(`a ${what} plays in the session of its one start, whose response names no ads, on a ${device}`, async ({
      service,
      tv,
      phone,
      page,
    }) => {
      const app = device === "tv" ? tv : phone;
      await leaveAdsOut(app);
      // The wait is set up before the app opens, or a quick request could go by unnoticed.
      const stream = page.waitForRequest("**/*.m3u8?started");
      await app.open(path);
      await stream;
      await expectPlaying(app);
      await page.waitForTimeout(5000);
      expect(await starts(service)).toHaveLength(1);
      expect(await beating(service)).toHaveProperty("size", 1);
    });
  }
}

test("what was watched after the service had forgotten the session isn't lost", async ({ tv, service }) => {
  await tv.open(`/play/${FILM}?startSec=900`);
  await expectNear(tv, 900);
  await expect.poll(async () => (await beating(service)).size).toBe(1);
  const picture = await tv.page.locator("video").elementHandle();
  // One 404 is enough to end the session for the app. The second distinct heartbeat path shows
  // that it started another.
  await service.answer({ path: "/v1/playback/sessions/*", status: 404, times: 1 });
  await expect.poll(async () => (await beating(service)).size).toBe(2);
  expect(await picture?.evaluate((video) => video.isConnected)).toBe(true);

  // Now neither heartbeats nor new starts get through, so the last four seconds of watching are
  // known to the device alone.
  await service.answer({ path: "/v1/playback/sessions/*", status: 404 }, NO_START);
  await tv.page.waitForTimeout(4000);
  const reached = await positionOf(tv);
  await tv.press("back", "back");
  await expect(tv.byId("tv-tabs")).toBeVisible();
  const other = createTestDevice(service.apiUrl, { deviceId: "other" });
  await other.signIn();
  const stored = async () => (await other.getSyncState()).items.find(({ itemId }) => itemId === FILM);
  // A precision of -0.5 allows a difference of 10^0.5 / 2, about 1.6 seconds. The position of the
  // last heartbeat that got through would be some four seconds behind and fail.
  await expect.poll(stored).toMatchObject({ positionSec: expect.closeTo(reached, -0.5) });
});

for (const device of ["tv", "phone"] as const) {
  test(`a child's daily limit holds without the service too, on a ${device}`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = { tv, phone }[device];
    // 1792 of the 1800 allowed seconds are used up, which leaves eight to watch.
    const rules = { ageBand: "5-8", maxMaturityRank: 1, dailyLimitMin: 30, watchedTodaySec: 30 * 60 - 8 };
    await service.answer({ path: "/v1/me/profiles/*/policy", status: 200, body: rules });
    await service.signIn("prf_noor");
    await app.open();
    const kept = () => app.page.evaluate(() => localStorage.getItem("session.policies"));
    // The policy must be on the device before every request starts to fail, since the limit can
    // then come from nowhere else.
    await expect.poll(kept).toContain('"dailyLimitMin":30');

    await service.answer({ path: "/v1/*", status: 503 });
    await app.open(`/play/${CHILDRENS_FILM}`);
    await expectPlaying(app);
    const stop = app.byId(device === "tv" ? "tv-player-kids" : "player-kids-stop");
    await expect(stop).toContainText("That's all the watching for today.", { timeout: 40_000 });
    // Opening the film afresh must not grant another eight seconds.
    await app.open(`/play/${CHILDRENS_FILM}`);
    await expect(stop).toBeVisible();
  });
}
