/*
 * Opens the player in a browser, on a phone and on television, works it by taps, drags and keys,
 * and checks what the page shows against the requests that the service has recorded. A test signs
 * in, opens the path of a film, an episode or a channel, and waits for a position or an element
 * before it acts, since playback runs on meanwhile. Opening a film again without `startSec` shows
 * that its position was kept, as the path then gives none. Faults come from `service.answer` or
 * from routes on the page, and end before the test looks for recovery.
 */
import { ids } from "../content/ids";
import { expectNear, expectPlaying, playToEnd, positionOf, seekToLastSecond, tapInPlayer } from "./picture";
import { programmeOnFor } from "./programme-on";
import { type Application, expect, type ServiceControls, test } from "./scenario";

const FILM = ids.title("last-dhow");
const EPISODE = ids.episode("pearl-ledger", 1, 1);
const CHANNEL = ids.channel("sahil");
const CREDITS_SEC = 2580;

/**
 * Folds from the left, so minutes and hours need no cases of their own: "29:12" gives 29, then 60
 * * 29 + 12 = 1752; "1:02:03" gives 1, 62, 3723.
 */
const secondsOf = (time: string) => time.split(":").reduce((sum, part) => 60 * sum + Number(part), 0);

/**
 * Reads the recorded requests afresh at each call, so a request still on its way is found only by
 * polling. The filter keeps their order, which lets the film test take the last POST as the latest
 * report.
 */
const sessions = async (service: ServiceControls, method: string) =>
  (await service.requests()).filter(
    (request) => request.method === method && request.path.includes("/playback/sessions/"),
  );

/**
 * The prefix leaves out paths under `sessions/` and `live/`, so the length tells how often
 * playback of a film or an episode was requested.
 */
const starts = async (service: ServiceControls) =>
  (await service.requests()).filter(({ path }) => /^\/v1\/playback\/(ttl|epi)_/.test(path));

// Playwright refuses to tap in a browser context without touch.
test.use({ hasTouch: true });

test.beforeEach(({ service }) => service.change({ heartbeatSec: 1 }));

for (const locale of ["en", "ar"] as const) {
  test(`plays a film by touch and returns to it, in ${locale}`, async ({ phone, service }) => {
    await service.signIn();
    await phone.open(`/play/${FILM}?startSec=600`, { locale });
    await expectNear(phone, 600);
    await expect(phone.byId("player-time")).toBeHidden();

    await tapInPlayer(phone, "player-fwd10");
    // Ten seconds on from 600 is 610; the rest allows for playback that ran on while the controls
    // were hiding.
    await expectNear(phone, 615);
    await tapInPlayer(phone, "player-play-pause");
    const paused = await positionOf(phone);
    // A precision of -0.5 allows a difference below 10^0.5 / 2, about 1.58 seconds. Before the
    // first report the value is undefined, which doesn't match, so polling goes on.
    await expect
      .poll(async () => (await sessions(service, "POST")).at(-1)?.body)
      .toEqual({
        positionSec: expect.closeTo(paused, -0.5),
      });

    await tapInPlayer(phone, "player-close");
    await expect(phone.byId("home-modern")).toBeVisible();
    // Waits for the session's end to reach the service before the film is opened again, so that
    // the new start can't overtake it.
    await expect.poll(async () => (await sessions(service, "DELETE")).length).toBe(1);
    await phone.open(`/play/${FILM}`, { locale });
    await expectNear(phone, paused);
  });
}

/** Drags along the time line without letting go, and returns the time that it shows. */
async function holdTimeLine({ byId, page }: Application): Promise<number> {
  const timeLine = byId("player-scrubber");
  // The bar is measured once and the drag relies on those numbers, so the time line has to be
  // ready first.
  await expect(timeLine).toHaveAttribute("aria-busy", "false");
  const bar = await timeLine.boundingBox();
  if (!bar) throw new Error("No time line");
  const y = bar.y + bar.height / 2;
  // Starts 10 pixels inside the left edge and ends a quarter of the way along. The three steps
  // send moves in between, as a drag does. The button stays down on return, so the caller has to
  // release it.
  await page.mouse.move(bar.x + 10, y);
  await page.mouse.down();
  await page.mouse.move(bar.x + bar.width / 4, y, { steps: 3 });
  const tip = byId("player-scrub-tip");
  // Waits for the tip to catch up with the pointer before its text is read; a quarter of the bar
  // lies at 28 to 30 minutes.
  await expect(tip).toContainText(/^Opening · (28|29|30):/);
  const [, time = ""] = ((await tip.textContent()) ?? "").split(" · ");
  return secondsOf(time);
}

