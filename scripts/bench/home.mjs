// How quickly the television's home responds to the remote, and what it leaves behind. Beside it, in the same run,
// stands a bare page with as many plain elements, between which the browser itself moves focus.
import { setTimeout as wait } from "node:timers/promises";
import { clearAway, median, onTelevision, percentile, slowDown } from "../television.mjs";

const RAILS = 8;
const CARDS = 60;
const ROUNDS = 5;
const PRESS_MS = 80;
const KEY_EVERY_MS = 250;
/** A held key begins to repeat after this long, and then does so this often. */
const HOLD_MS = 400;
const REPEAT_MS = 33;
const SLOW_FRAME_MS = 33;
const SETTLE_MS = 2000;
/** After these, everything that browsing needs is in memory. */
const FIRST_TITLES = 60;
const TITLES = 250;

const KEYS = { R: "ArrowRight", L: "ArrowLeft", U: "ArrowUp", D: "ArrowDown" };
/** Each of them leads to another card. */
const MOVES = "RRRRRDRRRRLLLDRRRRRRRRUURRLLLLDDDRRRRDDUU" + "RRRRRRDRRLDDRRRRRDRRRLLUUUULLLURRRRRRUULL";
/** From a rail's first card into the side navigation, and out again. */
const SIDE_MOVES = "LUDRLDURLUDR";

const card = (row, col) => `tv.TvHome.railItem.${row}.${col}`;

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
  const item = (at) => ({ ...titles[at % titles.length], id: `${titles[at % titles.length].id}-${at}` });
  const rail = (_, row) => ({
    id: `rail-${row}`,
    type: "rail",
    title: `Rail ${row + 1}`,
    personal: false,
    items: Array.from({ length: CARDS }, (_, col) => item(row * 7 + col)),
  });
  return { ...home, sections: Array.from({ length: RAILS }, rail) };
}

/** Notes in the page how long each key took to the frame with the new focus, and how long each frame took. */
export function watch() {
  window.keyTimes = [];
  window.frameTimes = [];
  const afterFrame = (act) =>
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = act;
      port2.postMessage(null);
    });
  const onKeyDown = ({ timeStamp, repeat }) => {
    const before = document.activeElement;
    const note = () =>
      document.activeElement !== before && window.keyTimes.push(performance.now() - timeStamp);
    if (!repeat) afterFrame(note);
  };
  addEventListener("keydown", onKeyDown, true);

  let last = performance.now();
  const tick = (now) => {
    window.frameTimes.push(now - last);
    last = now;
    requestAnimationFrame(tick);
  };
  requestAnimationFrame(tick);
}

async function start(page, address) {
  await page.goto(address);
  await page.locator("[data-testid^='tv.TvHome.']:focus").waitFor();
  await page.getByTestId("launch").waitFor({ state: "detached" });
}

/** Runs `measure` on an unused page, so that every round starts from the same place. */
export async function onFresh(open, measure) {
  const page = await open();
  await wait(SETTLE_MS);
  await slowDown(page);
  const figures = await measure(page);
  await page.close();
  return figures;
}

export async function keyTimes(page, moves) {
  await page.evaluate(() => window.keyTimes.splice(0));
  for (const move of moves) {
    await page.keyboard.press(KEYS[move], { delay: PRESS_MS });
    await wait(KEY_EVERY_MS - PRESS_MS);
  }
  const times = await page.evaluate(() => window.keyTimes);
  if (times.length !== moves.length) throw new Error(`${times.length} of ${moves.length} keys moved focus.`);
  return times;
}

/** Gives the service a home of long rails; returns a function that opens it. */
export async function serveLongHome({ service, control, context }) {
  const body = await longHome(service.apiUrl);
  await control("PUT", "answers", [{ path: "/v1/screens/home", status: 200, body }]);
  return async () => {
    const page = await context.newPage();
    await start(page, service.clientUrl);
    await page.getByTestId(card(RAILS - 1, 0)).waitFor({ state: "attached" });
    return page;
  };
}

/** Baseline for other screens in the same run: the first `count` moves. */
export const homeKeyTimes = (openHome, count) =>
  onFresh(openHome, (page) => keyTimes(page, MOVES.slice(0, count)));

