// How soon the television's search shows a typed letter and responds to the remote, beside its home in the same run, and
// how long the device takes to search a large release by itself.
import { setTimeout as wait } from "node:timers/promises";
import { tsImport } from "tsx/esm/api";
import { largeRelease } from "../large-release.mjs";
import { median, onTelevision, percentile } from "../television.mjs";
import { homeKeyTimes, keyTimes, onFresh, serveLongHome, watch } from "./home.mjs";

const ROUNDS = 3;
const TITLES = 20_000;
const FIELD = "tv.TvSearch.searchField";
const card = (index) => `tv.TvSearch.resultItem.${index}`;

/** Finds more than one page. */
const QUERY = "the";
/** Each finds other results, and they arrive before the next key. */
const LETTERS = "nysmrnysmrnysmrnysmr";
const LETTER_EVERY_MS = 500;

/** Each leads to another card of the twenty. */
const MOVES = "RRRRDLLLLDRRRRDLLLLUURRDDLLURRRRUULLDDRRDLLLLUUURRRRDDDLLUURRDLLUL";

const QUERIES = {
  en: ["the", "pea", "pearl", "pearl l", "house of", "drama", "1931", "nothing like it"],
  ar: ["ليل", "اللؤلؤ", "دفتر", "دراما", "مدين في", "بيت"],
};

/** Notes in the page how long each letter took to the frame that shows it. */
function watchLetters() {
  window.letterTimes = [];
  const onKeyDown = ({ key, timeStamp }) => {
    if (key.length > 1) return;
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => window.letterTimes.push(performance.now() - timeStamp);
      port2.postMessage(null);
    });
  };
  addEventListener("keydown", onKeyDown, true);
}

async function openSearch(context, { clientUrl }) {
  const page = await context.newPage();
  await page.goto(new URL("/search", clientUrl).href);
  await page.getByTestId("launch").waitFor({ state: "detached" });
  await page.locator(`[data-testid="${FIELD}"]:focus`).waitFor();
  await page.keyboard.type(QUERY);
  await page.getByTestId(card(19)).waitFor({ state: "attached" });
  return page;
}

async function letterTimes(page) {
  await page.evaluate(() => window.letterTimes.splice(0));
  for (const letter of LETTERS) {
    for (const key of [letter, "Backspace"]) {
      await page.keyboard.press(key);
      await wait(LETTER_EVERY_MS);
    }
  }
  return page.evaluate(() => window.letterTimes);
}

async function gridTimes(page) {
  await page.keyboard.press("Enter");
  await page.locator(`[data-testid="${card(0)}"]:focus`).waitFor();
  await page.evaluate(() => window.keyTimes.splice(0));
  return keyTimes(page, MOVES);
}

async function deviceTimes() {
  const { createLocalSearch, searchLocal } = await tsImport(
    "../../vyx-common/models/search/index.ts",
    import.meta.url,
  );
  const release = await largeRelease(TITLES);
  const slices = [];
  const whenIdle = (work) =>
    setImmediate(() => {
      const from = performance.now();
      work();
      slices.push(performance.now() - from);
    });
  await createLocalSearch({ content: { active: () => release }, clock: Date, whenIdle }).ready();
  const times = [];
  for (let round = 0; round < 5; round += 1) {
    for (const [locale, queries] of Object.entries(QUERIES)) {
      for (const query of queries) {
        const from = performance.now();
        searchLocal(release, { locale, audience: "adult", now: Date.now(), query });
        times.push(performance.now() - from);
      }
    }
  }
  return { queries: times, slices };
}

export default async function search() {
  const device = await deviceTimes();
  return onTelevision(async (television) => {
    const { service, context } = television;
    await context.addInitScript(watch);
    await context.addInitScript(watchLetters);
    const openHome = await serveLongHome(television);
    const open = () => openSearch(context, service);

    const rounds = [];
    for (let round = 0; round < ROUNDS; round += 1) {
      rounds.push({
        letters: await onFresh(open, letterTimes),
        results: await onFresh(open, gridTimes),
        home: await homeKeyTimes(openHome),
      });
    }
    const slowest = (which) => median(rounds.map((round) => percentile(round[which], 0.95)));
    return [
      ["typed letter to the frame that shows it, 95th percentile, ms", slowest("letters")],
      ["key to focus among the results, 95th percentile, ms", slowest("results")],
      ["  in times the home's", (slowest("results") / slowest("home")).toFixed(2)],
      [`query of ${TITLES} titles on the device, median, ms`, median(device.queries)],
      ["  95th percentile, ms", percentile(device.queries, 0.95)],
      [`index of ${TITLES} titles on the device, ms`, device.slices.reduce((sum, ms) => sum + ms, 0)],
      ["  its longest slice, ms", Math.max(...device.slices)],
    ];
  });
}
