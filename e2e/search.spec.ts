/*
 * Drives the search screens of the television and the phone through the application's keys, clicks
 * and typing, and checks what is shown, where focus lands and which requests the service logged. A
 * scenario first states who is signed in and which responses the service replaces, because opening
 * the application uses up the sign-in. Later calls swap or clear those replacement rules while the
 * page runs, which is how late, failing and returning services are played out. The television
 * scenarios mostly share one way in, which ends with focus in the search field, so typing can
 * begin at once.
 */
import { ids } from "../content/ids";
import { type Application, expect, type ServiceControls, test } from "./scenario";

const FIELD = "tv.TvSearch.searchField";
/**
 * Results count on across rows of five, so Down from 0 leads to 5 and three times Down to 15.
 */
const result = (index: number) => `tv.TvSearch.resultItem.${index}`;
/**
 * Genres count on across rows of four: the last of the first row is 3, and below it come 7 and 11.
 */
const genre = (index: number) => `tv.TvSearch.genreItem.${index}`;

/** Current programmes are found too, so the count depends on the time. */
const COUNT = /^\d+ results$/;

/**
 * Matches the path exactly, so requests for suggestions or trending titles, which lie below it,
 * are left out. A held request is listed before it has been answered, which lets a scenario wait
 * until a search is under way.
 */
const searches = async (service: ServiceControls) =>
  (await service.requests()).filter(({ path }) => path === "/v1/search").map(({ query }) => query.q);

/** Goes there from the home, as most viewers do. */
async function openSearch(app: Application, locale: "en" | "ar" = "en") {
  await app.open("/", { locale });
  // Keys go to whatever has focus, so Back must not be pressed before the home has placed focus in
  // its content.
  await expect(app.byId("tv-tab-content").locator("*:focus")).toBeVisible();
  await app.press("back", "back");
  await expect(app.byId("tv-side-nav").locator("*:focus")).toBeVisible();
  await app.press("up", "select");
  await app.expectFocus(FIELD);
}

/**
 * Types into whatever has focus. The short delay keeps letters close enough together that a word
 * leads to one search, not one for each letter.
 */
const type = (app: Application, text: string) => app.page.keyboard.type(text, { delay: 20 });

/** The focused control, its ring and what is written under it lie inside the window. */
async function expectWhole({ page }: Application) {
  // Polls, because the view may still be scrolling after the key press. The two edges are reported
  // apart, so a failure tells which one is cut off.
  await expect
    .poll(() =>
      page.evaluate(() => {
        const focused = document.activeElement as HTMLElement;
        // Not every control has a label under it; without one, its own lower edge counts.
        const label = document.querySelector(`[data-testid="${focused.dataset.testid}-label"]`);
        const scroller = focused.closest("[data-scroll-view]")?.getBoundingClientRect();
        const box = focused.getBoundingClientRect();
        const bottom = (label ?? focused).getBoundingClientRect().bottom;
        // The 5 pixels leave room for the ring: in a scroll view that begins at 60, the control
        // may begin at 65 or lower. Outside a scroll view, the top of the window counts as 0.
        return { top: box.top >= (scroller?.top ?? 0) + 5, bottom: bottom <= innerHeight };
      }),
    )
    .toEqual({ top: true, bottom: true });
}

test("results follow what is typed, and Back leads from them to the field", async ({ tv, service }) => {
  await openSearch(tv);
  await type(tv, "ra");
  // Two letters are too few for typed text, so this step must not cause a request.
  await expect(tv.byId("tv-search-status")).toHaveText("Type 3 or more letters to see results.");
  await type(tv, "in");
  await expect(tv.byId("tv-search-status")).toHaveText(COUNT);
  // Neither "ra" nor the passing "rai" was searched for.
  expect(await searches(service)).toEqual(["rain"]);
  await tv.press("select");
  await tv.expectFocus(result(0));
  await tv.press("back");
  await tv.expectFocus(FIELD);
  // Down enters the results at 0 and Right moves to 1, which is the one that must have focus again
  // after the title is left.
  await tv.press("down", "right", "select");
  await expect(tv.byId("tv-title-name")).toBeVisible();
  await tv.press("back");
  await tv.expectFocus(result(1));
});

