/*
 * Checks where focus rests on the home screen when rows arrive late, change or move while the
 * viewer is elsewhere. The scenarios serve a home of known size, answer its personal row by a rule
 * of its own, press keys and compare the focused test id. That id holds a row and a column, so a
 * card's expected id changes when something is added or removed before it. Answers that should
 * arrive late are held until the test releases them, which fixes the order of key press and
 * arrival.
 */
import type { Locale } from "vyx-common/brand";
import type { PersonalRow } from "vyx-common/models/content";
import type { AnswerRule } from "../service/control/answer-rules";
import { homeOf, titlesOf } from "./home-screen";
import { type Application, expect, type ServiceControls, test } from "./scenario";

/**
 * Both numbers count from 0, and a personal row with nothing in it takes no number, so the first
 * rail is then row 0.
 */
const card = (row: number, col: number) => `tv.TvHome.railItem.${row}.${col}`;
const CONTINUE = "/v1/me/rows/continue";

async function watchedTitles(service: ServiceControls, total = 1): Promise<PersonalRow> {
  // A title can stand in several sections; the map keeps one of each id, so the row has no
  // duplicates.
  const titles = new Map(titlesOf(await homeOf(service)).map((title) => [title.id, title]));
  const progress = { positionSec: 600, durationSec: 6000 };
  return { total, items: [...titles.values()].slice(0, total).map((title) => ({ ...title, progress })) };
}

/** Focus rests on something that the viewer sees whole. */
async function expectFocusInSight(tv: Application) {
  await expect(tv.focused()).toHaveCount(1);
  await expect(tv.focused()).toBeInViewport({ ratio: 1 });
}

/** A home of rails alone, under a personal row whose response the scenario gives. */
async function serveHome(service: ServiceControls, continued: Partial<AnswerRule>, locale?: Locale) {
  const home = await homeOf(service);
  const personal = {
    id: "continue",
    type: "continue",
    title: "Continue watching",
    personal: true,
    rowKey: "continue",
    items: [],
  };
  const titles = titlesOf(home);
  // Thirty cards repeat the titles in turn: with 12 titles, card 13 shows title 1. The new ids
  // keep cards of a rail apart even where their titles repeat.
  const items = Array.from({ length: 30 }, (_, at) => ({ ...titles[at % titles.length], id: `card-${at}` }));
  const rails = [0, 1, 2, 3].map((row) => ({
    id: `rail-${row}`,
    type: "rail",
    title: `Rail ${row}`,
    personal: false,
    items,
  }));
  const body = { ...home, lang: locale ?? home.lang, sections: [personal, ...rails] };
  await service.answer(
    { path: "/v1/screens/home", status: 200, body },
    { path: CONTINUE, status: 200, ...continued },
  );
  await service.signIn();
}

async function openHome(
  tv: Application,
  service: ServiceControls,
  continued: Partial<AnswerRule>,
  locale?: Locale,
) {
  await serveHome(service, continued, locale);
  await tv.open("/", { locale });
  // Row 2 exists with or without the personal row, as there are four rails, so this wait suits
  // both.
  await expect(tv.byId(card(2, 0))).toBeAttached();
}

const NOTHING_WATCHED = { body: { total: 0, items: [] } };

test("a row that arrives above the focused card leaves it in sight", async ({ tv, service }) => {
  await openHome(tv, service, NOTHING_WATCHED);
  await tv.expectFocus(card(0, 0));
  await tv.press("down");
  await tv.expectFocus(card(1, 0));
  await tv.press("right");
  await tv.expectFocus(card(1, 1));
  // Set while the home still shows the old state; the new row is to appear on the way back from
  // the title.
  await service.answer({ path: CONTINUE, status: 200, body: await watchedTitles(service) });
  await tv.press("select");
  await expect(tv.screen("Title")).toBeVisible();
  await tv.press("back");
  await expect(tv.byId("tv-home-section-continue")).toBeAttached();
  // The same card as before: the row that came in above moved it from row 1 to row 2.
  await tv.expectFocus(card(2, 1));
  await expectFocusInSight(tv);
  await tv.press("down");
  await tv.expectFocus(card(3, 0));
  await expectFocusInSight(tv);
});

for (const locale of ["en", "ar"] as const) {
  test(`focus stays on the title that was watched and now leads its row, in ${locale}`, async ({
    tv,
    service,
  }) => {
    const row = await watchedTitles(service, 8);
    await openHome(tv, service, { body: row }, locale);
    for (let col = 0; col < 6; col += 1) {
      await tv.expectFocus(card(0, col));
      await tv.press(locale === "ar" ? "left" : "right");
    }
    await tv.expectFocus(card(0, 6));
    const title = await tv.focused().getAttribute("aria-label");
    // Puts the seventh title first and drops it from its old place, so columns 0 to 7 now hold 6,
    // 0, 1, 2, 3, 4, 5, 7.
    const items = [row.items[6], ...row.items.filter((_, col) => col !== 6)];
    await service.answer({ path: CONTINUE, status: 200, body: { ...row, items } });
    await tv.press("select");
    await expect(tv.screen("Player")).toBeVisible();
    await tv.press("back");
    await tv.expectFocus(card(0, 0));
    // The column alone would also fit focus that was reset to the start; the label shows that it
    // followed the title.
    await expect(tv.focused()).toHaveAttribute("aria-label", title ?? "");
    await expectFocusInSight(tv);
  });
}

