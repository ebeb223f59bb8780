// How fast the television's home starts and answers the remote, and what it leaves behind. Beside it, in the same run,
// stands a bare page with as many plain elements, between which the browser itself moves focus.
import { setTimeout as wait } from "node:timers/promises";
import { median, onTelevision, percentile, slowDown } from "../television.mjs";

const RAILS = 8;
const CARDS = 60;
const ROUNDS = 5;
const STARTS = 5;
const PRESS_MS = 80;
const KEY_EVERY_MS = 250;
/** A remote control repeats a held key this often. */
const REPEAT_MS = 33;
const SLOW_FRAME_MS = 33;
const SETTLE_MS = 2000;
/** After these, everything that browsing needs is in memory. */
const FIRST_TITLES = 60;
const TITLES = 250;

const KEYS = { R: "ArrowRight", L: "ArrowLeft", U: "ArrowUp", D: "ArrowDown" };
const MOVES = "RRRRRDRRRRDLLLDRRRRRRRRUURRLLLLDDDRRRR";

const BARE_PAGE = `<!doctype html><style>
  body { margin: 0; background: #151311 } div { display: flex; gap: 24px; margin: 40px 96px; overflow: hidden }
  button { flex: none; width: 240px; height: 360px; border: 0; background: #333 } button:focus { outline: 3px solid #fff }
</style>${`<div>${"<button></button>".repeat(CARDS)}</div>`.repeat(RAILS)}<script>
  const cards = [...document.querySelectorAll("button")];
  const steps = { ArrowRight: 1, ArrowLeft: -1, ArrowDown: ${CARDS}, ArrowUp: -${CARDS} };
  addEventListener("keydown", ({ key }) =>
    cards[cards.indexOf(document.activeElement) + steps[key]]?.focus({ preventScroll: true }));
  cards[0].focus();
</script>`;

/** A home of long rails, made of the titles that the service has. */
async function longHome(apiUrl) {
  const query = "audience=adult&maxMaturityRank=5&platform=androidtv";
  const home = await (await fetch(`${apiUrl}/v1/screens/home?${query}`)).json();
  const titles = home.sections.flatMap(({ items }) => items).filter(({ kind }) => kind === "title");
  const card = (at) => ({ ...titles[at % titles.length], id: `${titles[at % titles.length].id}-${at}` });
  const rail = (_, row) => ({
    id: `rail-${row}`,
    type: "rail",
    title: `Rail ${row + 1}`,
    personal: false,
    items: Array.from({ length: CARDS }, (_, col) => card(row * 7 + col)),
  });
  return { ...home, sections: Array.from({ length: RAILS }, rail) };
}

/** Notes in the page when the start was over, how long each key took to its frame, and how long each frame took. */
function watch() {
  window.keyTimes = [];
  window.frameTimes = [];
  const afterFrame = (act) =>
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = act;
      port2.postMessage(null);
    });
  const onKeyDown = ({ timeStamp, repeat }) =>
    repeat || afterFrame(() => window.keyTimes.push(performance.now() - timeStamp));
  addEventListener("keydown", onKeyDown, true);

  let last = performance.now();
  const tick = (now) => {
    window.frameTimes.push(now - last);
    last = now;
    const focused = document.activeElement?.getAttribute("data-testid") ?? "";
    const isStarting = document.querySelector("[data-testid=launch]") !== null;
    if (!isStarting && focused.startsWith("tv.TvHome.")) window.startedAt ??= now;
    requestAnimationFrame(tick);
  };
  requestAnimationFrame(tick);
}

async function keyTimes(page) {
  await page.bringToFront();
  await page.evaluate(() => window.keyTimes.splice(0));
  for (const move of MOVES) {
    await page.keyboard.press(KEYS[move], { delay: PRESS_MS });
    await wait(KEY_EVERY_MS - PRESS_MS);
  }
  return page.evaluate(() => window.keyTimes);
}