for (const locale of ["en", "ar"] as const) {
  for (const size of [
    { width: 1920, height: 1080 },
    { width: 960, height: 540 },
  ]) {
    test(`focus is always seen whole in ${locale} at ${size.width} × ${size.height}`, async ({ tv }) => {
      await openSearch(tv, locale);
      // Opening sets the window to the device's own size, so another size has to be set
      // afterwards.
      await tv.page.setViewportSize(size);
      // Arabic runs from right to left, so the key that leads on to the next item is Left.
      const [onwards, back] = locale === "en" ? (["right", "left"] as const) : (["left", "right"] as const);
      // Focus passes genres 0, 1, 2, 3, 7 and 11, and is measured at each.
      for (const key of ["down", onwards, onwards, onwards, "down", "down"] as const) {
        await tv.press(key);
        await expectWhole(tv);
      }
      await tv.expectFocus(genre(11));
      await tv.press("back");
      await tv.expectFocus(FIELD);
      await type(tv, locale === "en" ? "the" : "من ال");
      // The walk below needs a second row, which begins with result 5.
      await expect(tv.byId(result(5))).toBeAttached();
      await tv.press("select");
      await tv.expectFocus(result(0));
      // From result 0 the way is 5, 6, 1, 6 and back to 5, so both rows are entered from above and
      // below.
      for (const key of ["down", onwards, "up", "down", back] as const) {
        await tv.press(key);
        await expectWhole(tv);
      }
      await tv.expectFocus(result(5));
    });
  }
}

for (const [locale, onwards, back] of [
  ["en", "right", "left"],
  ["ar", "left", "right"],
] as const) {
  test(`the remote finds a way from every edge of the results, in ${locale}`, async ({ tv }) => {
    await openSearch(tv, locale);
    await type(tv, "last");
    // The count must be seven: one full row, 0 to 4, and a second with only 5 and 6. The pattern
    // leaves out the word after it, which depends on the language.
    await expect(tv.byId("tv-search-status")).toHaveText(/^7 /);
    await tv.press("select");
    await tv.expectFocus(result(0));
    // Four presses reach result 4; the fifth finds nothing further and must leave focus there.
    await tv.press(onwards, onwards, onwards, onwards, onwards);
    await tv.expectFocus(result(4));
    // Nothing lies straight below result 4, so focus goes to the last of the shorter row.
    await tv.press("down");
    await tv.expectFocus(result(6));
    await tv.press("up", "up");
    await tv.expectFocus(FIELD);
    // Five presses are enough from any column: from result 4, four lead to 0 and the fifth to the
    // side navigation.
    await tv.press("down", back, back, back, back, back);
    await expect(tv.byId("tv-side-nav").locator("*:focus")).toBeVisible();
  });
}

test("a key that follows quickly finds the first row while the page still scrolls up to it", async ({
  tv,
}) => {
  await openSearch(tv);
  await type(tv, "the");
  // Result 15 begins the fourth row, so it has to exist before three presses of Down can reach it.
  await expect(tv.byId(result(15))).toBeAttached();
  await tv.press("select");
  await tv.expectFocus(result(0));
  await tv.press("down", "down", "down");
  await tv.expectFocus(result(15));
  // Lets the scrolling down finish, so that only the way up is still moving later.
  await tv.page.waitForTimeout(1000);
  // Three presses lead from 15 over 10 and 5 to 0, and the fourth to the field. The brief wait
  // after them is meant to end before the scrolling does.
  await tv.press("up", "up", "up", "up");
  await tv.page.waitForTimeout(100);
  await tv.press("down");
  await tv.expectFocus(result(0));
});