test("a drag along the time line seeks where it ends", async ({ phone, service, page }) => {
  await service.signIn();
  await phone.open(`/play/${FILM}`);
  await expect(phone.byId("player-play-pause")).toHaveRole("button");
  // With playback paused, the position after the release comes from the seek alone and can be
  // compared with the tip's time.
  await tapInPlayer(phone, "player-play-pause");
  const sec = await holdTimeLine(phone);
  await page.mouse.up();
  await expectNear(phone, sec);
});

test("a film that ends during a drag plays on where that ends", async ({ phone, service, page }) => {
  await service.signIn();
  await phone.open(`/play/${FILM}`);
  await expectPlaying(phone);
  await tapInPlayer(phone, "player-fwd10");
  const sec = await holdTimeLine(phone);
  // The mouse button is still down here, so the film reaches its end within the drag. The release
  // must then both seek back and set playback going again.
  await playToEnd(phone);
  await page.mouse.up();
  await expectNear(phone, sec);
  await expectPlaying(phone);
});

/**
 * Each row pairs an answer of the service with the element and words that the viewer should get
 * for it. A row without `titleId` is tried on `FILM`, through the default in the loop below.
 */
const REFUSALS = [
  { code: "NOT_FOUND", status: 404, shows: "player-unavailable", text: "This isn't available to watch" },
  { code: "KIDS_BEDTIME", status: 403, shows: "player-kids-stop", text: "It's bedtime." },
  { code: "STREAM_LIMIT", status: 409, shows: "player-error", text: "Playback didn't start" },
  {
    code: "INTERNAL",
    status: 503,
    titleId: "ttl_unknown",
    shows: "unavailable-playbackStart",
    text: "Playback isn't available",
  },
];

for (const { code, status, titleId = FILM, shows, text } of REFUSALS) {
  test(`says why nothing plays after ${code}`, async ({ phone, service }) => {
    await service.signIn();
    // The answer's path and the opened path use the same id, so the refusal meets the request that
    // this page makes.
    await service.answer({ path: `/v1/playback/${titleId}`, status, body: { error: { code } } });
    await phone.open(`/play/${titleId}`);
    await expect(phone.byId(shows)).toContainText(text);
    await tapInPlayer(phone, "player-close");
    await expect(phone.byId("home-modern")).toBeVisible();
  });
}

test("goes on here after another screen had taken over", async ({ phone, service }) => {
  await service.signIn();
  await phone.open(`/play/${FILM}?startSec=900`);
  await expectNear(phone, 900);
  // Limited to one request: if the refusal lasted, it would also hit the session that "Watch here"
  // begins.
  await service.answer({ path: "/v1/playback/sessions/*", status: 410, times: 1 });
  await expect(phone.byId("player-elsewhere")).toContainText("Playing on another screen");
  // A session that was taken over isn't ended from here. This is read once, after the message has
  // appeared, as there is no request to wait for.
  expect(await sessions(service, "DELETE")).toEqual([]);
  await phone.page.getByText("Watch here").click();
  // Playback ran on from 900 until the refusal came, hence a little more than the start.
  await expectNear(phone, 905);
  // One start for opening the page and one for "Watch here".
  expect(await starts(service)).toHaveLength(2);
});

test("tries a stream again that didn't open", async ({ phone, service, page }) => {
  await service.signIn();
  await page.route("**/last-dhow/main.m3u8", (route) => route.fulfill({ status: 404 }));
  await phone.open(`/play/${FILM}?startSec=900`);
  await expect(phone.byId("player-error")).toContainText("We can't play this right now. Try again.");
  // The playlist has to be reachable again before the button is pressed, or the second attempt
  // would fail like the first. Position 900 must survive the failure.
  await page.unroute("**/last-dhow/main.m3u8");
  await phone.byId("player-error").getByRole("button").click();
  await expectNear(phone, 900);
});

test("keeps the viewer's subtitles for the next title", async ({ phone, service }) => {
  await service.signIn();
  await phone.open(`/play/${FILM}`);
  // Establishes the state before the choice; otherwise "English" on the episode could be a default
  // and prove nothing.
  await expect(phone.byId("player-subtitles")).toContainText("Off");
  await tapInPlayer(phone, "player-subtitles");
  await phone.byId("track-text-en").click();
  await phone.byId("tracks-done").click();
  await phone.open(`/play/${EPISODE}`);
  await expect(phone.byId("player-subtitles")).toContainText("English");
  await tapInPlayer(phone, "player-subtitles");
  await phone.byId("track-text-off").click();
  const kept = await phone.page.evaluate(() => localStorage["player.tracks.prf_layla"]);
  // Turning subtitles off is stored as an explicit null. `toEqual` would not accept an object that
  // merely lacks `text`.
  expect(JSON.parse(kept)).toEqual({ text: null });
});

