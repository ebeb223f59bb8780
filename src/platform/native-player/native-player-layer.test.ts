/*
 * Runs the layered player on two fake video players and fake timers. `setUp` records the player's
 * events as short strings, and each test moves the fakes along and compares what was told with
 * what the content player was last asked to do. `news` empties the record, so the order of calls
 * to it matters.
 */
import { expect, it } from "vitest";
import { createFakeTimers } from "vyx-common/models/memory-ports";
import { createFakeVideoPlayer } from "../video/video-player.fixture";
import { AD_STALL_MS } from "./native-player-ads";
import { createLayeredPlayer } from "./native-player-layer";
import type { NativePlayerEvents } from "./native-player-port";

const HEARD = [
  "playingChange",
  "time",
  "ended",
  "interrupted",
  "resumed",
  "adBreakDue",
  "adStart",
  "adEnd",
  "adError",
  "adBreakEnd",
] as const satisfies readonly (keyof NativePlayerEvents)[];

/**
 * Waits on a real timer, not the fake ones, so that pending promises such as the load of an ad are
 * through first.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));
const ads = (...uris: string[]) => uris.map((uri) => ({ uri, mimeType: "video/mp4" }));

async function setUp() {
  const [content, screen] = [createFakeVideoPlayer(), createFakeVideoPlayer()];
  const players = [content, screen];
  const timers = createFakeTimers();
  // The first player made is the content's, the second the ad screen's, which the layer creates
  // only when an ad is due.
  const player = createLayeredPlayer(() => players.shift()?.player ?? createFakeVideoPlayer().player, timers);
  const heard: string[] = [];
  for (const name of HEARD) {
    player.addListener(name, (event?: object) => {
      // Objects are left out of the text: an "adError" with its `error` reads "adError mid 0".
      heard.push(
        [name, ...Object.values(event ?? {}).filter((value) => typeof value !== "object")].join(" "),
      );
    });
  }
  await player.load({ uri: "film.m3u8", live: false });
  /** Events since the last call. */
  const news = () => heard.splice(0);
  // Starts the content and discards the events of that, so a test sees only what follows.
  async function play() {
    await player.play();
    content.setPlaying(true);
    news();
  }
  // An ad plays only once its load has resolved, hence the wait before the fake reports playing.
  async function showAd() {
    await settled();
    screen.setPlaying(true);
  }
  function finishAd() {
    screen.setPlaying(false);
    screen.emit("playToEnd");
  }
  return { content, screen, timers, player, news, play, showAd, finishAd };
}

it("plays the ads before the content with the first play", async () => {
  const { player, content, screen, news, showAd, finishAd } = await setUp();
  player.scheduleAdBreaks([{ id: "pre", timeSec: 0, ads: ads("a", "b") }]);
  await player.play();
  await showAd();
  finishAd();
  await showAd();
  // "playingChange true" comes once, before the first picture: the break counts as playing, and
  // the change of ads isn't told.
  expect(news()).toEqual(["playingChange true", "adStart pre 0", "adEnd pre 0", "adStart pre 1"]);
  expect(content.calls).not.toContain("play");
  expect(player.picture().inBreak).toBe(true);
  finishAd();
  expect(news()).toEqual(["adEnd pre 1", "adBreakEnd pre"]);
  expect([content.calls.at(-1), player.picture().inBreak]).toEqual(["play", false]);
  expect(screen.calls.filter((call) => call.startsWith("load"))).toEqual(["load a", "load b"]);
});

it("holds the content at a break until it is given its ads or is dropped", async () => {
  const { player, content, news, play, showAd } = await setUp();
  player.scheduleAdBreaks([
    { id: "one", timeSec: 10, ads: [] },
    { id: "two", timeSec: 20, ads: [] },
  ]);
  await play();
  content.reach(9.9);
  content.reach(10.1);
  content.reach(10.2);
  // The step from 9.9 to 10.1 crosses the break at 10, so 10 is told as the time. The update to
  // 10.2 comes while the content is held and is ignored.
  expect(news()).toEqual(["time 9.9 100", "time 10 100", "adBreakDue one"]);
  expect(content.calls.at(-1)).toBe("pause");
  player.dropAdBreak("one");
  expect(content.calls.at(-1)).toBe("play");

  content.reach(20);
  news();
  // The break at 20 is already being waited at; scheduling the same id with ads starts them at
  // once.
  player.scheduleAdBreaks([{ id: "two", timeSec: 20, ads: ads("a") }]);
  await showAd();
  expect(news()).toEqual(["adStart two 0"]);
});

