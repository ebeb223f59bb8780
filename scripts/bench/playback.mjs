// How soon a film begins on the television, how it runs on while its viewer uses the remote, and what it leaves behind.
import { existsSync, mkdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { setTimeout as wait } from "node:timers/promises";
import { tsImport } from "tsx/esm/api";
import { GENERATED, ROOT } from "../steps.mjs";
import { clearAway, median, onTelevision, percentile, slowDown } from "../television.mjs";

const FILM = "last-dhow";
const FILM_SEC = 120;
const STARTS = 7;
const RUNS_OF_KEYS = 3;
const ROUNDS_OF_KEYS = 12;
const KEY_EVERY_MS = 250;
/** After these, everything that playing needs is in memory. */
const FIRST_TITLES = 10;
const TITLES = 100;

/** A film whose pictures move, which those of the sample catalogue hardly do. Answers its main playlist. */
async function movingFilm(mediaUrl) {
  const folder = join(GENERATED, "media", "moving-film");
  if (!existsSync(join(folder, "index.m3u8"))) {
    const { AAC, encode, H264, pings } = await tsImport("../../content/media/encode.ts", import.meta.url);
    mkdirSync(folder, { recursive: true });
    await encode([
      ...[
        "-f",
        "lavfi",
        "-i",
        `testsrc2=size=1280x720:rate=25:duration=${FILM_SEC}`,
        ...pings(440, FILM_SEC),
      ],
      ...[...H264, "-g", "50", ...AAC, "-f", "hls", "-hls_playlist_type", "vod", "-hls_time", "4"],
      ...["-hls_segment_type", "fmp4", join(folder, "index.m3u8")],
    ]);
  }
  return `#EXTM3U\n#EXT-X-STREAM-INF:BANDWIDTH=2000000,RESOLUTION=1280x720,CODECS="avc1.4d401f,mp4a.40.2"
${mediaUrl}/media/moving-film/index.m3u8\n`;
}

/** Measures in the page the time from a press on Play to the film, and from other keys to their effect. */
function watch() {
  const afterFrame = (act) =>
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = act;
      port2.postMessage(null);
    });
  const shown = () => {
    const controls = document.querySelector("[data-testid=tv-player-chrome]");
    return `${document.activeElement?.dataset.testid} ${controls?.checkVisibility()}`;
  };
  let before = "";
  let pressedAt = 0;
  let presses = 0;
  let awaitsFilm = false;
  window.keyTimes = [];

  const onKeyDown = ({ key, timeStamp }) => {
    before = shown();
    pressedAt = timeStamp;
    presses += 1;
    const press = presses;
    const look = () => {
      if (press !== presses) return;
      if (shown() === before) afterFrame(look);
      else window.keyTimes.push(performance.now() - pressedAt);
    };
    if (key !== "Enter") afterFrame(look);
  };
  // Keys that move focus do so when they go down, the others act when they are let go.
  const onKeyUp = ({ key, timeStamp }) => {
    if (shown() === before) pressedAt = timeStamp;
    awaitsFilm = key === "Enter";
  };
  const onPlaying = ({ target }) => {
    if (!awaitsFilm) return;
    awaitsFilm = false;
    const look = () => {
      if (document.querySelector("[data-testid=tv-player-preframe]")) requestAnimationFrame(look);
      else afterFrame(() => console.log(`film after ${performance.now() - pressedAt}`));
    };
    target.requestVideoFrameCallback(look);
  };
  addEventListener("keydown", onKeyDown, true);
  addEventListener("keyup", onKeyUp, true);
  addEventListener("playing", onPlaying, true);
}

async function startTime(page) {
  const told = page.waitForEvent("console", (message) => message.text().startsWith("film after"));
  await page.keyboard.press("Enter");
  return Number((await told).text().split(" ").at(-1));
}