test("the next episode follows the credits", async ({ phone, service }) => {
  await service.signIn();
  // Starts at 2580 - 3 = 2577, so the card for the next episode comes after a short stretch of
  // playback.
  await phone.open(`/play/${EPISODE}?startSec=${CREDITS_SEC - 3}`);
  await expect(phone.byId("player-next")).toContainText("E2");
  await expect(phone.byId("next-countdown")).toHaveText("6");
  // Cancelling stops the countdown but has to leave the card in place, since the next press is on
  // its button.
  await phone.byId("next-cancel").click();
  await phone.byId("next-play-now").click();
  await expect(phone.byId("player-episode-title")).toHaveText("S1 E2");
  await tapInPlayer(phone, "player-close");
  await expect(phone.byId("home-modern")).toBeVisible();
});

for (const locale of ["en", "ar"] as const) {
  test(`a next episode that waits leaves room for the controls, in ${locale}`, async ({ phone, service }) => {
    await service.signIn();
    await phone.open(`/play/${EPISODE}?startSec=${CREDITS_SEC - 3}`, { locale });
    // Without this the countdown could start the next episode while the three sizes are being
    // measured.
    await phone.byId("next-cancel").click();
    await tapInPlayer(phone, "player-play-pause");
    for (const [width, height] of [
      [390, 844],
      [844, 390],
      [640, 360],
    ] as const) {
      await phone.page.setViewportSize({ width, height });
      const card = await phone.byId("player-next").boundingBox();
      const bar = await phone.byId("player-close").boundingBox();
      const middle = await phone.byId("player-play-pause").boundingBox();
      // The card must begin at or below the lower edge of the close button: with a button at 16
      // that is 44 high, at 60 or more. A missing card gives undefined, which fails the
      // comparison.
      expect(card?.y).toBeGreaterThanOrEqual((bar?.y ?? 0) + (bar?.height ?? 0));
      // The card must also end above the play button, so it fits between the two even on a screen
      // 360 pixels high.
      expect((card?.y ?? 0) + (card?.height ?? 0)).toBeLessThan(middle?.y ?? 0);
    }
    await phone.byId("next-play-now").click();
    // Looks for the digit alone, as the words around it may differ between the languages.
    await expect(phone.byId("player-episode-title")).toContainText("2");
  });
}

test("no next episode starts while playback is paused", async ({ phone, service, page }) => {
  await service.signIn();
  await phone.open(`/play/${EPISODE}?startSec=${CREDITS_SEC - 3}`);
  const countdown = phone.byId("next-countdown");
  await expect(countdown).toBeVisible();
  // As another application does that begins to play.
  await page.locator("video").evaluate((video: HTMLVideoElement) => video.pause());
  // Longer than the countdown, which another test sees at 6, so a countdown that ignored the pause
  // would have changed the episode by now.
  await page.waitForTimeout(8000);
  await expect(phone.byId("player-episode-title")).toHaveText("S1 E1");
  await tapInPlayer(phone, "player-play-pause");
  await expect(countdown).toBeVisible();
  await expect(phone.byId("player-episode-title")).toHaveText("S1 E2");
});

test("waits in the background, and goes on from there", async ({ phone, service, page }) => {
  await service.signIn();
  await phone.open(`/play/${FILM}?startSec=1200`);
  // Being past the start, not just at it, shows that the film is moving before it is sent to the
  // background.
  await expect.poll(() => positionOf(phone)).toBeGreaterThan(1200);
  const left = await positionOf(phone);
  await phone.setVisibility("hidden");
  await expect.poll(async () => (await sessions(service, "DELETE")).length).toBe(1);
  const [stop] = await sessions(service, "DELETE");
  // The query holds text, hence `Number`. A request without a position gives NaN, which fails the
  // comparison.
  expect(Math.abs(Number(stop?.query.positionSec) - left)).toBeLessThan(3);
  await expect(page.locator("video")).toHaveCount(0);
  await phone.setVisibility("visible");
  await expectNear(phone, left);
  // Coming back asks for playback a second time, because hiding had ended the first session.
  expect(await starts(service)).toHaveLength(2);
});

