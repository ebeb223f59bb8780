import type { Locator } from "@playwright/test";
import { ids } from "../content/ids";
import { expectNear, expectPlaying, playToEnd, positionOf } from "./picture";
import { createApplication, expect, type ServiceControls, test } from "./scenario";

const FILM = ids.title("last-dhow");
const EPISODE = ids.episode("pearl-ledger", 1, 1);
const target = (name: string) => `tv.TvPlayer.${name}`;

const playback = async (service: ServiceControls, method: string) =>
  (await service.requests()).filter(
    (request) => request.method === method && request.path.startsWith("/v1/playback/"),
  );
const starts = async (service: ServiceControls) =>
  (await playback(service, "POST")).filter(({ path }) => !path.includes("/sessions/"));
const heartbeats = async (service: ServiceControls) =>
  (await playback(service, "POST")).filter(({ path }) => path.includes("/sessions/"));

test.beforeEach(async ({ service }) => {
  await service.change({ heartbeatSec: 1 });
  await service.signIn();
});

for (const locale of ["en", "ar"] as const) {
  test(`plays a film by the remote control, in ${locale}`, async ({ tv, service }) => {
    await tv.open(`/title/${FILM}`, { locale });
    await tv.expectFocus("tv.TvTitle.play");
    await tv.press("select");
    await tv.expectFocus(target("playPause"));
    await expectNear(tv, 1);
    expect(await starts(service)).toMatchObject([{ query: { platform: "android_tv" } }]);
    await expect(tv.byId("tv-player-chrome")).toBeHidden({ timeout: 20_000 });

    await tv.press("down");
    await tv.expectFocus(target("playPause"));
    await tv.press("up", "right", "right", "right", "right");
    await expect(tv.byId(target("seekPreview"))).toContainText(/1:\d\d/);
    await tv.press("select");
    await expect(tv.byId(target("scrubber"))).toHaveAttribute("aria-busy", "false");
    const sought = await positionOf(tv);
    expect(sought).toBeGreaterThan(60);

    await tv.press("back", "playPause");
    await expect(tv.byId("tv-player-chrome")).toBeVisible();
    const paused = await positionOf(tv);
    await expect
      .poll(async () => (await heartbeats(service)).at(-1)?.body)
      .toEqual({ positionSec: expect.closeTo(paused, -0.5) });

    await tv.press("back", "back");
    await tv.expectFocus("tv.TvTitle.play");
    expect(await playback(service, "DELETE")).toMatchObject([
      { query: { positionSec: String(Math.floor(paused)) } },
    ]);
    await tv.press("select");
    await expectNear(tv, paused);
  });
}

test("a film that ends while its viewer looks for a place goes on there", async ({ tv }) => {
  await tv.open(`/play/${FILM}`);
  await tv.expectFocus(target("playPause"));
  await expectPlaying(tv);
  await tv.press("up", "right", "right");
  await expect(tv.byId(target("seekPreview"))).toContainText(/0:\d\d/);
  await playToEnd(tv);
  await tv.press("select");
  await expectNear(tv, 25);
  await expectPlaying(tv);
});

const REFUSALS = [
  [404, "NOT_FOUND", "tv-player-unavailable", "This isn't available to watch"],
  [403, "KIDS_BEDTIME", "tv-player-kids", "Time to stopIt's bedtime. Come back and watch tomorrow."],
  [409, "STREAM_LIMIT", "tv-player-refused", "You're watching on too many screens."],
] as const;

for (const [status, code, shown, text] of REFUSALS) {
  test(`says why nothing plays after ${code}`, async ({ tv, service }) => {
    await service.answer({ path: `/v1/playback/${FILM}`, status, body: { error: { code } } });
    await tv.open(`/play/${FILM}`);
    await expect(tv.byId(shown)).toContainText(text);
    await tv.expectFocus(target("back"));
    await tv.press("select");
    await expect(tv.byId("tv-tabs")).toBeVisible();
  });
}

test("offers to try again where the service gave no response", async ({ tv, service }) => {
  const unknown = "ttl_unknown";
  await service.answer({ path: `/v1/playback/${unknown}`, status: 500 });
  await tv.open(`/play/${unknown}`);
  await expect(tv.byId("tv-player-error")).toContainText("Playback didn't start");
  await tv.press("select");
  await expect.poll(async () => (await starts(service)).length).toBeGreaterThan(1);
  await tv.expectFocus(target("retry"));
});

