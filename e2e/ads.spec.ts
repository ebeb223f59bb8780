import { REMOTE_CONFIG_STORAGE_KEY } from "vyx-common/models/remote-config";
import { ids } from "../content/ids";
import type { Beacon } from "../service/ads/beacon-log";
import { type Application, expect, type ServiceControls, test } from "./scenario";

const FILM = `/play/${ids.title("last-dhow")}`;

async function beacons({ apiUrl }: ServiceControls): Promise<string[]> {
  const answer = await fetch(`${apiUrl}/control/beacons`);
  return ((await answer.json()) as Beacon[]).map(({ ad, event }) => `${ad} ${event}`);
}

const counter = ({ byId }: Application) => byId("player-ad-counter");

/** The picture's own position, for the player shows none during ads. */
const filmSec = ({ page }: Application) =>
  page.evaluate(() => Math.max(...[...document.querySelectorAll("video")].map((video) => video.currentTime)));

/** Ads that aren't there in two seconds are given up, which a busy machine would see happen. */
async function withPatience({ page }: Application) {
  const snapshot = JSON.stringify({ values: { ads_csai_timeout_ms: "10000" }, fetchedAt: 1 });
  await page.addInitScript(({ key, text }) => localStorage.setItem(key, text), {
    key: REMOTE_CONFIG_STORAGE_KEY,
    text: snapshot,
  });
}

test.beforeEach(async ({ service }) => {
  await service.signIn();
});

test("ads play before a film, and are skipped where they may be", async ({ phone, service }) => {
  await service.change({ ads: { mode: "csai" } });
  await withPatience(phone);
  await phone.open(FILM);
  await expect(counter(phone)).toContainText("1 of 2");
  await expect(phone.byId("player-ad-skip")).toBeHidden();
  await phone.byId("player-ad-skip").click();
  await expect(counter(phone)).toContainText("2 of 2");
  await expect(phone.byId("player-ad")).toBeHidden();
  await expect.poll(() => beacons(service)).toContain("sidra-soap complete");
  expect(await beacons(service)).toContain("qamar-coffee skip");
});

test("the remote skips an ad, and does nothing else to it but leave", async ({ tv, service }) => {
  await service.change({ ads: { mode: "csai" } });
  await withPatience(tv);
  await tv.open(FILM);
  await expect(counter(tv)).toContainText("1 of 2");
  await tv.press("playPause", "down", "right");
  await expect(tv.byId("tv-player-chrome")).toBeHidden();
  await tv.expectFocus("player-ad-skip");
  await tv.press("select");
  await expect(counter(tv)).toContainText("2 of 2");
  await tv.press("back");
  await expect(tv.screen("Player")).toBeHidden();
  await expect.poll(() => beacons(service)).toContain("qamar-coffee skip");
});

test("a seek over a break plays its ads first, and then goes where it was meant to", async ({
  tv,
  service,
}) => {
  const breaks = [{ id: "mid", startSec: 25, durationSec: 6, adCount: 1 }];
  await service.change({ ads: { mode: "ssai", breaks } });
  await tv.open(FILM);
  await expect.poll(() => filmSec(tv)).toBeGreaterThan(1);
  await tv.press("playPause");
  await tv.expectFocus("tv.TvPlayer.playPause");
  await tv.press("right", "select", "select", "select", "playPause");
  await expect(counter(tv)).toContainText("1 of 1");
  await expect(tv.byId("player-ad")).toBeHidden();
  // Without the rest of its way the film would go on at 31 s.
  await expect.poll(() => filmSec(tv), { timeout: 2000 }).toBeGreaterThan(37);
});

test("a film plays without ads that never arrive", async ({ phone, service }) => {
  await service.change({ ads: { mode: "csai" } });
  await service.answer({ path: "/ads/*", silent: true });
  await phone.open(FILM);
  await expect.poll(() => filmSec(phone)).toBeGreaterThan(1);
  await expect(phone.byId("player-ad")).toBeHidden();
  expect(await beacons(service)).toEqual([]);
});

test("ads within the stream count down, and the film goes on behind them", async ({ phone, service }) => {
  const breaks = [{ id: "mid", startSec: 2, durationSec: 8, adCount: 2 }];
  await service.change({ ads: { mode: "ssai", breaks } });
  await phone.open(FILM);
  await expect(counter(phone)).toContainText("1 of 2");
  await expect(counter(phone)).toContainText("2 of 2");
  await expect(phone.byId("player-ad-skip")).toBeHidden();
  await expect(phone.byId("player-ad")).toBeHidden();
  expect(await filmSec(phone)).toBeGreaterThan(9);
});
