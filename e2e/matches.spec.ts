/*
 * Drives the match list and the match player in a browser against a service whose data and answers
 * each test sets for itself. Most tests call kickOff to make two matches live, sign in if they
 * need an account, open a page on a TV or phone, and then check both the page and the service's
 * log of requests. Starts and stops of playback are counted from that log, so the totals run from
 * the beginning of a test or from the last forgetRequests. A change or a prepared answer has to be
 * in place before the step that is meant to meet it.
 */
import type { MatchItem, MatchList } from "vyx-common/models/service";
import { ids } from "../content/ids";
import { createTestDevice } from "../service/testing/device";
import { expect, type ServiceControls, test } from "./scenario";

async function matchesOf({ apiUrl }: ServiceControls): Promise<readonly MatchItem[]> {
  const list: MatchList = await (await fetch(`${apiUrl}/v1/matches`)).json();
  return list.matches;
}

/** Two matches are on, the first of them with more goals for the home team. */
async function kickOff(service: ServiceControls): Promise<[MatchItem, MatchItem]> {
  // The list is read before the change, so the returned items still carry their old status and
  // score. Callers take only ids and team codes from them.
  const matches = await matchesOf(service);
  const [first, second] = matches;
  if (!first || !second) throw new Error("Fewer than two matches");
  // The mtv_ prefix matters beyond this helper: starts() counts only playbacks of titles that
  // begin with it.
  const live = (titleId: string) => ({ status: "live", clock: "45′", titleId });
  await service.change({
    matches: {
      [first.matchId]: { ...live("mtv_one"), score: { home: 2, away: 1 } },
      [second.matchId]: { ...live("mtv_two"), score: { home: 0, away: 0 } },
    },
  });
  return [first, second];
}

/**
 * The method is compared as well as the path, so a browser's OPTIONS preflight is not counted. The
 * patterns carry no g flag, with which test() would remember its position from one request to the
 * next.
 */
const sent = async (service: ServiceControls, method: string, path: RegExp) =>
  (await service.requests()).filter((request) => request.method === method && path.test(request.path)).length;

const starts = (service: ServiceControls) => sent(service, "POST", /\/playback\/mtv_/);
/**
 * An ended session shows as a DELETE on its own address, so heartbeats don't raise this count.
 */