test("goes on here after another screen had taken over", async ({ tv, service }) => {
  await tv.open(`/play/${FILM}?startSec=900`);
  await expectNear(tv, 900);
  await service.answer({ path: "/v1/playback/sessions/*", status: 410, times: 1 });
  await expect(tv.byId("tv-player-elsewhere")).toContainText("Playing on another screen");
  expect(await playback(service, "DELETE")).toEqual([]);
  await tv.press("select");
  await expectNear(tv, 903);
  expect(await starts(service)).toHaveLength(2);
});

test("replaces a broken stream twice by itself, then asks the viewer", async ({ tv, service, page }) => {
  const stream = "**/last-dhow/main.m3u8";
  await page.route(stream, (route) => route.fulfill({ status: 404 }));
  await tv.open(`/play/${FILM}?startSec=900`);
  await expect(tv.byId("tv-player-error")).toContainText("We can't play this right now. Try again.");
  expect(await starts(service)).toHaveLength(3);
  await page.unroute(stream);
  await tv.press("select");
  await expectNear(tv, 900);
  const ended = (await playback(service, "DELETE")).map(({ path }) => path);
  expect(new Set(ended).size).toBe(3);
  expect(ended).toHaveLength(3);
});

test("shows subtitles above the controls, and for the next title too", async ({ tv, page }) => {
  const shown = () =>
    page.evaluate(() =>
      [...(document.querySelector("video")?.textTracks ?? [])]
        .filter(({ mode }) => mode !== "disabled")
        .map(({ language }) => language),
    );
  await tv.open(`/play/${FILM}`);
  await tv.expectFocus(target("playPause"));
  await expectNear(tv, 1);
  await tv.press("down", "left", "select");
  await expect.poll(shown).toHaveLength(1);
  const [language] = await shown();
  const footOf = async (place: Locator) => {
    const box = await place.boundingBox();
    return (box?.y ?? 0) + (box?.height ?? 0);
  };
  const subtitle = page.getByText("English subtitles");
  const controls = await tv.byId("tv-player-chrome").boundingBox();
  await expect(subtitle).toBeVisible();
  expect(await footOf(subtitle)).toBeLessThan(controls?.y ?? 0);
  await tv.press("back");
  await expect.poll(() => footOf(subtitle)).toBeGreaterThan(controls?.y ?? 0);
  expect(await footOf(subtitle)).toBeLessThan(1040);
  await tv.open(`/play/${EPISODE}`);
  await expect.poll(shown).toEqual([language]);
});

test("puts audio and subtitles on two lines where one can't hold them", async ({ tv, page }) => {
  await page.route(`**/v1/playback/${EPISODE}?*`, async (route) => {
    const response = await route.fetch();
    const { tracks, ...rest } = await response.json();
    const more = [1, 2, 3, 4].map((id) => ({
      ...tracks.text[0],
      id: `text-${id}`,
      label: `Subtitles for scene ${id}`,
    }));
    await route.fulfill({ response, json: { ...rest, tracks: { ...tracks, text: more } } });
  });
  await tv.open(`/play/${EPISODE}`);
  const [audio, text] = await Promise.all(
    ["audioTrack.0", "captionTrack.0"].map((name) => tv.byId(target(name)).boundingBox()),
  );
  expect(text?.y).toBeGreaterThan((audio?.y ?? 0) + (audio?.height ?? 0));
  await tv.expectFocus(target("playPause"));
  await tv.press("down", "right", "right");
  await tv.expectFocus(target("audioTrack.1"));
});

test("stops in the background and returns to the same place", async ({ tv, service }) => {
  await tv.open(`/play/${FILM}?startSec=900`);
  await expectNear(tv, 900);
  await tv.setVisibility("hidden");
  await expect.poll(() => playback(service, "DELETE")).toHaveLength(1);
  await expect(tv.byId("tv-player-loading")).toBeVisible();
  await tv.setVisibility("visible");
  await expectNear(tv, 902);
  expect(await starts(service)).toHaveLength(2);
});

test("resumes where a viewer was when everything broke off", async ({ tv, service, context }) => {
  await tv.open(`/play/${FILM}?startSec=900`);
  await expectNear(tv, 900);
  await expect.poll(async () => (await heartbeats(service)).length).toBeGreaterThan(2);
  const devTools = await context.newCDPSession(tv.page);
  const reached = await positionOf(tv);
  void devTools.send("Page.crash").catch(() => {});
  await tv.page.waitForEvent("crash");
  expect(await playback(service, "DELETE")).toEqual([]);

  const next = createApplication(await context.newPage(), service, "tv");
  await next.open(`/play/${FILM}`);
  await expect.poll(() => positionOf(next)).toBeGreaterThan(reached - 2);
  await expectNear(next, reached);
});