/** The share of slow frames while a key is held, in percent. */
async function slowFrames(page, key, repeats) {
  await page.evaluate(() => window.frameTimes.splice(0));
  const begun = performance.now();
  for (let count = 1; count <= repeats; count += 1) {
    void page.keyboard.down(key);
    await wait(Math.max(0, begun + count * REPEAT_MS - performance.now()));
  }
  await page.keyboard.up(key);
  const frames = await page.evaluate(() => window.frameTimes);
  // A frame is due at every 16.7 ms: one that took 33.4 ms missed a single one.
  return (100 * frames.filter((ms) => ms > SLOW_FRAME_MS + 1).length) / frames.length;
}

async function startTimes(context, address) {
  const times = [];
  for (let start = 0; start <= STARTS; start += 1) {
    const page = await context.newPage();
    await slowDown(page);
    await page.goto(address);
    await page.waitForFunction(() => window.startedAt !== undefined);
    times.push(await page.evaluate(() => window.startedAt));
    await page.close();
  }
  // The first start had nothing to begin with.
  return times.slice(1);
}

async function memory(devTools) {
  await devTools.send("HeapProfiler.collectGarbage");
  const { metrics } = await devTools.send("Performance.getMetrics");
  return metrics.find(({ name }) => name === "JSHeapUsedSize").value;
}

/** How much memory grows while a viewer opens titles and comes back, in percent. */
async function growth(context, address) {
  const page = await context.newPage();
  await page.goto(address);
  await page.waitForFunction(() => window.startedAt !== undefined);
  const devTools = await context.newCDPSession(page);
  await devTools.send("Performance.enable");
  const isOn = (route) => page.locator(`[data-route=${route}]`).waitFor();

  // The viewer's own rows may still come or go.
  await wait(SETTLE_MS);
  await page.keyboard.press("ArrowDown");
  let before = 0;
  for (let title = 0; title < FIRST_TITLES + TITLES; title += 1) {
    if (title === FIRST_TITLES) before = await memory(devTools);
    await page.keyboard.press(title % 8 < 4 ? "ArrowRight" : "ArrowLeft");
    await page.keyboard.press("Enter");
    await isOn("Title");
    await page.keyboard.press("Escape");
    await page.locator("[data-testid^='tv.TvHome.railItem']:focus").waitFor();
  }
  const after = await memory(devTools);
  await page.close();
  return (100 * (after - before)) / before;
}

export default () =>
  onTelevision(async ({ service, control, context }) => {
    await context.addInitScript(watch);
    const starts = await startTimes(context, service.clientUrl);
    const grown = await growth(context, service.clientUrl);

    const body = await longHome(service.apiUrl);
    await control("PUT", "answers", [{ path: "/v1/screens/home", status: 200, body }]);
    const page = await context.newPage();
    await page.goto(service.clientUrl);
    await page
      .getByTestId("tv-home-section-rail")
      .nth(RAILS - 1)
      .waitFor();
    const bare = await context.newPage();
    await bare.goto(`data:text/html,${encodeURIComponent(BARE_PAGE)}`);
    await wait(SETTLE_MS);
    for (const each of [page, bare]) await slowDown(each);

    const rounds = [];
    for (let round = 0; round < ROUNDS; round += 1) {
      const figures = { home: await keyTimes(page), bare: await keyTimes(bare) };
      await page.bringToFront();
      figures.right = await slowFrames(page, KEYS.R, CARDS);
      figures.up = await slowFrames(page, KEYS.U, RAILS);
      figures.down = await slowFrames(page, KEYS.D, RAILS);
      rounds.push(figures);
    }
    const of = (figure) => median(rounds.map(figure));
    return [
      ["second start to the first focus, ms", median(starts)],
      ["key to focus, median, ms", of(({ home }) => median(home))],
      ["key to focus, 95th percentile, ms", of(({ home }) => percentile(home, 0.95))],
      ["bare page, median, ms", of(({ bare }) => median(bare))],
      ["bare page, 95th percentile, ms", of(({ bare }) => percentile(bare, 0.95))],
      ["frames over 33 ms while Right is held, %", of(({ right }) => right)],
      ["frames over 33 ms while Down is held, %", of(({ down }) => down)],
      [`memory grown after ${2 * TITLES} moves to titles and back, %`, grown],
    ];
  });