test("a genre is searched for, and focus goes on to what it has", async ({ tv }) => {
  await openSearch(tv);
  await tv.press("down", "right", "select");
  await expect(tv.byId(FIELD)).toHaveValue("Adventure");
  await tv.expectFocus(result(0));
});

test("a genre is searched for even if its name has two letters", async ({ tv, phone, service, page }) => {
  // The television and the phone of a scenario share one page, so this changed response serves
  // both parts of the test.
  await page.route("**/v1/screens/search-browse*", async (route) => {
    const response = await route.fetch();
    const body = await response.text();
    // The new name has two letters, fewer than typed text needs, so a search can only come from
    // choosing the genre.
    await route.fulfill({ response, body: body.replaceAll("دراما", "فن") });
  });
  await service.signIn();
  await tv.open("/search", { locale: "ar" });
  await expect(tv.byId(genre(0))).toHaveAccessibleName("فن");
  await tv.press("down", "select");
  await tv.expectFocus(result(0));
  // The two letters occur inside the first word of this title, and the label ends by saying that
  // the name matches.
  const label = "الفناء الثالث عشر, فيلم · 1 س 41 د · 15, يطابق الاسم";
  await expect(tv.byId(result(0))).toHaveAccessibleName(label);

  await phone.open("/search");
  await phone.byId("browse-tile-drama").click();
  await expect(phone.byId("search-count")).toBeVisible();
});

test("a late response changes nothing", async ({ tv, service }) => {
  // Only the first search is held; the one for the longer text is answered normally and overtakes
  // it.
  await service.answer({ path: "/v1/search", held: true, times: 1 });
  await openSearch(tv);
  await type(tv, "pearl");
  // Without this wait, the rest could be typed before the first search is sent, and there would be
  // no late response to test.
  await expect.poll(() => searches(service)).toEqual(["pearl"]);
  await type(tv, " camels");
  await expect(tv.byId("tv-search-status")).toHaveText("Nothing matches “pearl camels”");
  // Setting no rules clears the earlier ones and lets the held response go.
  await service.answer();
  // That nothing changes can't be polled for, since it holds from the start; the late response
  // gets time to do its work first.
  await tv.page.waitForTimeout(500);
  await expect(tv.byId("tv-search-status")).toHaveText("Nothing matches “pearl camels”");
});

test("results that arrive late leave a viewer who has gone elsewhere alone", async ({ tv, service }) => {
  await service.answer({ path: "/v1/search", held: true });
  await openSearch(tv);
  await type(tv, "rain");
  // Select asks for focus to go to the results, which aren't there yet. Left then withdraws that
  // wish before they arrive.
  await tv.press("select");
  await expect.poll(() => searches(service)).toEqual(["rain"]);
  await tv.press("left");
  await tv.expectFocus("tv.TvHome.navItem.1");
  await service.answer();
  // Proves that the results did arrive, so that focus staying put means something.
  await expect(tv.byId(result(0))).toBeAttached();
  await tv.page.waitForTimeout(500);
  await tv.expectFocus("tv.TvHome.navItem.1");
});

test("a silent search is answered by the device, whose results stay when the service responds after all", async ({
  tv,
  service,
}) => {
  const nothing = { total: 0, groups: [] };
  // Once released, the service answers that it found nothing, which would empty the list if it
  // were still listened to.
  await service.answer({ path: "/v1/search", held: true, status: 200, body: nothing });
  await openSearch(tv, "ar");
  await tv.press("select");
  await type(tv, "مطر");
  await tv.press("select");
  // The service is still holding its response here, so these results can only be the device's own.
  await tv.expectFocus(result(0));
  await service.answer();
  await tv.page.waitForTimeout(500);
  await tv.expectFocus(result(0));
});