it("enters a break that a seek goes to, and jumps over those on the way", async () => {
  const { player, content, news, play } = await setUp();
  player.scheduleAdBreaks([
    { id: "one", timeSec: 10, ads: [] },
    { id: "two", timeSec: 20, ads: [] },
  ]);
  await play();
  player.seek(20);
  expect(news()).toEqual(["adBreakDue two"]);
  // Break "two" has no ads yet, so a seek away leaves it. The position is then 30, and the update
  // to 30.2 crosses neither 10 nor 20.
  player.seek(30);
  content.reach(30.2);
  expect(news()).toEqual(["time 30.2 100"]);
});

it("ends only after the ads behind the content", async () => {
  const { player, content, news, play, showAd, finishAd } = await setUp();
  player.scheduleAdBreaks([{ id: "post", timeSec: -1, ads: ads("a") }]);
  await play();
  content.player.currentTime = 100;
  content.setPlaying(false);
  content.emit("playToEnd");
  await showAd();
  finishAd();
  // The content's stop is told before its end is known. The ad then counts as playing, and "ended"
  // is held back until the break is over.
  expect(news()).toEqual([
    "playingChange false",
    "playingChange true",
    "adStart post 0",
    "adEnd post 0",
    "adBreakEnd post",
    "playingChange false",
    "ended",
  ]);
});

it("goes on after an ad that is broken, stands still or is skipped", async () => {
  const { player, screen, timers, content, news, play, showAd } = await setUp();
  player.scheduleAdBreaks([{ id: "mid", timeSec: 10, ads: ads("a", "b", "c") }]);
  await play();
  content.reach(10);
  await settled();
  news();
  // The first ad breaks before it has started, so it has an "adError" but no "adStart".
  screen.setStatus("error");
  await showAd();
  // No progress arrives from the second ad, so its stall timer runs out.
  timers.advance(AD_STALL_MS);
  await showAd();
  player.skipAd();
  // A skipped ad has no "adEnd"; as the last of its break it leads straight to "adBreakEnd".
  expect(news()).toEqual([
    "adError mid 0",
    "adStart mid 1",
    "adError mid 1",
    "adStart mid 2",
    "adBreakEnd mid",
  ]);
  expect(content.calls.at(-1)).toBe("play");
});

it("lets the viewer pause an ad, and sends them on from a break that is over", async () => {
  const { player, screen, content, news, play, showAd, finishAd } = await setUp();
  player.scheduleAdBreaks([{ id: "mid", timeSec: 10, ads: ads("a") }]);
  player.addListener("adBreakEnd", () => player.seek(50));
  await play();
  content.reach(10);
  // The pause comes while the ad still loads, so the finished load must not start it.
  player.pause();
  await settled();
  expect(screen.calls).not.toContain("play");
  await player.play();
  await showAd();
  expect(news()).toEqual(["time 10 100", "playingChange false", "playingChange true", "adStart mid 0"]);
  // The listener's seek runs inside "adBreakEnd", before the content resumes, so the content
  // starts from 50 and not from 10.
  finishAd();
  expect([content.player.currentTime, content.calls.at(-1)]).toEqual([50, "play"]);
});

it("tells that an ad which was paused has been played out past the application", async () => {
  const { player, content, news, play, showAd, finishAd } = await setUp();
  player.scheduleAdBreaks([{ id: "mid", timeSec: 10, ads: ads("a") }]);
  // `play` does its work before it returns its promise, so the layer wants playback again by the
  // time the ad's end is handled.
  player.addListener("resumed", () => void player.play());
  await play();
  content.reach(10);
  await showAd();
  player.pause();
  news();
  // The fake plays without a request here, as if something outside had resumed the ad.
  await showAd();
  finishAd();
  expect(news()).toEqual(["resumed", "playingChange true", "adEnd mid 0", "adBreakEnd mid"]);
  expect(content.calls.at(-1)).toBe("play");
});

it("tells when the content has to wait after a break", async () => {
  const { player, content, timers, news, play } = await setUp();
  player.scheduleAdBreaks([{ id: "mid", timeSec: 10, ads: [] }]);
  await play();
  content.reach(10);
  news();
  player.dropAdBreak("mid");
  // The content isn't set playing after the break, so the delayed check finds it still and
  // corrects the "playing" told until then.
  timers.advance(1000);
  expect(news()).toEqual(["playingChange false"]);
});