for (const device of ["tv", "phone"] as const) {
  test(`of two episodes of a series, the one that was finished leaves its row on a ${device}`, async ({
    tv,
    phone,
    service,
  }) => {
    const app = { tv, phone }[device];
    const [series, ...others] = (await watchedTitles(service, 3)).items;
    // Both entries share the series' own id and differ only in `episode`, so the title's id can't
    // tell their cards apart.
    const episodes = [5, 2].map((number) => ({
      ...series,
      episode: { id: `episode-${number}`, seasonNumber: 1, number, name: `Part ${number}` },
    }));
    const [last, first] = episodes;
    // Part 2 stands in column 2. Once Part 5 is gone from the front it stands in column 1, where
    // focus has to follow.
    await serveHome(service, { body: { total: 4, items: [last, others[0], first, others[1]] } });
    await app.open();
    const cards = app.page.getByText(/Part \d/);
    await expect(cards).toHaveText([/Part 5/, /Part 2/]);
    if (device === "tv") {
      for (const col of [1, 2]) {
        await tv.press("right");
        await tv.expectFocus(card(0, col));
      }
    }
    await service.answer({
      path: CONTINUE,
      status: 200,
      body: { total: 3, items: [others[0], first, others[1]] },
    });
    // Hiding and showing the page makes the home fetch the row again without leaving the screen.
    await app.setVisibility("hidden");
    await app.setVisibility("visible");
    await expect(cards).toHaveText([/Part 2/]);
    if (device === "tv") await tv.expectFocus(card(0, 1));
  });
}

/** Holds back the personal row's response; returns a function that releases it. */
async function holdRow({ page }: Application) {
  // The promise runs its callback at once, so `letCome` is already the real release when it is
  // returned.
  let letCome = () => {};
  const wait = new Promise<void>((resolve) => {
    letCome = resolve;
  });
  await page.route(`**${CONTINUE}*`, async (route) => {
    // Requests share one promise: those before the release wait, later ones pass straight through.
    await wait;
    await route.continue();
  });
  return letCome;
}

test("focus stays in a row whose cards take the place of its tile", async ({ tv, service }) => {
  const letCome = await holdRow(tv);
  await openHome(tv, service, { body: await watchedTitles(service) });
  // Going down and up again puts focus on the tile by the viewer's own keys, so it isn't merely
  // the first focus of the home.
  await tv.press("down");
  await tv.press("up");
  await tv.expectFocus("tv.TvHome.rowState.0");
  letCome();
  await tv.expectFocus(card(0, 0));
});

test("a first row that arrives late doesn't take focus from the side navigation", async ({ tv, service }) => {
  const letCome = await holdRow(tv);
  await openHome(tv, service, { body: await watchedTitles(service) });
  await tv.expectFocus("tv.TvHome.rowState.0");
  await tv.press("left");
  await tv.expectFocus("tv.TvHome.navItem.2");
  letCome();
  await expect(tv.byId("tv-home-section-continue")).toBeAttached();
  // As long as the home goes on requesting its first focus.
  await tv.page.waitForTimeout(3000);
  await tv.expectFocus("tv.TvHome.navItem.2");
});

test("OK while the home still loads leaves focus to Play", async ({ tv, service }) => {
  await service.signIn();
  await service.answer({ path: "/v1/screens/home", held: true }, { path: "/v1/matches", status: 503 });
  await tv.open();
  await expect(tv.byId("tv-home-loading")).toBeVisible();
  // Pressed while nothing of the home is there yet; the press must not keep focus from Play once
  // the answer comes.
  await tv.press("select");
  await service.answer();
  await tv.expectFocus("tv.TvHome.heroPlay");
});

for (const [what, answer, keys] of [
  ["a home that arrives late", {}, ["left"]],
  ["a home that arrives after a walk down", {}, ["down", "down"]],
  ["the retry of a home that fails late", { status: 400, body: {} }, ["left"]],
] as const) {
  test(`${what} doesn't take focus from the side navigation`, async ({ tv, service }) => {
    await service.signIn();
    // A live match would have something to focus before the home has.
    const noMatch = { path: "/v1/matches", status: 503 };
    // `answer` adds to the held rule, so the third case arrives late and as a failure.
    await service.answer({ path: "/v1/screens/home", held: true, ...answer }, noMatch);
    await tv.open();
    await expect(tv.byId("tv-home-loading")).toBeVisible();
    for (const key of keys) {
      await tv.press(key);
      await expect(tv.byId("tv-side-nav").locator("*:focus")).toBeVisible();
    }
    // Notes the focused item before the release, so the check holds for whichever item the keys
    // reached.
    const item = (await tv.focused().getAttribute("data-testid")) ?? "";
    await service.answer();
    await expect(tv.byId("tv-home-loading")).toBeHidden();
    // Leaves a second for a late request for focus to show itself.
    await tv.page.waitForTimeout(1000);
    await tv.expectFocus(item);
  });
}
