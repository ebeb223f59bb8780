/*
 * Checks that a film or episode goes on from the newest place known, whether that was reached on
 * this device, on another one or as a guest. watchElsewhere records a place directly at the
 * service, and watchFrom starts the page at a chosen second. The page is then reloaded, hidden,
 * signed in or cut off, and expectNear tells where it goes on. The order of these steps is the
 * point of each test, since the later viewing has to win even where its position is the smaller
 * one.
 */
import { ids } from "../content/ids";
import { createTestDevice } from "../service/testing/device";
import { expectNear, expectPlaying, tapInPlayer } from "./picture";
import { pullPlug } from "./pull-plug";
import { type Application, expect, type ServiceControls, test } from "./scenario";
import { askForCode, CODE, enterCode } from "./tv-sign-in";

const FILM = ids.title("last-dhow");
const EPISODE = ids.episode("pearl-ledger", 1, 1);
const NEXT_EPISODE = ids.episode("pearl-ledger", 1, 2);
const PLAYED_SEC = 900;
/** In the credits of the film. */
const FILM_END_SEC = 7020;

/**
 * Both are toggles: the same call pauses a film that plays and plays one that is paused, so the
 * tests have to keep track of which it is.
 */
const PRESSES_PLAY = {
  tv: (tv: Application) => tv.press("playPause"),
  phone: (phone: Application) => tapInPlayer(phone, "player-play-pause"),
};

/** Plays an item up to a position on another device of the same viewer. */
async function watchElsewhere(service: ServiceControls, itemId: string, toSec: number) {
  // Each call makes a new client under the same device id. The position is simply stated when the
  // session stops, so no time has to be spent playing.
  const other = createTestDevice(service.apiUrl, { deviceId: "other" });
  await other.signIn();
  const { sessionId } = await other.startPlayback(itemId);
  await other.stopSession(sessionId, toSec);
  return other;
}

const ACCOUNT = "viewer@example.com";

/**
 * Both ways end on the home after a profile has been chosen, so a test can go on without knowing
 * which device it has.
 */
const SIGNS_IN = {
  async tv(tv: Application) {
    await tv.open("/signin");
    await askForCode(tv, ACCOUNT);
    await enterCode(tv);
    await tv.expectFocus("tv.TvProfiles.profile.0");
    await tv.press("select");
    await expect(tv.byId("tv-home")).toBeVisible();
  },
  async phone(phone: Application) {
    await phone.open("/signin");
    await phone.byId("signin-identifier").fill(ACCOUNT);
    await phone.byId("signin-continue").click();
    // The whole code goes into the first box, and no button is pressed to send it.
    await phone.byId("verify-digit-1").fill(CODE);
    await phone.byId("whos-profile-first").click();
    await expect(phone.byId("home-modern")).toBeVisible();
  },
};

// Playwright can tap only in a browser context that has touch.
test.use({ hasTouch: true });

/** Begins somewhere by a link, as nobody would want to have to do again. */
async function watchFrom(app: Application, startSec: number) {
  await app.open(`/play/${FILM}?startSec=${startSec}`);
  await expectNear(app, startSec);
  // Before the film's length is known, the device keeps no place in it.
  await expectPlaying(app);
}