const stops = (service: ServiceControls) => sent(service, "DELETE", /\/playback\/sessions\//);

// The match stands at 2 to 1 for the home team. In Arabic the row's text is expected as 1–2, while
// its accessible name keeps 2–1 in both languages.
for (const [locale, score, watch] of [
  ["en", "2–1", /, Live, 2–1, .*, Watch$/],
  ["ar", "1–2", /، مباشر، 2–1، .*، مشاهدة$/],
] as const) {
  test(`a match is found and watched by remote, in ${locale}`, async ({ tv, service, page }) => {
    const [{ matchId }] = await kickOff(service);
    await service.signIn();
    await tv.open("/matches", { locale });
    const row = page.getByRole("button", { name: watch });
    await expect(row).toContainText(score);
    // How many rows come before the match depends on the service's data, so the key is pressed
    // until the row itself has the focus. The row is known to exist from the check before, and
    // only the test's time limit ends the loop otherwise.
    while (!(await row.evaluate((control) => control === document.activeElement))) await tv.press("down");
    await tv.press("select");
    // The player sets the score with a spaced hyphen: "2–1" is looked for as "2 - 1", and "1–2" as
    // "1 - 2".
    await expect(tv.screen("Watch")).toContainText(score.replace("–", " - "));
    await expect(page.locator("video")).toHaveJSProperty("muted", true);
    await expect
      .poll(() => page.locator("video").evaluate((video: HTMLVideoElement) => !video.paused))
      .toBe(true);
    await tv.press("back");
    await expect(row).toBeFocused();
    await expect(page.locator("video")).toHaveCount(0);
    // The DELETE may still be on its way when the video is gone, so stops are polled. Starts are
    // read once, as nothing should begin any more.
    await expect.poll(() => stops(service)).toBe(await starts(service));
    // The pattern ends in the match's id, so requests for the whole list don't count. Going from
    // the list to the player and back may ask for this match just once.
    expect(await sent(service, "GET", new RegExp(`/matches/${matchId}$`))).toBe(1);
  });
}

test("all of the picture and its controls are in sight on a turned phone", async ({
  phone,
  service,
  page,
}) => {
  const [{ matchId }] = await kickOff(service);
  await service.signIn();
  await phone.open(`/watch/${matchId}`);
  // The phone is turned only after the page has opened, so the layout has to adapt while it is in
  // use. A ratio of 1 asks for the whole element to be in view, not just a part.
  await page.setViewportSize({ width: 844, height: 390 });
  await expect(page.locator("video")).toBeInViewport({ ratio: 1 });
  await expect(page.getByRole("button", { name: "Unmute" })).toBeInViewport({ ratio: 1 });
  await expect(phone.byId("watch-back")).toBeInViewport({ ratio: 1 });
});

test("the last list is there while the service is down", async ({ phone, service, page }) => {
  await phone.open("/matches");
  const days = page.getByRole("radiogroup", { name: "Choose a day" }).getByRole("button");
  // Waits until a list has arrived, because the reload below can only show what was received
  // before the service failed.
  await expect(days.first()).toHaveText(/^Today · /);
  // Read before the 503 is set up, as this request goes to the same path and would get the failure
  // too.
  const [first] = await matchesOf(service);
  await service.answer({ path: "/v1/matches", status: 503 });
  await page.reload();
  await expect(page.getByRole("button", { name: first?.venue })).toBeVisible();
});

test("one match plays at a time, and none where nobody sees it", async ({ phone, service, page }) => {
  const [one, two] = await kickOff(service);
  await service.signIn();
  await phone.open(`/watch/${one.matchId}`);
  await expect(page.locator("video")).toHaveCount(1);
  await page.getByRole("button", { name: `${two.home.code} v ${two.away.code}` }).click();
  // The first match made start 1. Choosing the second makes start 2 and stop 1, going back makes
  // start 3 and stop 2, and hiding the page adds stop 3 without a new start.
  await expect.poll(() => starts(service)).toBe(2);
  await expect.poll(() => stops(service)).toBe(1);
  await expect(page.locator("video")).toHaveCount(1);
  // The match underneath may still have its own Back button in the page, so the last one is taken,
  // which belongs to the match on top.
  await phone.byId("watch-back").last().click();
  await expect.poll(() => starts(service)).toBe(3);
  await expect.poll(() => stops(service)).toBe(2);
  await phone.setVisibility("hidden");
  await expect(page.locator("video")).toHaveCount(0);
  await expect.poll(() => stops(service)).toBe(3);
});

test("follows the score for as long as the page is there", async ({ phone, service, page }) => {
  const [{ matchId }] = await kickOff(service);
  // The clock has to be installed before the page opens, so that the page's timers run on it and
  // runFor can wind them on.
  await page.clock.install();
  await service.signIn();
  await phone.open(`/watch/${matchId}`);
  const shown = phone.screen("Watch");
  await expect(shown).toContainText("2 - 1");
  await service.change({ matches: { [matchId]: { score: { home: 3, away: 1 }, clock: "50′" } } });
  await page.clock.runFor(15_000);
  await expect(shown).toContainText("3 - 1");
  await expect(shown).toContainText("50′");
  await phone.byId("watch-back").click();
  await expect(shown).toHaveCount(0);
  // Forgotten only once the screen is gone, so that requests it rightly made don't count. In the
  // minute that follows, neither the live scores nor the matches may be asked for.
  await service.forgetRequests();
  await page.clock.runFor(60_000);
  expect(await sent(service, "GET", /\/v1\/(live|matches)/)).toBe(0);
});

test("only the match on top follows its score, and one below it catches up on return", async ({
  phone,
  service,
  page,
}) => {
  const [one, two] = await kickOff(service);
  await page.clock.install();
  await service.signIn();
  await phone.open(`/watch/${one.matchId}`);
  await page.getByRole("button", { name: `${two.home.code} v ${two.away.code}` }).click();
  await expect(phone.screen("Watch").last()).toContainText("0 - 0");
  await service.forgetRequests();
  await page.clock.runFor(15_000);
  // Two matches are open, one above the other. If the lower one followed its score too, these 15
  // seconds would bring a second request.
  await expect.poll(() => sent(service, "GET", /\/v1\/live$/)).toBe(1);
  // The lower match changes while it is covered. No runFor comes after this, so returning to it
  // has to bring the 4 - 1.
  await service.change({ matches: { [one.matchId]: { score: { home: 4, away: 1 } } } });
  await phone.byId("watch-back").last().click();
  await expect(phone.screen("Watch")).toContainText("4 - 1");
});

test("goes on here after another screen had taken over", async ({ phone, service, page }) => {
  const [{ matchId }] = await kickOff(service);
  await service.change({ heartbeatSec: 1 });
  await service.signIn();
  await phone.open(`/watch/${matchId}`);
  // With a heartbeat each second, the session soon meets this 410. It is given once, so the
  // session started by "Watch here" is answered as usual.
  await service.answer({ path: "/v1/playback/sessions/*", status: 410, times: 1 });
  await page.getByRole("button", { name: "Watch here" }).click();
  await expect(page.locator("video")).toHaveCount(1);
  // The second start is the one from the button. The session that was lost isn't ended with a
  // DELETE.
  expect([await starts(service), await stops(service)]).toEqual([2, 0]);
});

test("stays paused in the background, and leaves playback to another screen", async ({
  phone,
  service,
  page,
}) => {
  const [{ matchId }] = await kickOff(service);
  await service.signIn();
  await phone.open(`/watch/${matchId}`);
  await page.getByRole("button", { name: "Pause" }).click();
  await phone.setVisibility("hidden");
  await expect.poll(() => stops(service)).toBe(1);
  await phone.setVisibility("visible");
  // A start that must not happen can't be polled for, so an unwanted one gets two seconds to show
  // up in the log.
  await page.waitForTimeout(2000);
  expect(await starts(service)).toBe(1);
  // Without exact, the name would match any button whose name contains "play".
  await page.getByRole("button", { name: "Play", exact: true }).click();
  await expect.poll(() => starts(service)).toBe(2);
  await expect(page.getByRole("button", { name: "Pause" })).toBeVisible();
});

test("plays again where another device has finished it meanwhile", async ({ phone, service, page }) => {
  const [{ matchId }] = await kickOff(service);
  const titleId = ids.title("last-dhow");
  // Replaces the live title with a film, which can be watched to its end. Its id isn't counted by
  // starts(), so this test goes by the video alone.
  await service.change({ matches: { [matchId]: { titleId } } });
  await service.signIn();
  await phone.open(`/watch/${matchId}`);
  await expect(page.locator("video")).toHaveCount(1);
  await phone.setVisibility("hidden");
  const other = createTestDevice(service.apiUrl, { deviceId: "other" });
  await other.signIn();
  const { sessionId, durationSec = 0 } = await other.startPlayback(titleId);
  // Stopping at the full length is what makes the film finished for this viewer.
  await other.stopSession(sessionId, durationSec);
  await phone.setVisibility("visible");
  await expect(page.locator("video")).toHaveCount(1);
});

test("a remote's focus stays with the player, whatever becomes of that", async ({ tv, service, page }) => {
  const [{ matchId }] = await kickOff(service);
  await service.signIn();
  await service.answer({ path: "/v1/playback/mtv_*", status: 404, times: 1 });
  await tv.open(`/watch/${matchId}`);
  const again = page.getByRole("button", { name: "Try again" });
  await expect(again).toBeFocused();
  // The second press follows at once, while the retry may still be under way. Two starts in all,
  // the refused one and the retry, show that it set off nothing more.
  await tv.press("select", "select");
  const playPause = page.getByRole("button", { name: /^(Play|Pause)$/ });
  await expect(playPause).toBeFocused();
  expect(await starts(service)).toBe(2);
  // Hiding the page takes the player's controls away with the focus on them, and the focus has to
  // find the new ones.
  await tv.setVisibility("hidden");
  await expect(playPause).toHaveCount(0);
  await tv.setVisibility("visible");
  await expect(playPause).toBeFocused();
});

test("a remote's focus goes from a match that was tried again to its player", async ({
  tv,
  service,
  page,
}) => {
  const [{ matchId }] = await kickOff(service);
  await service.signIn();
  // Here the match itself can't be read, so the button that has the focus belongs to the screen
  // before there is a player.
  await service.answer({ path: `/v1/matches/${matchId}`, status: 404, times: 1 });
  await tv.open(`/watch/${matchId}`);
  const again = page.getByRole("button", { name: "Try again" });
  await expect(again).toBeFocused();
  await tv.press("select");
  await expect(page.getByRole("button", { name: /^(Play|Pause)$/ })).toBeFocused();
});

test("a guest watches where guests may, and signs in first where they may not", async ({
  phone,
  service,
  page,
}) => {
  const [{ matchId }] = await kickOff(service);
  await phone.open(`/watch/${matchId}`);
  await expect(page.locator("video")).toHaveCount(1);
  // The page is opened again after the switch, so that it starts with the new configuration.
  await service.change({ config: { switches: { "watch.guest": false } } });
  await phone.open(`/watch/${matchId}`);
  await expect(phone.screen("SignIn")).toBeVisible();
  await expect(phone.screen("Watch")).toHaveCount(0);
});
