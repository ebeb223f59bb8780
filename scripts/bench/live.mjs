// How fast the television's guide answers the remote: one of a hundred channels beside the sample's own, and the home.
import { setTimeout as wait } from "node:timers/promises";
import { median, onTelevision, percentile } from "../television.mjs";
import { MOVES as HOME_MOVES, keyTimes, longHome, onFresh, start, watch } from "./home.mjs";

const CHANNELS = 100;
const HALF_HOUR_MS = 1_800_000;
const ROUNDS = 5;
/** From the featured channel past what is on and the days into the grid, and about in it. Each leads to another cell. */
const MOVES = "DRRRLDRLD" + "RRRRRDDDDDLLLLDDDDRRRRRRUUUUULL" + "DDDDRDRDRDLULULUDDDRRRRRRLLLLUUUURRDDRR";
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

/** How long each day took from Select on its chip to the frame with its grid. */
async function dayTimes(page) {
  await page.keyboard.press("ArrowDown");
  await page.keyboard.press("ArrowDown");
  await wait(1000);
  const times = [];
  for (let day = 0; day < DAYS; day += 1) {
    await page.keyboard.press(day % 2 ? "ArrowLeft" : "ArrowRight");
    await wait(500);
    const grid = page.evaluate(async () => {
      const shown = () =>
        document.querySelector("[data-testid^='tv.TvLive.guideBlock.3.']")?.getAttribute("aria-label");
      const before = shown();
      while (!shown() || shown() === before) await new Promise(requestAnimationFrame);
      await new Promise((painted) => setTimeout(painted));
      return performance.now() - window.releasedAt;
    });
    await page.keyboard.press("Enter", { delay: 80 });
    times.push(await grid);
    await wait(1000);
  }
  return times;
}

/** Before the application listens, which keeps the remote's keys to itself. */
function noteReleases() {
  addEventListener("keyup", ({ timeStamp }) => Object.assign(window, { releasedAt: timeStamp }), true);
}

export default () =>
  onTelevision(async ({ service, control, context }) => {
    await context.addInitScript(watch);
    await context.addInitScript(noteReleases);
    await control("PATCH", "state", {
      guideNow: new Date(new Date().setUTCHours(3, 10, 0, 0)).toISOString(),
    });
    const guide = await longGuide(service.apiUrl);
    const home = await longHome(service.apiUrl);

    await control("PUT", "answers", [{ path: "/v1/screens/home", status: 200, body: home }]);

    const openHome = async () => {
      const page = await context.newPage();
      await start(page, service.clientUrl);
      return page;
    };
    const openSample = async (answer) => {
      const page = await context.newPage();
      if (answer) await page.route((url) => url.pathname === "/v1/guide", answer);
      await page.goto(new URL("/live", service.clientUrl).href);
      await page.getByTestId("tv.TvLive.watch").and(page.locator(":focus")).waitFor();
      await page.getByTestId("launch").waitFor({ state: "detached" });
      return page;
    };
    const headers = { "access-control-allow-origin": "*" };
    const openLong = () =>
      openSample((route) =>
        // Of yesterday there is no guide.
        new URL(route.request().url()).search
          ? route.fulfill({ status: 404, headers, json: {} })
          : route.fulfill({ headers, json: guide }),
      );

    const rounds = [];
    for (let round = 0; round < ROUNDS; round += 1) {
      rounds.push({
        home: await onFresh(openHome, (page) => keyTimes(page, HOME_MOVES)),
        keys: await onFresh(openLong, (page) => keyTimes(page, MOVES)),
        sampleKeys: await onFresh(
          () => openSample(),
          (page) => keyTimes(page, MOVES),
        ),
        days: await onFresh(openLong, dayTimes),
        sampleDays: await onFresh(() => openSample(), dayTimes),
      });
    }
    const slowest = (which) => median(rounds.map((round) => percentile(round[which], 0.95)));
    const times = (one, other) => (one / other).toFixed(2);
    return [
      [`key to focus, ${CHANNELS} channels, 95th percentile, ms`, slowest("keys")],
      ["  in times the home's", times(slowest("keys"), slowest("home"))],
      ["  in times the sample's 14 channels", times(slowest("keys"), slowest("sampleKeys"))],
      [`day chosen to its grid, ${CHANNELS} channels, ms`, slowest("days")],
      ["  in times the sample's 14 channels", times(slowest("days"), slowest("sampleDays"))],
    ];
  });