for (const device of ["tv", "phone"] as const) {
  test(`a player that is loaded again goes on where it was, on a ${device}`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = device === "tv" ? tv : phone;
    await service.signIn();
    await watchFrom(app, PLAYED_SEC);
    // Had startSec stayed in the address, the reload would begin at 900 again and the seconds
    // played since would be lost.
    expect(new URL(app.page.url()).searchParams.has("startSec")).toBe(false);
    await app.page.waitForTimeout(4000);
    await app.page.reload();
    // Four seconds were played from 900, so about 904 is expected.
    await expectNear(app, PLAYED_SEC + 4);
  });

  test(`a film that stood open goes on where another device got to, on a ${device} whose clock is ahead`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = device === "tv" ? tv : phone;
    // Puts the device five minutes ahead, and before the page opens. By its own clock, the place
    // it keeps looks later than the one the other device makes seconds afterwards, so the two
    // times can't be compared as they stand.
    await app.page.clock.install({ time: Date.now() + 300_000 });
    await service.signIn();
    await watchFrom(app, PLAYED_SEC);
    await app.setVisibility("hidden");
    // The player has to be gone before the other device begins, or the two would be watching at
    // the same time.
    await expect(app.page.locator("video")).toHaveCount(0);
    // Responses tell the service's time to the second.
    await app.page.waitForTimeout(2000);
    await watchElsewhere(service, FILM, PLAYED_SEC + 1200);
    await app.setVisibility("visible");
    await expectNear(app, PLAYED_SEC + 1200);
  });

  test(`an episode that was finished elsewhere doesn't begin again, on a ${device}`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = device === "tv" ? tv : phone;
    await service.signIn();
    await app.open(`/play/${EPISODE}?startSec=${PLAYED_SEC}`);
    await expectPlaying(app);
    await app.setVisibility("hidden");
    await expect(app.page.locator("video")).toHaveCount(0);
    // This is far enough into the episode for it to count as finished, as the state below shows.
    const other = await watchElsewhere(service, EPISODE, 2650);
    await app.setVisibility("visible");
    await expect(app.byId(device === "tv" ? "tv-home" : "home-modern")).toBeVisible();
    // Leaves time for a late write from this device, which could otherwise overwrite the finished
    // state after the check.
    await app.page.waitForTimeout(2000);
    const { items } = await other.getSyncState();
    // The array has to match in length too, so no second entry may have been made, such as one for
    // the next episode.
    expect(items).toMatchObject([{ itemId: EPISODE, positionSec: 2650, finished: true }]);
    expect(await other.startPlayback(ids.title("pearl-ledger"))).toMatchObject({ episodeId: NEXT_EPISODE });
  });

  test(`a paused film whose session is gone plays on where another device got to, on a ${device}`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = device === "tv" ? tv : phone;
    await service.change({ heartbeatSec: 1 });
    await service.signIn();
    await watchFrom(app, PLAYED_SEC);
    await PRESSES_PLAY[device](app);
    // With a heartbeat each second, the paused player soon learns that its session is gone. The
    // 404 comes only once, so the session that follows is left alone.
    await service.answer({ path: "/v1/playback/sessions/*", status: 404, times: 1 });
    await app.page.waitForTimeout(2500);
    const other = await watchElsewhere(service, FILM, PLAYED_SEC + 1200);
    await PRESSES_PLAY[device](app);
    await expectNear(app, PLAYED_SEC + 1200);
    // Lets a heartbeat or two of the new session arrive. Had it gone on from the old place, one of
    // them would have put the account back to about 900.
    await app.page.waitForTimeout(1500);
    const { items } = await other.getSyncState();
    expect(items[0]?.positionSec).toBeGreaterThanOrEqual(PLAYED_SEC + 1200);
  });

  test(`a film that was paused in the background leaves playback to another screen until Play, on a ${device}`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = device === "tv" ? tv : phone;
    await service.signIn();
    await watchFrom(app, PLAYED_SEC);
    await PRESSES_PLAY[device](app);
    await app.setVisibility("hidden");
    await app.page.waitForTimeout(1000);
    const other = createTestDevice(service.apiUrl, { deviceId: "other" });
    await other.signIn();
    const { sessionId } = await other.startPlayback(FILM);
    await app.setVisibility("visible");
    // Time enough for the page to take playback back by mistake now that it is in sight.
    await app.page.waitForTimeout(4000);
    // This call would reject if the other device had lost its session, so it proves that nothing
    // was taken over, and it moves the newest place to 2100.
    await other.heartbeat(sessionId, PLAYED_SEC + 1200);
    const isPaused = () => app.page.locator("video").evaluate((video: HTMLVideoElement) => video.paused);
    expect(await isPaused()).toBe(true);

    await PRESSES_PLAY[device](app);
    await expectNear(app, PLAYED_SEC + 1200);
    await expectPlaying(app);
    // Pressing Play did take the session over, and the other device now gets 410.
    await expect(other.heartbeat(sessionId, PLAYED_SEC + 1200)).rejects.toMatchObject({ status: 410 });
  });

  test(`an episode that was due goes on where another device got to, on a ${device}`, async ({
    service,
    tv,
    phone,
  }) => {
    // Finishes the first episode, so that the series' page offers to resume with the second.
    await watchElsewhere(service, EPISODE, 2690);
    await service.signIn();
    const app = device === "tv" ? tv : phone;
    await app.open(`/title/${ids.title("pearl-ledger")}`);
    const resume = app.page.getByRole("button", { name: "Resume S1 E2" });
    await expect(resume).toBeVisible();
    // Comes after the button is on the page, so the page can't have known of these 600 seconds
    // when it drew the offer.
    await watchElsewhere(service, NEXT_EPISODE, 600);
    await resume.click();
    await expectNear(app, 600);
  });

  for (const screen of ["home", "series' page"]) {
    test(`an old offer on the ${screen} of an episode finished elsewhere plays what is due, on a ${device}`, async ({
      service,
      tv,
      phone,
    }) => {
      const app = device === "tv" ? tv : phone;
      await watchElsewhere(service, EPISODE, PLAYED_SEC);
      await service.signIn();
      await app.open(screen === "home" ? "/" : `/title/${ids.title("pearl-ledger")}`);
      const offer =
        screen === "home"
          ? app.page.getByRole("button", { name: /^The Pearl Ledger/ }).first()
          : app.page.getByRole("button", { name: "Resume S1 E1" });
      await expect(offer).toBeVisible();
      // The offer on the page is for the first episode at 900 seconds. From here on that is out of
      // date, as the first is finished and the second stands at 600.
      await watchElsewhere(service, EPISODE, 2690);
      const other = await watchElsewhere(service, NEXT_EPISODE, 600);
      await offer.click();
      await expectNear(app, 600);
      await app.page.waitForTimeout(2000);
      // A reload has to stay with the episode that was due and not fall back to the one that the
      // offer named.
      await app.page.reload();
      await expectNear(app, 600);
      const { items } = await other.getSyncState();
      // Choosing the old offer must not mark the first episode as begun again.
      expect(items.find(({ itemId }) => itemId === EPISODE)).toMatchObject({ finished: true });
    });
  }
}

