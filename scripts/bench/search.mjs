// How soon the television's search shows a typed letter and answers the remote, beside its home in the same run, and
// how long the device takes to search a large release by itself.
import { setTimeout as wait } from "node:timers/promises";
import { tsImport } from "tsx/esm/api";
import { largeRelease } from "../large-release.mjs";
import { median, onTelevision, percentile } from "../television.mjs";
import { keyTimes, onFresh, openLongHome, watchKeys } from "./home.mjs";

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
  const times = [];
  for (const letter of LETTERS) {
    await page.keyboard.press(letter);
    await wait(LETTER_EVERY_MS);
    times.push(await page.evaluate(() => window.letterTimes.at(-1)));
    await page.keyboard.press("Backspace");
    await wait(LETTER_EVERY_MS);
  }
  return times;
}

async function gridTimes(page) {
  await page.keyboard.press("Enter");
  await page.locator(`[data-testid="${card(0)}"]:focus`).waitFor();
  await page.evaluate(() => window.keyTimes.splice(0));
  return keyTimes(page, MOVES);
}

async function deviceTimes() {
  const { prepareSearch, searchLocal } = await tsImport(
    "../../vyx-common/models/search/index.ts",
    import.meta.url,
  );
  const release = await largeRelease(TITLES);
  prepareSearch(release);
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
  return times;
}

export default async function search() {
  const device = await deviceTimes();
  return onTelevision(async ({ service, control, context }) => {
    await context.addInitScript(watchKeys);
    const rounds = [];
    for (let round = 0; round < ROUNDS; round += 1) {
      const open = () => openSearch(context, service);
      const letters = await onFresh(open, letterTimes);
      const grid = await onFresh(open, gridTimes);
      const home = await onFresh(await openLongHome({ service, control, context }), (page) => keyTimes(page));
      await control("PUT", "answers", []);
      rounds.push({ letters, grid, home });
    }
    const typical = (which, share) => median(rounds.map((round) => percentile(round[which], share)));
    return [
      ["typed letter to its frame, 95th percentile, ms", typical("letters", 0.95)],
      ["key to focus among the results, median, ms", typical("grid", 0.5)],
      ["key to focus among the results, 95th percentile, ms", typical("grid", 0.95)],
      ["key to focus on the home, 95th percentile, ms", typical("home", 0.95)],
      [
        "the results' 95th percentile, in times the home's",
        (typical("grid", 0.95) / typical("home", 0.95)).toFixed(2),
      ],
      [`query of ${TITLES} titles on the device, median, ms`, median(device)],
      [`query of ${TITLES} titles on the device, 95th percentile, ms`, percentile(device, 0.95)],
    ];
  });
}
