import { ids } from "../content/ids";
import { createTestDevice } from "../service/testing/device";
import { positionOf } from "./picture";
import { type Application, expect, type ServiceControls, test } from "./scenario";

const SERIES = "pearl-ledger";
const TITLE = ids.title(SERIES);
const PATH = `/title/${TITLE}`;
const control = (target: string) => `tv.TvTitle.${target}`;

/** Layla has watched so far, on another device. */
async function watched({ apiUrl }: ServiceControls, episode: number, positionSec: number) {
  const device = createTestDevice(apiUrl);
  await device.signIn();
  const { sessionId } = await device.startPlayback(ids.episode(SERIES, 1, episode));
  await device.stopSession(sessionId, positionSec);
}

async function openSignedIn(app: Application, service: ServiceControls, path = PATH) {
  await service.signIn();
  await app.open(path);
}

const playbacks = async (service: ServiceControls, method: string) =>
  (await service.requests()).filter(
    (request) => request.method === method && request.path.startsWith("/v1/playback/"),
  );

test("a series goes on where its viewer stopped", async ({ tv, service }) => {
  await watched(service, 2, 900);
  await openSignedIn(tv, service);
  await tv.expectFocus(control("play"));
  await expect(tv.byId("tv-title-actions").getByRole("button")).toHaveText([
    "Resume S1 E2",
    "Restart",
    "Episodes",
    "My list",
    "Audio & subtitles",
  ]);
  await expect(tv.byId("tv-title-resume")).toContainText("31 min left");

  await tv.press("right", "right", "select");
  await tv.expectFocus(control("episodeCard.1"));
  await expect(tv.byId(control("episodeCard.1"))).toHaveAccessibleName(/Play episode 2, Four Ports, .* left/);
});

test("My list keeps what the viewer put on it", async ({ tv, service }) => {
  await openSignedIn(tv, service);
  const list = tv.byId(control("myList"));
  await list.click();
  await expect(tv.byId("tv-title-notice")).toHaveText("Added to My list");
  await list.click();
  await expect(tv.byId("tv-title-notice")).toHaveText("Removed from My list");
  await list.click();
  await tv.page.reload();
  await expect(list).toHaveAttribute("aria-pressed", "true");
});

test("the viewer returns from the player to where they were, and to a newer place", async ({
  tv,
  service,
}) => {
  await openSignedIn(tv, service);
  const play = tv.byId(control("play"));
  await expect(tv.byId(control("episodeCard.0"))).toBeVisible();
  await expect(play).toHaveText("Play S1 E1");
  await tv.press("select");
  await expect(tv.screen("Player")).toBeVisible();
  await expect.poll(() => playbacks(service, "POST")).not.toHaveLength(0);
  const [start] = await playbacks(service, "POST");
  expect(start).toMatchObject({
    path: `/v1/playback/${ids.episode(SERIES, 1, 1)}`,
    query: { platform: "android_tv" },
  });
  await expect.poll(() => positionOf(tv)).toBeGreaterThan(2);

  await expect(async () => {
    await tv.press("back");
    await expect(tv.screen("Title")).toBeVisible({ timeout: 1000 });
  }).toPass();
  await tv.expectFocus(control("play"));
  await expect(play).toHaveText("Resume S1 E1");
  const stops = await playbacks(service, "DELETE");
  expect(stops).toHaveLength(1);
  expect(Number(stops[0]?.query.positionSec)).toBeGreaterThan(0);
});

test("a season shows once focus rests on its tab", async ({ tv, service }) => {
  await openSignedIn(tv, service);
  await tv.expectFocus(control("play"));
  const first = tv.byId(control("episodeCard.0"));
  await expect(first).toHaveAccessibleName(/The Weight of Water/);
  await tv.press("down", "right");
  await tv.expectFocus(control("seasonTab.1"));
  await expect(tv.byId(control("seasonTab.1"))).toHaveAttribute("aria-selected", "true");
  await expect(first).not.toHaveAccessibleName(/The Weight of Water/);
  await tv.press("down");
  await tv.expectFocus(control("episodeCard.0"));
});

const LAST_SEASON = 14;

/** Many seasons, of which the viewer has come to the last. It loads once `isDown` is no longer true. */
async function serveLongSeries({ page }: Application, last = { isDown: false }) {
  await page.route(new RegExp(`/v1/titles/${TITLE}(\\?|$)`), async (route) => {
    const response = await route.fetch();
    const title = await response.json();
    const season = (_: unknown, at: number) => ({
      ...title.seasons[0],
      name: `Season ${at + 1}`,
      number: at + 1,
    });
    const seasons = Array.from({ length: LAST_SEASON }, season);
    const resume = { positionSec: 60, durationSec: 2700, seasonNumber: LAST_SEASON };
    await route.fulfill({ response, json: { ...title, seasons, resume } });
  });
  await page.route(`**/v1/titles/${TITLE}/seasons/${LAST_SEASON}/episodes*`, async (route) => {
    if (last.isDown) return route.fulfill({ status: 500 });
    const url = route.request().url().replace(`seasons/${LAST_SEASON}`, "seasons/1");
    await route.fulfill({ response: await route.fetch({ url }) });
  });
}