test("on phones, the device stands in for each part of the search that is silent", async ({
  phone,
  service,
}) => {
  // Covers suggestions and trending titles but not the search itself, which is silenced later,
  // once its first page is on show.
  await service.answer({ path: "/v1/search/*", silent: true });
  await phone.open("/search");
  await expect(phone.byId("trending-row-1")).toBeVisible();
  const field = phone.byId("search-field");
  await field.fill("pe");
  await expect(phone.byId("search-suggestions").getByRole("button").first()).toBeVisible();
  await field.fill("the");
  const more = phone.byId("search-more");
  await expect(more).toBeVisible();
  // These rules take the place of the earlier ones, so from here on only the search itself is
  // silent.
  await service.answer({ path: "/v1/search", silent: true });
  await more.click();
  await expect(more).toHaveCount(0);
  await field.fill("pearl");
  await expect(phone.byId("search-result-first")).toContainText("The Pearl Ledger");
});

test("on phones, the Top 10 on show waits for a slow service's next one", async ({ phone, service }) => {
  const path = "/v1/search/trending";
  const { items, ...trending } = await (await fetch(`${service.apiUrl}${path}`)).json();
  const first = phone.byId("trending-row-1");
  // Answers with a single item, moved to rank 1, so the first row tells which response is on show.
  const topIs = (index: number, delayMs = 0) =>
    service.answer({
      path,
      delayMs,
      status: 200,
      body: { ...trending, items: [{ ...items[index], rank: 1 }] },
    });
  await service.signIn();
  await topIs(4);
  await phone.open("/search");
  await expect(first).toContainText(items[4].name);
  // The next response takes 6 seconds. Going to the background and back makes the page ask for it.
  await topIs(5, 6000);
  await phone.setVisibility("hidden");
  await phone.setVisibility("visible");
  // After 5 of the 6 seconds the old item must still be there; the new one follows about a second
  // later, within the time that the expectation waits.
  await phone.page.waitForTimeout(5000);
  await expect(first).toContainText(items[4].name);
  await expect(first).toContainText(items[5].name);
});

test("the keyboard of another screen is none of its business", async ({ tv }) => {
  await openSearch(tv);
  await type(tv, "rain");
  await tv.press("select");
  await tv.expectFocus(result(0));
  await tv.press("back");
  await tv.expectFocus(FIELD);
  // No thumb is quicker than this.
  await tv.page.waitForTimeout(100);
  await tv.press("left");
  await tv.expectFocus("tv.TvHome.navItem.1");
  await tv.press("up", "select");
  await expect(tv.screen("SignIn")).toBeVisible();
  const identifier = tv.byId("tv.TvSignIn.identifier");
  await expect(identifier).toBeFocused();
  await type(tv, "v");
  // On the search screen, Back moves focus to the search field. Here it must not reach that
  // handling and take focus from the sign-in.
  await tv.press("back");
  await tv.page.waitForTimeout(500);
  await expect(identifier).toBeFocused();
});

/** Lets the device hold no release: neither the built-in one nor the content host's. */
async function withoutRelease({ page }: Application, service: ServiceControls) {
  // The client's page names the scripts that it starts with. Those pass, while index scripts that
  // it loads later, among them the built-in release, are aborted. This has to be set up before the
  // application opens.
  const shell = await (await fetch(service.clientUrl)).text();
  await page.route("**/_expo/static/js/web/index-*.js", (route) =>
    shell.includes(new URL(route.request().url()).pathname) ? route.fallback() : route.abort(),
  );
}

test("a search that fails is tried again from the field", async ({ tv, service }) => {
  const noRelease = { path: "/v1/content/*", status: 404 };
  await withoutRelease(tv, service);
  // Both rules are needed: with a release at hand, the device could answer the search itself and
  // no failure would be shown.
  await service.answer(noRelease, { path: "/v1/search", status: 400, body: { error: { code: "BROKEN" } } });
  await openSearch(tv);
  await type(tv, "rain");
  await expect(tv.byId("tv-search-status")).toHaveText("We couldn't search just now.");
  await tv.press("select", "down");
  await tv.expectFocus("tv.TvSearch.retry");
  // Replaces the whole set of rules, which drops the failing search but keeps the release away.
  await service.answer(noRelease);
  await tv.press("select");
  await tv.expectFocus(result(0));
  await expect(tv.byId("tv.TvSearch.retry")).toHaveCount(0);
});