/** The same stream and the same library, and nothing else. */
async function openBare(context, streamUrl) {
  const page = await context.newPage();
  // Any page will do that may read from there.
  await page.goto(new URL("/", streamUrl).href);
  await page.addScriptTag({ path: join(ROOT, "node_modules/hls.js/dist/hls.js") });
  await page.evaluate((url) => {
    addEventListener("keyup", ({ key }) => {
      window.film?.destroy();
      document.body.replaceChildren();
      if (key !== "Enter") return;
      const video = document.body.appendChild(document.createElement("video"));
      video.style.width = "100vw";
      window.film = new window.Hls();
      window.film.loadSource(url);
      window.film.attachMedia(video);
      void video.play();
    });
  }, streamUrl);
  await wait(500);
  await slowDown(page);
  return page;
}

const isOnPlay = (page) => page.locator('[data-testid="tv.TvTitle.play"]:focus');

async function openTitle(context, url) {
  const page = await context.newPage();
  await page.goto(url);
  await isOnPlay(page).waitFor();
  await wait(2000);
  await slowDown(page);
  return page;
}

async function backUntil(page, isThere) {
  while (!(await isThere())) {
    await page.keyboard.press("Escape");
    await wait(100);
  }
}

async function startTimes(openPage, leave) {
  const page = await openPage();
  const first = await startTime(page);
  await leave(page);
  await wait(500);
  const again = await startTime(page);
  await page.close();
  return { first, again };
}

const KEYS = [
  "ArrowDown",
  "ArrowRight",
  "ArrowLeft",
  "ArrowLeft",
  "ArrowRight",
  "ArrowUp",
  "ArrowDown",
  "Escape",
];

/** Per cent of the film's pictures that were dropped during `act`. */
async function droppedDuring(page, act) {
  const pictures = () =>
    page.evaluate(() => {
      const { totalVideoFrames, droppedVideoFrames } = document
        .querySelector("video")
        .getVideoPlaybackQuality();
      return [totalVideoFrames, droppedVideoFrames];
    });
  const [total, dropped] = await pictures();
  await act();
  const [newTotal, newDropped] = await pictures();
  return (100 * (newDropped - dropped)) / (newTotal - total);
}

async function useRemote(page) {
  for (let round = 0; round < ROUNDS_OF_KEYS; round += 1) {
    for (const key of KEYS) {
      await page.keyboard.press(key);
      await wait(KEY_EVERY_MS);
    }
  }
}

/** Plays the film of a title page, and uses the remote from its first moment on. */
async function steer(page) {
  await startTime(page);
  await backUntil(page, async () => !(await page.getByTestId("tv-player-chrome").isVisible()));
  await page.evaluate(() => window.keyTimes.splice(0));
  const dropped = await droppedDuring(page, () => useRemote(page));
  const times = await page.evaluate(() => window.keyTimes);
  await page.close();
  return { times, dropped };
}

/** Memory, listeners, players and timers that remain after garbage collection. */
async function leftIn(page) {
  const devTools = await page.context().newCDPSession(page);
  await clearAway(devTools);
  await devTools.send("Performance.enable");
  const { metrics } = await devTools.send("Performance.getMetrics");
  const { result } = await devTools.send("Runtime.evaluate", { expression: "HTMLVideoElement.prototype" });
  const { objects } = await devTools.send("Runtime.queryObjects", { prototypeObjectId: result.objectId });
  const { result: players } = await devTools.send("Runtime.callFunctionOn", {
    objectId: objects.objectId,
    functionDeclaration: "function () { return this.length }",
  });
  await devTools.detach();
  const of = (wanted) => metrics.find(({ name }) => name === wanted).value;
  const timers = await page.evaluate(() => window.timers.size);
  return { memory: of("JSHeapUsedSize"), listeners: of("JSEventListeners"), players: players.value, timers };
}