test("the season on show is in sight among many, and stays on show when it is tried again", async ({
  tv,
  service,
}) => {
  const last = { isDown: true };
  await serveLongSeries(tv, last);
  await openSignedIn(tv, service);
  const tab = tv.byId(control(`seasonTab.${LAST_SEASON - 1}`));
  await expect(tab).toBeInViewport({ ratio: 1 });
  await tv.expectFocus(control("play"));
  await expect(tv.byId("tv-title-season-error")).toBeVisible();
  await tv.press("down", "down");
  await tv.expectFocus(control("retry"));

  // The client tries again by itself, too.
  const retried = tv.page.waitForResponse((response) => response.url().includes(`seasons/${LAST_SEASON}/`));
  await tv.page.context().setOffline(true);
  await tv.page.context().setOffline(false);
  await retried;
  await tv.expectFocus(control("retry"));

  last.isDown = false;
  await tv.press("select");
  await expect(tab).toBeFocused();
  await expect(tv.byId(control("episodeCard.0"))).toBeVisible();
  await expect(tab).toHaveAttribute("aria-selected", "true");
});

test("the phone's sheet of seasons opens at the one on show", async ({ phone, service }) => {
  await serveLongSeries(phone);
  await openSignedIn(phone, service);
  for (const shown of [LAST_SEASON, 1]) {
    await phone.byId("season-picker").click();
    await expect(phone.byId(`season-option-${shown}`)).toBeInViewport({ ratio: 1 });
    await phone.byId("season-sheet").getByRole("radio").first().click();
  }
});

test("in Arabic the page runs from right to left", async ({ tv }) => {
  await tv.open(PATH, { locale: "ar" });
  await tv.expectFocus(control("play"));
  await expect(tv.byId("tv-title-name")).toHaveText("دفتر اللؤلؤ");
  await tv.press("left");
  await tv.expectFocus(control("episodes"));
  await tv.press("select", "left");
  await tv.expectFocus(control("episodeCard.1"));
});

test("the tracks for the next playback are chosen in a sheet that keeps focus", async ({ tv, service }) => {
  await openSignedIn(tv, service);
  await tv.byId(control("tracks")).click();
  await tv.expectFocus(control("audioTrack.0"));
  await tv.press("up", "right", "right");
  await tv.expectFocus(control("audioTrack.1"));
  await tv.press("select", "back");
  await tv.expectFocus(control("tracks"));
  await expect(tv.byId("tv-title-tracks-sheet")).toHaveCount(0);

  await tv.press("select");
  await tv.expectFocus(control("audioTrack.1"));
  await tv.press("back", "back");
  await tv.expectLeft();
});

test("quick keys after the one that opens the sheet of tracks stay in it", async ({ tv, service }) => {
  await openSignedIn(tv, service);
  await tv.expectFocus(control("play"));
  await expect(tv.byId(control("episodeCard.0"))).toBeVisible();
  await tv.press("right", "right", "right");
  await tv.expectFocus(control("tracks"));
  await tv.press("select", "left", "left");
  await expect(tv.byId("tv-title-tracks-sheet").locator("*:focus")).toBeVisible();
});

test("a title that this profile can't have leads back home", async ({ tv, service }) => {
  await service.signIn("prf_noor");
  await tv.open(PATH);
  await expect(tv.byId("tv-title-unavailable")).toContainText("This title isn't available on this profile.");
  await tv.expectFocus(control("backHome"));
  await tv.press("select");
  await expect(tv.byId("tv-home")).toBeVisible();
});

test("a title that went away leads back to the home that it was opened from", async ({ tv, service }) => {
  await service.signIn();
  await tv.open();
  await tv.expectFocus("tv.TvHome.heroPlay");
  await expect(tv.byId("tv.TvHome.railItem.0.0")).toBeVisible();
  await tv.press("down");
  await service.answer({ path: "/v1/titles/*", status: 404 });
  await tv.press("select");
  await tv.expectFocus(control("backHome"));
  await tv.press("select");
  await tv.expectFocus("tv.TvHome.railItem.0.0");
  await expect(tv.byId("tv-home")).toHaveCount(1);
  await tv.press("back", "back", "back");
  await tv.expectLeft();
});