test("with every server off, Arabic titles are found with and without their marks", async ({
  phone,
  service,
}) => {
  const { page } = phone;
  // The client's own origin stays reachable, as the application is loaded from it. Addresses that
  // aren't HTTP, such as data and blob ones, pass too.
  const isOutside = (url: URL) =>
    url.protocol.startsWith("http") && url.origin !== new URL(service.clientUrl).origin;
  await page.route(isOutside, (route) => route.abort("connectionrefused"));
  await phone.open("/search", { locale: "ar" });
  const field = phone.byId("search-field");
  const first = phone.byId("search-result-first");
  // The first two queries leave out marks that the titles have; the last two add marks that the
  // titles lack.
  for (const [query, title] of [
    ["تحت مطر", "تحت مطرٍ واحد"],
    ["دين الصقار", "دَين الصقّار"],
    ["تَحْتَ مَطَرٍ", "تحت مطرٍ واحد"],
    ["دَيْن الصقّار", "دَين الصقّار"],
  ] as const) {
    await field.fill(query);
    await expect(first).toContainText(title);
  }
  await first.click();
  await expect(phone.screen("Title")).toContainText("دَين الصقّار");
});

/**
 * 20 characters repeated 200 times make 4000. The last one is a space, which is trimmed before the
 * query is compared.
 */
const LONG = "صفحة من النص & more ".repeat(200);

test("a query of any kind reaches the service as it was typed, and is shown as text", async ({
  phone,
  service,
}) => {
  await phone.open("/search");
  const field = phone.byId("search-field");
  // Joined emoji, combining accents, markup and replacement patterns such as $&, and characters
  // with a meaning in addresses each break a different kind of careless handling.
  for (const query of [
    "😀🎬👨‍👩‍👧",
    "e\u0301a\u0300o\u0302",
    "100% & <b>\\\\ {query} $&",
    "x+y=z#q?r",
    LONG,
  ]) {
    await field.fill(query);
    await expect(phone.byId("search-empty")).toContainText(`Nothing matches “${query.trim()}”`);
    // Read after the empty result is shown, so the last search in the log is the one for this
    // query.
    expect((await searches(service)).at(-1)).toBe(query.trim());
  }
});

test("a kids profile has no search, by link either", async ({ tv, service }) => {
  await service.signIn("prf_noor");
  await tv.open("/search");
  await expect(tv.byId("tv-home")).toBeVisible();
  await expect(tv.byId("tv-search")).toHaveCount(0);
});

test("on phones, filters narrow what was found and recent searches can be taken back", async ({
  phone,
  service,
}) => {
  await service.signIn();
  await phone.open("/search");
  const field = phone.byId("search-field");
  await expect(phone.byId("search-recent-empty")).toBeVisible();
  await field.fill("th");
  await phone.byId("search-suggestions").getByRole("button").first().click();
  await expect(field).toHaveValue("The Pearl Ledger");
  await expect(field).toBeFocused();
  await expect(phone.byId("search-count")).toBeVisible();

  await field.fill("the");
  await expect(phone.byId("search-count")).toHaveText(COUNT);
  await phone.byId("search-more").click();
  await expect(phone.byId("search-more")).toHaveCount(0);
  await phone.byId("search-filters").click();
  await phone.byId("filter-type-film").click();
  await expect(phone.byId("filters-show")).toHaveText(/^Show \d+ results$/);
  await phone.byId("filters-show").click();
  await expect(phone.byId("search-count")).toHaveText(/ · 1 filter on$/);
  await expect(phone.byId("search-group-series")).toHaveCount(0);

  await phone.byId("search-clear").click();
  // The latest search comes first, above the suggestion that was chosen before it.
  await expect(phone.byId("recent-row-first")).toHaveText("the");
  // After the first click the next row moves up under the pointer; the second click must not
  // remove that one as well.
  await phone.byId("recent-remove-first").dblclick();
  await expect(phone.byId("recent-row-first")).toHaveText("The Pearl Ledger");
  await phone.byId("search-recent-clear-all").click();
  // Starting afresh shows that the removal was kept and not just hidden on the screen.
  await phone.page.reload();
  await expect(phone.byId("search-recent-empty")).toBeVisible();
});