/** How long each frame took while a held key repeated, until focus had arrived and the page had come to rest. */
async function heldFrames(page, key, goal) {
  await page.keyboard.down(key);
  await wait(HOLD_MS);
  await page.evaluate((testID) => {
    window.frameTimes.splice(0);
    const noteRest = () => {
      window.framesAtRest = window.frameTimes.length;
    };
    addEventListener("scrollend", noteRest, true);
    addEventListener("focusin", ({ target }) => target.dataset.testid === testID && console.log("arrived"));
  }, goal);
  let isHeld = true;
  const hold = async () => {
    const begun = performance.now();
    for (let count = 1; isHeld; count += 1) {
      void page.keyboard.down(key);
      await wait(Math.max(0, begun + count * REPEAT_MS - performance.now()));
    }
  };
  const arrival = page.waitForEvent("console", (message) => message.text() === "arrived");
  const release = () => {
    isHeld = false;
  };
  await Promise.all([arrival.finally(release), hold()]);
  await page.keyboard.up(key);
  const held = await page.evaluate(() => window.frameTimes);
  await wait(SETTLE_MS);
  return { held, moving: await page.evaluate(() => window.frameTimes.slice(0, window.framesAtRest)) };
}

/** In percent. Frames begin with a refresh, every 16.7 ms: one that ends after the second has taken over 33 ms. */
const slowShare = (frames) => (100 * frames.filter((ms) => ms > SLOW_FRAME_MS + 1).length) / frames.length;
const lateShare = (frames) => (100 * frames.filter((ms) => ms > SLOW_FRAME_MS).length) / frames.length;

function frameFigures(name, holds) {
  const held = holds.flatMap((hold) => hold.held);
  const moving = holds.flatMap((hold) => hold.moving);
  return [
    [`frames over 33 ms while ${name} is held, %`, slowShare(held)],
    ["  and until the page has come to rest, %", slowShare(moving)],
    ["  of those, frames that missed a refresh at all, %", lateShare(moving)],
  ];
}

async function memory(devTools) {
  await clearAway(devTools);
  const { metrics } = await devTools.send("Performance.getMetrics");
  return metrics.find(({ name }) => name === "JSHeapUsedSize").value;
}

/**
 * How much memory grows while a viewer opens titles and comes back, in percent, and in as many moves again. The
 * browser goes on compiling for long, which slows down; a leak doesn't.
 */
async function growth(context, address) {
  const page = await context.newPage();
  await start(page, address);
  const devTools = await context.newCDPSession(page);
  await devTools.send("Performance.enable");
  const isOn = (route) => page.locator(`[data-route=${route}]`).waitFor();

  // The viewer's own rows may still come or go.
  await wait(SETTLE_MS);
  await page.keyboard.press("ArrowDown");
  let title = 0;
  const memoryAfter = async (count) => {
    for (const end = title + count; title < end; title += 1) {
      await page.keyboard.press(title % 8 < 4 ? "ArrowRight" : "ArrowLeft");
      await page.keyboard.press("Enter");
      await isOn("Title");
      await page.keyboard.press("Escape");
      await page.locator("[data-testid^='tv.TvHome.railItem']:focus").waitFor();
    }
    return memory(devTools);
  };
  const before = await memoryAfter(FIRST_TITLES);
  const after = await memoryAfter(TITLES);
  const later = await memoryAfter(TITLES);
  await page.close();
  return [
    [`memory grown after ${2 * TITLES} moves to titles and back, %`, 100 * (after / before - 1)],
    ["  and in as many more, %", 100 * (later / after - 1)],
  ];
}

export default () =>
  onTelevision(async (television) => {
    const { service, context } = television;
    await context.addInitScript(watch);
    const grown = await growth(context, service.clientUrl);

    const openHome = await serveLongHome(television);
    const openBare = async () => {
      const page = await context.newPage();
      await page.goto(`data:text/html,${encodeURIComponent(BARE_PAGE)}`);
      return page;
    };

    const rounds = [];
    for (let round = 0; round < ROUNDS; round += 1) {
      rounds.push({
        home: await homeKeyTimes(openHome),
        bare: await onFresh(openBare, (page) => keyTimes(page, MOVES)),
        side: await onFresh(openHome, (page) => keyTimes(page, SIDE_MOVES)),
        right: await onFresh(openHome, (page) => heldFrames(page, KEYS.R, card(0, CARDS - 1))),
        down: await onFresh(openHome, (page) => heldFrames(page, KEYS.D, card(RAILS - 1, 0))),
      });
    }
    const typical = (which, share) => median(rounds.map((round) => percentile(round[which], share)));
    const all = (which) => rounds.flatMap((round) => round[which]);
    return [
      ["key to focus, median, ms", typical("home", 0.5)],
      ["key to focus, 95th percentile, ms", typical("home", 0.95)],
      ["bare page, median, ms", typical("bare", 0.5)],
      ["bare page, 95th percentile, ms", typical("bare", 0.95)],
      [
        "95th percentile, in times the bare page's",
        (typical("home", 0.95) / typical("bare", 0.95)).toFixed(2),
      ],
      ["key into, in and out of the side navigation, 95th, ms", percentile(all("side"), 0.95)],
      ...frameFigures("Right", all("right")),
      ...frameFigures("Down", all("down")),
      ...grown,
    ];
  });