test("loses no more than a moment when the page or the service goes away", async ({
  phone,
  service,
  page,
}) => {
  await service.signIn();
  await phone.open(`/play/${FILM}?startSec=1200`);
  await expectNear(phone, 1200);
  await service.answer({ path: "/v1/*", status: 0 });
  await tapInPlayer(phone, "player-fwd10");
  // Lets two beats of one second pass while the service is away, so the position read next is one
  // it wasn't told.
  await page.waitForTimeout(2500);
  const left = await positionOf(phone);
  // Leaves the application by navigation, without the close button. The service answers again
  // before the film is reopened.
  await page.goto(service.apiUrl);
  await service.answer();
  await phone.open(`/play/${FILM}`);
  await expectNear(phone, left);
});

test("a programme that is on starts from its beginning", async ({ phone, service }) => {
  // 1800 seconds are 30 minutes, the distance from live that starting over must show.
  await programmeOnFor(1800, CHANNEL, service);
  await service.signIn();
  await phone.open(`/live/${CHANNEL}?startOver=true`);
  await expect(phone.byId("player-behind-live")).toHaveText(/^30:\d\d behind live$/);
  await expectPlaying(phone);
  await phone.setVisibility("hidden");
  await expect(phone.page.locator("video")).toHaveCount(0);
  await phone.setVisibility("visible");
  // The distance can slip to just under half an hour while the page is hidden, so 29 minutes pass
  // as well.
  await expect(phone.byId("player-behind-live")).toHaveText(/^(29|30):\d\d behind live$/);
  await expectPlaying(phone);
  const start = await positionOf(phone);
  await tapInPlayer(phone, "player-go-live");
  // Going live covers about 1800 seconds; 1700 leaves room for drift yet can't be reached by
  // playing on.
  await expect.poll(() => positionOf(phone)).toBeGreaterThan(start + 1700);
  await expectPlaying(phone);
  await tapInPlayer(phone, "player-start-over");
  await expect(phone.byId("player-behind-live")).toHaveText(/^30:\d\d behind live$/);
});

for (const device of ["tv", "phone"] as const) {
  test(`a channel names and starts over what has come on since, on a ${device}`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = device === "tv" ? tv : phone;
    const get = async (path: string) => (await fetch(`${service.apiUrl}${path}`)).json();
    // A negative number lies ahead: `minutesAgo(-20)` is twenty minutes from now.
    const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();
    const played = `/v1/playback/live/${CHANNEL}`;
    // Fetched before the answers are replaced, then overridden by the later keys. The start of
    // playback still names a programme that ended twenty minutes ago, while `/v1/live` names its
    // successor.
    const joined = {
      ...(await get(played)),
      programme: { name: "The old one" },
      onNow: { name: "The old one", start: minutesAgo(60), end: minutesAgo(20) },
      startOverAllowed: true,
      liveEdgeOffsetSec: 3600,
    };
    const onNow = { id: "new", name: "The new one", start: minutesAgo(20), end: minutesAgo(-20) };
    const live = await get("/v1/live");
    const channels = live.channels.map((channel: { id: string }) =>
      channel.id === CHANNEL ? { ...channel, onNow: { ...onNow, startOverAllowed: true } } : channel,
    );
    await service.answer(
      { path: played, status: 200, body: joined },
      { path: "/v1/live", status: 200, body: { ...live, channels } },
    );
    await service.signIn();
    await app.open(`/live/${CHANNEL}`);
    await expect(app.page.getByText("The new one", { exact: true })).toBeVisible();
    await expectPlaying(app);
    await tapInPlayer(app, "player-start-over");
    // The new programme began 20 minutes ago. Starting over the old one would show about 60.
    await expect(app.byId("player-behind-live")).toHaveText(/^20:\d\d behind live$/);
  });
}

test("a programme of the past goes on where the viewer left it, and plays again after its end", async ({
  phone,
  service,
  page,
}) => {
  const yesterday = new Date(Date.now() - 86_400_000).toISOString();
  const guide = await (await fetch(`${service.apiUrl}/v1/guide?from=${yesterday}&days=2`)).json();
  const { programmes } = guide.channels.find(({ id }: { id: string }) => id === CHANNEL);
  // Takes the last programme in the list that has ended, which is the latest one if the list runs
  // by time.
  const past = programmes.findLast(({ end }: { end: string }) => Date.parse(end) < Date.now());
  await service.signIn();
  await phone.open(`/live/${CHANNEL}?slotId=${past.id}`);
  await expect.poll(() => positionOf(phone)).toBeGreaterThan(3);
  const sought = await page.locator("video").evaluate((video: HTMLVideoElement) => {
    video.currentTime += 300;
    return video.currentTime;
  });
  // An element reports its new time before it has got there.
  await expect.poll(() => positionOf(phone)).toBeGreaterThan(sought + 1);
  const left = await positionOf(phone);
  await phone.setVisibility("hidden");
  await expect(page.locator("video")).toHaveCount(0);
  await phone.setVisibility("visible");
  await expectNear(phone, left);

  await seekToLastSecond(phone);
  await expect(phone.byId("player-play-pause")).toHaveAccessibleName("Play");
  await tapInPlayer(phone, "player-play-pause");
  // After the end, Play begins at the start and not at the position kept earlier.
  await expectNear(phone, 1);
  await expectPlaying(phone);
});