for (const device of ["tv", "phone"] as const) {
  // Neither the account's place nor the guest's wins as such. A glance at 0 leaves the account's
  // 900 and getting to 2100 replaces it, but 900 also replaces 7020, because that film was
  // finished and begun anew.
  for (const { how, accountSec = PLAYED_SEC, toSec, goesOnAt } of [
    { how: "a glance at the film", toSec: 0, goesOnAt: PLAYED_SEC },
    { how: "getting further", toSec: PLAYED_SEC + 1200, goesOnAt: PLAYED_SEC + 1200 },
    { how: "watching a finished film again", accountSec: FILM_END_SEC, toSec: 900, goesOnAt: 900 },
  ]) {
    test(`signing in after ${how} as a guest loses no place, on a ${device}`, async ({
      service,
      tv,
      phone,
    }) => {
      const app = device === "tv" ? tv : phone;
      // The account's place is made before the guest's viewing, so that the guest's is the later
      // one.
      const other = await watchElsewhere(service, FILM, accountSec);
      await watchFrom(app, toSec);
      await app.page.waitForTimeout(2000);
      await SIGNS_IN[device](app);
      // Opened without startSec, so the position has to come from what was kept.
      await app.open(`/play/${FILM}`);
      await expectNear(app, goesOnAt);
      // The guest's place may reach the account a little later, and playing moves it on meanwhile,
      // hence the poll and the lower bound.
      await expect
        .poll(async () => (await other.getSyncState()).items[0]?.positionSec)
        .toBeGreaterThanOrEqual(goesOnAt);
    });
  }
}

for (const device of ["tv", "phone"] as const) {
  test(`a film goes on where it was when the power was cut, long before a heartbeat, on a ${device}`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = device === "tv" ? tv : phone;
    // With 300 seconds between heartbeats, none falls due in the 11 seconds played. The place near
    // 910 has to come from what the device itself has kept.
    await service.change({ heartbeatSec: 300 });
    await service.signIn();
    await watchFrom(app, PLAYED_SEC);
    await app.page.waitForTimeout(11_000);
    // The old page is finished with after this, and the test goes on with the application that is
    // returned.
    const next = await pullPlug(app, service, device);
    await next.open(`/play/${FILM}`);
    await expectNear(next, PLAYED_SEC + 10);
  });
}

test("a guest's player does too", async ({ tv }) => {
  await watchFrom(tv, PLAYED_SEC);
  await tv.page.reload();
  await expectNear(tv, PLAYED_SEC);
});

test("a film goes on where it was left when the service is gone the next day", async ({ tv, service }) => {
  await service.signIn();
  await watchFrom(tv, PLAYED_SEC);
  await tv.press("back", "back");
  await expect(tv.byId("tv-tabs")).toBeVisible();
  // Set only after the player has been left. From then on the service can't tell the place, so the
  // device has to know it.
  await service.answer({ path: "/v1/*", status: 503 });
  await tv.open(`/play/${FILM}`);
  await expectNear(tv, PLAYED_SEC);
});

test("an older place on a card doesn't take the viewer back", async ({ tv, service }) => {
  await service.change({ heartbeatSec: 1 });
  await service.signIn();
  await watchFrom(tv, PLAYED_SEC);
  await tv.press("back", "back");
  // The card has to exist with its place near 900 before the later viewing, as it is the older
  // place that this test needs.
  await expect(tv.byId("tv-home-section-continue")).toBeVisible();

  const laterSec = PLAYED_SEC + 400;
  // Requests for sessions fail from here on, so the service doesn't learn through them of the
  // place near 1300, and the device alone holds it.
  await service.answer({ path: "/v1/playback/sessions/*", status: 503 });
  await watchFrom(tv, laterSec);
  await tv.page.waitForTimeout(2000);
  const next = await pullPlug(tv, service);
  // Home reads its rows before the service has received the later place.
  await service.answer({ path: "/v1/me/sync", delayMs: 5000 });
  await next.open();
  await next.byId("tv-home-section-continue").getByRole("button").first().click();
  // The card still offers about 900, but the device's own later place has to win.
  await expectNear(next, laterSec);
});