test("on phones, results that are about to be replaced get no next page", async ({ phone, service }) => {
  await phone.open("/search");
  const field = phone.byId("search-field");
  await field.fill("the");
  const more = phone.byId("search-more");
  await expect(more).toBeVisible();
  await service.answer({ path: "/v1/search", held: true });
  await field.fill("the pearl");
  // The old results and their button are still on show while the new search is held, so the click
  // falls into that gap.
  await more.click();
  await service.answer();
  await expect(phone.byId("search-result-first")).toContainText("The Pearl Ledger");
  await expect(more).toHaveCount(0);
  // A request for a further page carries a cursor, so there must be none.
  expect((await service.requests()).filter(({ query }) => query.cursor)).toEqual([]);
});

test("on phones, recent searches come back with the connection", async ({ phone, service }) => {
  await service.signIn();
  await phone.open("/search");
  await expect(phone.byId("search-recent-empty")).toBeVisible();
  await phone.byId("search-field").fill("rain");
  await expect(phone.byId("search-count")).toBeVisible();
  // Clearing the field shows the recent searches, which can't be had offline; they must appear
  // without another action once the connection returns.
  await phone.page.context().setOffline(true);
  await phone.byId("search-clear").click();
  await expect(phone.byId("unavailable-search")).toBeVisible();
  await phone.page.context().setOffline(false);
  await expect(phone.byId("recent-row-first")).toHaveText("rain");
});

test("on phones, a browse tile opens its titles or fills in its genre", async ({ phone }) => {
  await phone.open("/search");
  const tiles = phone.byId("search-browse").getByRole("button");
  await tiles.last().click();
  await phone.byId("search-browse-list").getByRole("button").nth(1).click();
  await expect(phone.screen("Title")).toBeVisible();
  await phone.page.goBack();
  await phone.byId("search-browse-close").click();
  await tiles.first().click();
  await expect(phone.byId("search-field")).toHaveValue("Action");
  await expect(phone.byId("search-count")).toBeVisible();
});

test("on phones, a browse tile's titles begin at the top, and the start page stays where it was", async ({
  phone,
}) => {
  await phone.open("/search");
  // The last tile lies furthest down the start page, so a lost scroll position would show when the
  // list is closed.
  const tile = phone.byId("search-browse").getByRole("button").last();
  await tile.click();
  await expect(phone.byId("search-browse-list").getByRole("heading")).toBeInViewport();
  await phone.byId("search-browse-close").click();
  await expect(tile).toBeInViewport();
  await phone.byId("search-field").fill("the");
  await expect(phone.byId("search-count")).toBeInViewport();
});

test("a service that goes away between two pages leaves the rest to the device", async ({
  phone,
  service,
}) => {
  await phone.open("/search");
  await phone.byId("search-field").fill("the");
  await expect(phone.byId("search-count")).toHaveText(COUNT);
  // Taken while the service still works: "23 results" gives 23.
  const total = Number.parseInt(await phone.byId("search-count").innerText(), 10);
  await service.answer({ path: "/v1/search", status: 500 });
  await phone.byId("search-more").click();
  await expect(phone.byId("search-more")).toHaveCount(0);
  // Joining the service's first page to the device's remainder must neither repeat nor skip a
  // title, so the buttons have to add up to the count announced at first.
  await expect(phone.byId("search-results").getByRole("button")).toHaveCount(total);
  await expect(phone.byId(`search-result-${ids.title("paper-camels")}`)).toBeAttached();
});