test("a channel outlives an outage of ten seconds", async ({ phone, service, page }) => {
  await service.signIn();
  await phone.open(`/live/${CHANNEL}`);
  await expect.poll(() => positionOf(phone)).toBeGreaterThan(0);
  const playlists = "**/media/*/*/index.m3u8";
  // Listening begins before the route is set, so a request made in between isn't missed; the ten
  // seconds then count from a request for a playlist.
  const failed = page.waitForRequest(playlists);
  await page.route(playlists, (route) => route.fulfill({ status: 503 }));
  await failed;
  await page.waitForTimeout(10_000);
  await page.unroute(playlists);
  // Waits for a playlist that arrived, so the checks below concern the player after the outage.
  await page.waitForResponse((response) => response.url().endsWith("index.m3u8") && response.ok());
  await expect(phone.byId("player-error")).toBeHidden();
  const reached = await positionOf(phone);
  await expect.poll(() => positionOf(phone)).toBeGreaterThan(reached);
});

test("a channel goes on behind segments that were missing", async ({ phone, service, page }) => {
  await service.signIn();
  await phone.open(`/live/${CHANNEL}`);
  await expect.poll(() => positionOf(phone)).toBeGreaterThan(0);
  await service.answer({ path: "/media/*/segments/*", status: 404 });
  // Notes how far the video had loaded before segments went missing. At four times the speed, 25
  // seconds can use up as much as 100 seconds of video, so what was loaded runs out sooner.
  const fetchedSec = await page.locator("video").evaluate((video: HTMLVideoElement) => {
    video.playbackRate = 4;
    return video.buffered.end(video.buffered.length - 1);
  });
  await page.waitForTimeout(25_000);
  await service.answer();
  // A position beyond the loaded end shows that playback got past the gap.
  await expect.poll(() => positionOf(phone), { timeout: 20_000 }).toBeGreaterThan(fetchedSec + 2);
});

for (const [locale, pause, behind] of [
  ["en", "Pause", /^\d:\d\d behind live$/],
  ["ar", "إيقاف مؤقت", /^متأخر \d:\d\d عن البث المباشر$/],
] as const) {
  test(`a channel on television, in ${locale}`, async ({ tv, service, page }) => {
    // The clock has to be installed before the page opens, so that the page's timers run on it and
    // `runFor` can move them.
    await page.clock.install();
    await service.signIn();
    await tv.open(`/live/${CHANNEL}`, { locale });
    await expect(tv.byId("live-badge")).toBeVisible();
    await tv.expectFocus("player-play-pause");
    await expect(tv.byId("player-play-pause")).toBeHidden();
    await expect(tv.byId("live-badge")).toBeHidden();
    await tv.expectFocus("player-surface");
    // With the controls hidden, the first press only brings them back; the second one pauses.
    await tv.press("select");
    await tv.expectFocus("player-play-pause");
    await expect(tv.byId("player-play-pause")).toHaveAccessibleName(pause);
    await tv.press("select");
    // Takes the paused channel 44 seconds back from live without waiting for them, which fits the
    // single minute digit in `behind`.
    await page.clock.runFor(44_000);
    await expect(tv.byId("player-behind-live")).toHaveText(behind);
    await tv.press("down");
    // Walks along the controls until the one for live has focus, so their number and order may
    // change. In Arabic the row is mirrored and the walk goes left.
    while (!(await tv.byId("player-go-live").evaluate((control) => control === document.activeElement))) {
      await tv.press(locale === "ar" ? "left" : "right");
    }
    await tv.press("select");
    await expect(tv.byId("player-behind-live")).toBeHidden();
    await expect(tv.byId("live-badge")).toBeVisible();
    await tv.expectFocus("player-play-pause");
    await tv.press("back");
    await tv.expectLeft();
  });
}
