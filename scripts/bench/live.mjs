// How quickly the television's guide responds to the remote: one of a hundred channels beside the sample's own, and the home.
import { once } from "node:events";
import { createServer } from "node:http";
import { setTimeout as wait } from "node:timers/promises";
import { median, onTelevision, percentile } from "../television.mjs";
import { homeKeyTimes, keyTimes, onFresh, serveLongHome, watch } from "./home.mjs";

const CHANNELS = 100;
const HALF_HOUR_MS = 1_800_000;
const ROUNDS = 3;
/** From the featured channel past what is on and the days into the grid, and about in it. Each leads to another cell. */
const MOVES = "DRRRLDRLD" + "RRRRRDDDDDLLLLDDDDRRRRRRUUUUULL";
const DAYS = 4;

/** The sample's days with half-hour programmes on a hundred channels. */
async function longGuide(apiUrl) {
  const guide = await (await fetch(`${apiUrl}/v1/guide`)).json();
  const [from, to] = [Date.parse(guide.from), Date.parse(guide.to)];
  const starts = Array.from({ length: (to - from) / HALF_HOUR_MS }, (_, at) => from + at * HALF_HOUR_MS);
  const channel = (_, at) => {
    const sample = guide.channels[at % guide.channels.length];
    const programme = (startMs, slot) => ({
      ...sample.programmes[slot % sample.programmes.length],
      id: `programme-${at}-${slot}`,
      start: new Date(startMs).toISOString(),
      end: new Date(startMs + HALF_HOUR_MS).toISOString(),
    });
    return { ...sample, id: `channel-${at}`, number: at + 1, programmes: starts.map(programme) };
  };
  return { ...guide, channels: Array.from({ length: CHANNELS }, channel) };
}

/** Sends everybody the same response. Through the browser's own interception, megabytes take half a minute. */
async function serve(guide) {
  const body = Buffer.from(JSON.stringify(guide));
  const headers = { "access-control-allow-origin": "*", "content-type": "application/json" };
  const server = createServer((_, response) => response.writeHead(200, headers).end(body)).listen(
    0,
    "localhost",
  );
  await once(server, "listening");
  return { url: `http://localhost:${server.address().port}/`, stop: () => server.close() };
}

/** Notes in the page how long it takes from the release of the next key to another day's grid. */
function watchGrid() {
  const shown = () =>
    document.querySelector("[data-testid^='tv.TvLive.guideBlock.3.']")?.getAttribute("aria-label");
  const before = shown();
  const end = performance.now() + 20_000;
  const drawn = async () => {
    while (!shown() || shown() === before) {
      if (performance.now() > end) throw new Error("No other day's grid came.");
      await new Promise(requestAnimationFrame);
    }
    await new Promise((painted) => setTimeout(painted));
    return performance.now() - window.releasedAt;
  };
  window.gridTime = drawn();
}

/** How long each day took from Select on its chip to the frame with its grid. */
async function dayTimes(page) {
  await page.keyboard.press("ArrowDown");
  await page.keyboard.press("ArrowDown");
  await wait(1000);
  const times = [];
  for (let day = 0; day < DAYS; day += 1) {
    await page.keyboard.press(day % 2 ? "ArrowLeft" : "ArrowRight");
    await wait(500);
    // On a busy page a key can overtake what was sent before it.
    await page.evaluate(watchGrid);
    await page.keyboard.press("Enter", { delay: 80 });
    times.push(await page.evaluate(() => window.gridTime));
    await wait(500);
  }
  // Back to where the viewer began.
  await page.keyboard.press("ArrowUp");
  await page.keyboard.press("ArrowUp");
  await page.locator("[data-testid='tv.TvLive.watch']:focus").waitFor();
  return times;
}

const guideTimes = async (page) => ({ days: await dayTimes(page), keys: await keyTimes(page, MOVES) });

/** Before the application listens, which keeps the remote's keys to itself. */
function noteReleases() {
  addEventListener("keyup", ({ timeStamp }) => Object.assign(window, { releasedAt: timeStamp }), true);
}

export default () =>
  onTelevision(async (television) => {
    const { service, control, context } = television;
    await context.addInitScript(watch);
    await context.addInitScript(noteReleases);
    await control("PATCH", "state", {
      guideNow: new Date(new Date().setUTCHours(3, 10, 0, 0)).toISOString(),
    });
    const guide = await serve(await longGuide(service.apiUrl));
    const openHome = await serveLongHome(television);
    const openLive = async (route) => {
      const page = await context.newPage();
      if (route) await page.route((url) => url.pathname === "/v1/guide", route);
      await page.goto(new URL("/live", service.clientUrl).href);
      await page.locator("[data-testid='tv.TvLive.watch']:focus").waitFor();
      await page.getByTestId("launch").waitFor({ state: "detached" });
      return page;
    };
    const openLong = () =>
      openLive((route) =>
        // Of yesterday there is no guide.
        new URL(route.request().url()).search
          ? route.fulfill({ status: 404, headers: { "access-control-allow-origin": "*" } })
          : route.continue({ url: guide.url }),
      );

    const rounds = [];
    for (let round = 0; round < ROUNDS; round += 1) {
      rounds.push({
        home: await homeKeyTimes(openHome, MOVES.length),
        long: await onFresh(openLong, guideTimes),
        sample: await onFresh(() => openLive(), guideTimes),
      });
    }
    guide.stop();

    const slowest = (timesIn) => median(rounds.map((round) => percentile(timesIn(round), 0.95)));
    const times = (one, other) => (one / other).toFixed(2);
    const home = slowest((round) => round.home);
    const keys = slowest(({ long }) => long.keys);
    const days = slowest(({ long }) => long.days);
    return [
      [`key to focus, ${CHANNELS} channels, 95th percentile, ms`, keys],
      ["  in times the home's", times(keys, home)],
      [
        "  in times the sample's 14 channels",
        times(
          keys,
          slowest(({ sample }) => sample.keys),
        ),
      ],
      [`day chosen to its grid, ${CHANNELS} channels, ms`, days],
      [
        "  in times the sample's 14 channels",
        times(
          days,
          slowest(({ sample }) => sample.days),
        ),
      ],
    ];
  });