/** Keeps count of what is repeated until somebody stops it. */
function countTimers() {
  const { setInterval, clearInterval } = window;
  window.timers = new Set();
  window.setInterval = (...args) => {
    const timer = setInterval(...args);
    window.timers.add(timer);
    return timer;
  };
  window.clearInterval = (timer) => {
    window.timers.delete(timer);
    clearInterval(timer);
  };
}

async function playAndLeave(page, titleId) {
  await page.evaluate((path) => {
    history.pushState(null, "", path);
    dispatchEvent(new PopStateEvent("popstate"));
  }, `/play/${titleId}`);
  await page.waitForFunction(() => document.querySelector("video")?.currentTime > 0);
  await backUntil(page, async () => (await page.locator("video").count()) === 0);
}

async function growth(context, clientUrl) {
  const { titles, episodes } = JSON.parse(readFileSync(join(GENERATED, "content", "release.json"), "utf8"));
  const items = Object.entries({ ...titles, ...episodes }).filter(
    ([, { stream, restricted }]) => stream && !restricted,
  );
  const page = await context.newPage();
  await page.addInitScript(countTimers);
  await page.goto(clientUrl);
  await page.getByTestId("tv.TvHome.railItem.0.0").waitFor();
  const play = async (count) => {
    for (let at = 0; at < count; at += 1) await playAndLeave(page, items[at % items.length][0]);
    return leftIn(page);
  };
  const before = await play(FIRST_TITLES);
  const after = await play(TITLES);
  return [
    [`memory after ${TITLES} titles, growth %`, 100 * (after.memory / before.memory - 1)],
    ["players left", after.players],
    ["timers left", after.timers - before.timers],
    ["listeners left", after.listeners - before.listeners],
  ];
}

export default () =>
  onTelevision(async ({ service, control, context }) => {
    const { ids } = await tsImport("../../content/ids.ts", import.meta.url);
    const path = `/media/${FILM}/main.m3u8`;
    const headers = { "content-type": "application/vnd.apple.mpegurl" };
    await control("PUT", "answers", [
      { path, status: 200, headers, body: await movingFilm(service.mediaUrl) },
    ]);
    await context.addInitScript(watch);
    const openFilm = () => openTitle(context, `${service.clientUrl}title/${ids.title(FILM)}`);
    const openBareFilm = () => openBare(context, service.mediaUrl + path);

    const starts = [];
    const bareStarts = [];
    for (let count = 0; count < STARTS; count += 1) {
      starts.push(await startTimes(openFilm, (page) => backUntil(page, () => isOnPlay(page).count())));
      bareStarts.push(await startTimes(openBareFilm, (page) => page.keyboard.press("Escape")));
    }

    const runs = [];
    while (runs.length < RUNS_OF_KEYS) runs.push(await steer(await openFilm()));
    const keyTimes = (figure) => median(runs.map(({ times }) => figure(times)));
    const bare = await openBareFilm();
    await startTime(bare);
    const bareDropped = await droppedDuring(bare, () => wait(ROUNDS_OF_KEYS * KEYS.length * KEY_EVERY_MS));
    await bare.close();

    const typical = (times, which) => median(times.map((each) => each[which]));
    return [
      ["Play to picture, first film, ms", typical(starts, "first")],
      ["bare page, first film, ms", typical(bareStarts, "first")],
      ["Play to picture, later film, ms", typical(starts, "again")],
      ["bare page, later film, ms", typical(bareStarts, "again")],
      ["key to its effect, median, ms", keyTimes(median)],
      ["key to its effect, 95th percentile, ms", keyTimes((times) => percentile(times, 0.95))],
      [
        "keys with an effect",
        `${Math.min(...runs.map(({ times }) => times.length))} of ${ROUNDS_OF_KEYS * KEYS.length}`,
      ],
      ["dropped pictures, %", median(runs.map(({ dropped }) => dropped))],
      ["bare page, dropped pictures, %", bareDropped],
      ...(await growth(context, service.clientUrl)),
    ];
  });