test("a title shows when no server responds", async ({ tv, phone, service }) => {
  await service.answer({ path: "*", status: 0 });
  await tv.open(PATH);
  await tv.expectFocus(control("play"));
  await expect(tv.byId("tv-title-name")).toHaveText("The Pearl Ledger");
  await expect(tv.byId(control("episodeCard.0"))).toBeVisible();

  await phone.open(PATH);
  await expect(phone.byId("title-name")).toHaveText("The Pearl Ledger");
  await expect(phone.byId("episode-row-1")).toBeVisible();
});

test("a name that fits isn't cut off below, on a television and a phone", async ({ tv, phone }) => {
  for (const [app, id] of [
    [tv, "tv-title-name"],
    [phone, "title-name"],
  ] as const) {
    await app.open(PATH);
    await expect(app.byId(id)).toHaveText("The Pearl Ledger");
    await expect(app.byId(id)).toHaveCSS("clip-path", "none");
  }
});

test("the phone's page leads to seasons, related titles and back", async ({ phone, service }) => {
  await watched(service, 2, 900);
  await openSignedIn(phone, service);
  await expect(phone.byId("title-primary")).toHaveText("Resume S1 E2");
  await expect(phone.byId("title-start-over")).toBeVisible();

  await phone.byId("season-picker").click();
  await phone.byId("season-option-2").click();
  await expect(phone.byId("season-sheet")).toHaveCount(0);
  await expect(phone.byId("season-picker")).toHaveText("Season 2");

  const name = phone.byId("title-name").last();
  await phone.byId("title-related").getByRole("button").first().click();
  await expect(name).not.toHaveText("The Pearl Ledger");
  await phone.byId("title-back").last().click();
  await expect(phone.screen("Title")).toHaveCount(1);
  await expect(name).toHaveText("The Pearl Ledger");
  await expect(phone.byId("season-picker")).toHaveText("Season 2");

  await phone.byId("title-back").click();
  await expect(phone.byId("home-scroll")).toBeVisible();
});

test("a notice leaves the taps to what lies beneath it", async ({ phone, service }) => {
  await openSignedIn(phone, service);
  await phone.byId("my-list-off").click();
  const notice = phone.page.getByRole("alert").filter({ hasText: "Added to My list" });
  await expect(notice).toBeInViewport({ ratio: 1 });
  const hit = notice.evaluate((view) => {
    const { left, right, top, bottom } = view.getBoundingClientRect();
    return view.contains(document.elementFromPoint((left + right) / 2, (top + bottom) / 2));
  });
  expect(await hit).toBe(false);
});

for (const [locale, onward, back] of [
  ["en", "ArrowRight", "ArrowLeft"],
  ["ar", "ArrowLeft", "ArrowRight"],
] as const) {
  test(`quick keys pass every episode of a long season once, in ${locale}`, async ({ tv, service, page }) => {
    const last = 29;
    await page.route(`**/v1/titles/${TITLE}/seasons/1/episodes*`, async (route) => {
      const response = await route.fetch();
      const season = await response.json();
      const episode = (_: unknown, at: number) => ({ ...season.episodes[0], id: `ep-${at}`, number: at + 1 });
      const episodes = Array.from({ length: last + 1 }, episode);
      await route.fulfill({ response, json: { ...season, episodes } });
    });
    await service.signIn();
    await tv.open(PATH, { locale });
    await tv.expectFocus(control("play"));
    await expect(tv.byId(control("episodeCard.0"))).toBeVisible();
    await tv.press("down", "down");
    await tv.expectFocus(control("episodeCard.0"));

    // Keys that were pressed while the page was busy arrive without a pause between them.
    const burst = (key: string) => {
      for (let count = 0; count < 15; count += 1) {
        for (const type of ["keydown", "keyup"]) dispatchEvent(new KeyboardEvent(type, { key }));
      }
      return (document.activeElement as HTMLElement).dataset.testid;
    };
    const visited = await page.evaluateHandle(() => {
      const controls: unknown[] = [];
      addEventListener("focusin", ({ target }) => controls.push((target as HTMLElement).dataset.testid));
      return controls;
    });
    const runTo = (key: string, index: number) =>
      expect
        .poll(() => page.evaluate(burst, key), { intervals: [100] })
        .toBe(control(`episodeCard.${index}`));
    await runTo(onward, last);
    await runTo(back, 0);

    const thereAndBack = Array.from({ length: 2 * last }, (_, step) => last - Math.abs(last - 1 - step));
    expect(await visited.jsonValue()).toEqual(thereAndBack.map((index) => control(`episodeCard.${index}`)));
  });
}
