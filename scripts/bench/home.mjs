// How fast the TV home answers the remote, with the processor slowed down to that of a television box.
import { chromium } from "@playwright/test";
import { tsImport } from "tsx/esm/api";

const SLOWDOWN = 4;
const RAILS = 8;
const CARDS = 60;
const WINDOW = { width: 1920, height: 1080 };
/** A remote control repeats a held key this often. */
const REPEAT_MS = 33;

const byValue = (one, other) => one - other;
const percentile = (values, share) => values.toSorted(byValue)[Math.ceil(values.length * share) - 1] ?? Number.NaN;
const median = (values) => percentile(values, 0.5);
const wait = (ms) => new Promise((done) => setTimeout(done, ms));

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

/** As many plain elements, between which the browser itself moves focus. */
const BARE_PAGE = `<!doctype html><style>
  body { margin: 0; background: #151311 } div { display: flex; gap: 24px; margin: 40px 96px; overflow: hidden }
  button { flex: none; width: 240px; height: 360px; border: 0; background: #333 } button:focus { outline: 3px solid #fff }
</style>${`<div>${"<button></button>".repeat(CARDS)}</div>`.repeat(RAILS)}<script>
  const cards = [...document.querySelectorAll("button")];
  cards[0].focus();
  const steps = { ArrowRight: 1, ArrowLeft: -1, ArrowDown: ${CARDS}, ArrowUp: -${CARDS} };
  addEventListener("keydown", ({ key }) =>
    cards[cards.indexOf(document.activeElement) + steps[key]]?.focus({ preventScroll: true }));
</script>`;

/** Notes in the page how long each key took to its frame, and how long each frame took. */
function watchFrames() {
  window.keyTimes = [];
  window.frameTimes = [];
  const afterFrame = (act) =>
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = act;
      port2.postMessage(null);
    });
  addEventListener(
    "keydown",
    ({ timeStamp }) => afterFrame(() => window.keyTimes.push(performance.now() - timeStamp)),
    true,
  );
  let last = performance.now();
  const tick = (now) => {
    window.frameTimes.push(now - last);
    last = now;
    requestAnimationFrame(tick);
  };
  requestAnimationFrame(tick);
}

async function slowly(page) {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send("Emulation.setCPUThrottlingRate", { rate: SLOWDOWN });
}

const MOVES = [..."RRRRRDRRRRDLLLDRRRRRRRRUURRLLLLDDDRRRR"];
const KEYS = { R: "ArrowRight", L: "ArrowLeft", U: "ArrowUp", D: "ArrowDown" };

async function keyTimes(page) {
  await page.evaluate(() => window.keyTimes.splice(0));
  for (const move of MOVES) {
    await page.keyboard.press(KEYS[move]);
    await wait(180);
  }
  return page.evaluate(() => window.keyTimes);
}

async function framesWhileHeld(page, key, repeats) {
  await page.evaluate(() => window.frameTimes.splice(0));
  for (let count = 0; count < repeats; count += 1) {
    void page.keyboard.down(key);
    await wait(REPEAT_MS);
  }
  await page.keyboard.up(key);
  return page.evaluate(() => window.frameTimes);
}

export default async function home() {
  const { startService } = await tsImport("../../service/start.ts", import.meta.url);
  const clientDir = process.env.CLIENT_DIR;
  const service = await startService({ apiPort: 0, mediaPort: 0, clientPort: 0, ...(clientDir && { clientDir }) });
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? "/usr/bin/chromium" });
  try {
    const control = (method, path, body) =>
      fetch(`${service.apiUrl}/control/${path}`, {
        method,
        headers: { "content-type": "application/json" },
        body: JSON.stringify(body),
      });
    const body = await longHome(service.apiUrl);
    await control("PUT", "answers", [{ path: "/v1/screens/home", status: 200, body }]);
    await control("POST", "sign-in", { identifier: "viewer@example.com", profileId: "prf_layla", handOver: true });

    const context = await browser.newContext({ viewport: WINDOW });
    await context.addInitScript(watchFrames);
    const page = await context.newPage();
    await page.goto(service.clientUrl);
    await page.getByTestId("tv.TvHome.railItem.0.0").waitFor();
    await wait(4000);
    await slowly(page);
    const bare = await context.newPage();
    await bare.goto(`data:text/html,${encodeURIComponent(BARE_PAGE)}`);
    await slowly(bare);

    await page.bringToFront();
    await page.keyboard.press("ArrowDown");
    const keys = await keyTimes(page);
    await bare.bringToFront();
    const bareKeys = await keyTimes(bare);
    await page.bringToFront();
    const right = await framesWhileHeld(page, "ArrowRight", 60);
    const down = await framesWhileHeld(page, "ArrowDown", 12);
    const slow = (frames) => (100 * frames.filter((ms) => ms > 34).length) / frames.length;
    return [
      ["key to focus, median", median(keys)],
      ["key to focus, 95th percentile", percentile(keys, 0.95)],
      ["bare page, median", median(bareKeys)],
      ["bare page, 95th percentile", percentile(bareKeys, 0.95)],
      ["slow frames right %", slow(right)],
      ["slow frames down %", slow(down)],
    ];
  } finally {
    await browser.close();
    await service.stop();
  }
}
