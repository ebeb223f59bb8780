/*
 * Browser tests that drive the home on a television with remote keys and on a phone with clicks,
 * and judge it by focus, by what is in sight and by the requests the service has received. A test
 * first sets the service's answers or data, signs in where it needs a viewer, and opens the app
 * after that, since the home is read as the app starts. Two helpers build homes of their own: they
 * take the service's answer, swap its sections and serve the result under the same path.
 */
import type { AudienceScreen, PersonalRow, ScreenSection, TitleItem } from "vyx-common/models/content";
import { homeOf, titlesOf } from "./home-screen";
import { type Application, expect, type ServiceControls, test } from "./scenario";

const PLAY = "tv.TvHome.heroPlay";
/**
 * Rows count from 0 and leave out the hero, so below a hero `card(0, 0)` is where one `down`
 * leads.
 */
const card = (row: number, col: number) => `tv.TvHome.railItem.${row}.${col}`;

const isHome = ({ path }: { path: string }) => path === "/v1/screens/home";
/**
 * Compares the whole path, but neither method nor query.
 */
const count = async (service: ServiceControls, path: string) =>
  (await service.requests()).filter((request) => request.path === path).length;

test("starts on the built-in home when no server responds", async ({ tv, phone, service }) => {
  await service.answer({ path: "*", status: 0 });
  await tv.open();
  await tv.expectFocus(PLAY);
  await expect(tv.byId("tv-home-section-top10")).toContainText("Top 10");
  await expect(tv.byId("tv.TvHome.railItem.0.0-art")).toBeVisible();

  await phone.open();
  await expect(phone.byId("home-modern")).toBeVisible();
  await expect(phone.byId("section-top10")).toContainText("Top 10");
});

test("the hero moves on by itself, but not under a viewer's hands", async ({ tv, page }) => {
  // The clock has to be installed before the page opens, or the hero's timer would run on real
  // time and `runFor` couldn't move it.
  await page.clock.install();
  await tv.open("/", { started: false });
  await page.clock.runFor(5000);
  await tv.expectFocus(PLAY);
  const title = tv.byId("tv-home-hero-title");
  const first = await title.textContent();
  await page.clock.runFor(8000);
  await expect(title).not.toHaveText(first ?? "");
  const second = await title.textContent();
  // The key puts the next turn off: the same 8 seconds that changed the title above now leave it
  // as it is. Another 8 seconds then show that the turn was postponed, not cancelled.
  await tv.press("right");
  await page.clock.runFor(8000);
  await expect(title).toHaveText(second ?? "");
  await page.clock.runFor(8000);
  await expect(title).not.toHaveText(second ?? "");
});

test("Back leads from a card to the hero, and from there to the side navigation", async ({ tv }) => {
  await tv.open();
  await tv.expectFocus(PLAY);
  await tv.press("down", "right", "right");
  await tv.expectFocus(card(0, 2));
  await tv.press("back");
  await tv.expectFocus(PLAY);
  // A focused control can still be scrolled out of sight, so the way back up is checked
  // separately.
  await expect(tv.byId(PLAY)).toBeInViewport();
  await tv.press("back");
  await tv.expectFocus("tv.TvHome.navItem.2");
});

test("a live match shows above the hero, for grown-ups", async ({ tv, service }) => {
  const teams = {
    home: { name: "Oasis Wanderers", code: "OAS" },
    away: { name: "Dune Runners", code: "DUN" },
  };
  // The match refers to a channel that the service knows, because the pill shows that channel's
  // name beside the clock.
  const [channel] = (await (await fetch(`${service.apiUrl}/v1/live`)).json()).channels;
  const match = {
    ...teams,
    matchId: "match",
    titleId: "match-title",
    channelId: channel.id,
    status: "live",
    clock: "67′",
    score: { home: 2, away: 1 },
  };
  await service.change({ matches: { match } });
  await service.signIn();
  await tv.open();
  const pill = tv.byId("tv.TvHome.livePill");
  await expect(pill).toContainText("Oasis Wanderers 2–1 Dune Runners");
  await expect(pill).toContainText(`${channel.name} · 67′`);
  // Its dot pulses, and needs no script for that.
  const isFaded = (view: Element) =>
    [...view.querySelectorAll<HTMLElement>("*")].some(
      (part) => Number(getComputedStyle(part).opacity) < 0.5 && part.style.opacity === "",
    );
  // A single look could fall on the bright part of the pulse, so the pill is looked at again every
  // 100 ms. A faded part counts only without an inline opacity, which is what a script would have
  // written.
  await expect.poll(() => pill.evaluate(isFaded), { intervals: [100] }).toBe(true);
  await tv.expectFocus(PLAY);
  await tv.press("up");
  await tv.expectFocus("tv.TvHome.livePill");
  await tv.press("down");
  await tv.expectFocus(PLAY);
});

test("the list is read again once the service has what was just put on it", async ({ tv, service }) => {
  await service.signIn();
  await tv.open();
  await tv.expectFocus(PLAY);
  // Without the second rail in place, the second `down` would have nowhere to go and `select`
  // would open a card of the first.
  await expect(tv.byId(card(1, 0))).toBeAttached();
  await tv.press("down", "down", "select");
  await tv.byId("tv.TvTitle.myList").click();
  await tv.press("back");
  // Compares the first sync with the last read of the list. With the list read at 3 and the sync
  // sent at 6, the answer is false until another read follows, say at 9.
  const readSinceSent = async () => {
    const paths = (await service.requests()).map(({ method, path }) => `${method} ${path}`);
    const sentAt = paths.indexOf("POST /v1/me/sync");
    // `indexOf` gives -1 while nothing has been sent, and any earlier read would then pass as a
    // later one.
    return sentAt >= 0 && paths.lastIndexOf("GET /v1/me/rows/my-list") > sentAt;
  };
  await expect.poll(readSinceSent).toBe(true);
});

test("a child's home requests no matches", async ({ tv, service }) => {
  await service.signIn("prf_noor");
  await tv.open();
  // The count below would be 0 on a page that has yet to load, so a card has to be visible first.
  await expect(tv.byId(card(0, 0))).toBeVisible();
  expect(await count(service, "/v1/matches")).toBe(0);
  const [asked] = (await service.requests()).filter(isHome);
  expect(asked?.query).toMatchObject({ audience: "kids-5-8" });
});

/**
 * Relies on the service's home having titles: they supply the genre of a chip, the artwork of the
 * short and the cards of the long rails.
 */
async function everySection(service: ServiceControls): Promise<AudienceScreen> {
  const home = await homeOf(service);
  const titles = titlesOf(home);
  const [first, second] = titles;
  const genre = first?.genres[0] ?? "";
  // An empty rail unless `more` says otherwise, as it is spread last. The id serves as the title
  // too.
  const section = (id: string, more: Partial<ScreenSection>): ScreenSection => ({
    id,
    type: "rail",
    title: id,
    personal: false,
    items: [],
    ...more,
  });
  // Keeps the id of the second title, so the hero, which gets this and the plain titles, holds
  // that id twice.
  const long = {
    ...second,
    name: "A name that is much longer than any card or any line of the home has room for",
  };
  const bare = { ...first, id: "bare", artwork: {}, synopsis: undefined };
  // Repeats the titles as often as needed, with an id of its own for each card. With 7 titles,
  // card 8 is `titles[1]` under the id `many-8`.
  const many = Array.from({ length: 60 }, (_, at) => ({ ...titles[at % titles.length], id: `many-${at}` }));
  const genres = [
    { kind: "genre", id: genre, name: "Drama", count: 1 },
    { kind: "genre", id: "none", name: "Nothing", count: 0 },
  ];
  const short = {
    kind: "short",
    id: "short",
    name: "Short",
    durationSec: 65,
    hlsUrl: "",
    artwork: first?.artwork,
  };
  // The order matters to the television's test, whose ids contain the row: after the hero come the
  // chips as 0, Continue watching as 1 and the broken row as 2.
  const sections = [
    section("hero", { type: "hero", items: [long, ...titles] as TitleItem[] }),
    section("chips", { type: "chips", items: genres as ScreenSection["items"] }),
    section("Continue watching", { type: "continue", personal: true, rowKey: "continue" }),
    section("Broken row", { personal: true, rowKey: "broken" }),
    section("Empty", {}),
    section("Down", { type: "channels", unavailable: true }),
    section("Long names", { items: [long, bare] as TitleItem[], cardSize: "landscape-240" }),
    section("Many", { items: many as TitleItem[] }),
    section("Shorts", { type: "shorts", items: [short] as ScreenSection["items"] }),
    ...home.sections.filter(({ type }) => type === "live-now" || type === "top10"),
  ];
  return { ...home, sections };
}

async function openEverySection(app: Application, service: ServiceControls) {
  const body = await everySection(service);
  // A personal section comes without the field, as does one that can't be filled.
  const sections = body.sections.map(({ items, ...section }) =>
    items.length > 0 ? { ...section, items } : section,
  );
  // The 400 is good for one request, so the row fails when the home first loads and succeeds with
  // three titles when it is asked for again.
  await service.answer(
    { path: "/v1/screens/home", status: 200, body: { ...body, sections } },
    { path: "/v1/me/rows/broken", status: 400, times: 1 },
    { path: "/v1/me/rows/broken", status: 200, body: { items: titlesOf(body).slice(0, 3), total: 3 } },
  );
  await service.signIn();
  await app.open();
}

test("a television's home with sections of every kind", async ({ tv, service }) => {
  await openEverySection(tv, service);
  await expect(tv.byId("tv-home-section-rail-error")).toContainText("This row did not load");
  await expect(tv.byId("tv-home-section-channels-unavailable")).toBeVisible();

  // Row 2 is the broken one. The click requests it again, and by then the single failure is used
  // up.
  await tv.byId("tv.TvHome.rowState.2").click();
  await expect(tv.byId("tv-home-section-rail-error")).toHaveCount(0);

  // The section has two genres, at 1 and 2 here, as another chip comes before them. This is the
  // genre that no title has, and its name is the second "Nothing" in the message.
  await tv.byId("tv.TvHome.chip.0.2").click();
  await expect(tv.byId("tv-home-filter-empty")).toContainText("Nothing in Nothing here yet.");
  await tv.byId("tv.TvHome.filterAll").click();
  await expect(tv.byId("tv-home-filter-empty")).toHaveCount(0);
});

test("a phone's home with sections of every kind", async ({ phone, service }) => {
  await openEverySection(phone, service);
  await phone.byId("section-rail-error").getByRole("button").click();
  await expect(phone.byId("section-rail-error")).toHaveCount(0);

  await phone.byId("chip-none").click();
  await expect(phone.byId("home-filter-empty")).toBeVisible();
  // On the phone the same chip lifts the filter again, where the television has a separate control
  // for it.
  await phone.byId("chip-none").click();
  await expect(phone.byId("home-filter-empty")).toHaveCount(0);
});

test("Continue watching is read again when the viewer returns", async ({ tv, service }) => {
  const [title] = titlesOf(await homeOf(service));
  const rowAt = (positionSec: number): PersonalRow => ({
    total: 1,
    items: [{ ...title, progress: { positionSec, durationSec: 6000 } } as PersonalRow["items"][number]],
  });
  const rule = (positionSec: number) => ({
    path: "/v1/me/rows/continue",
    status: 200,
    body: rowAt(positionSec),
  });
  // 6000 seconds less 600 are 5400, which is 1h 30m.
  await service.answer(rule(600));
  await service.signIn();
  await tv.open();
  const continued = tv.byId("tv-home-section-continue");
  await expect(continued).toContainText("1h 30m left");

  // Changed while the home is already drawn, so the new text can only come from another request:
  // 6000 less 3000 seconds are 50 minutes.
  await service.answer(rule(3000));
  await tv.press("right", "right", "select");
  // The home has to be left before Back is pressed, or there would be no return to it.
  await expect(tv.screen("Title")).toBeVisible();
  await tv.press("back");
  await expect(continued).toContainText("50 min left");
});

/** A home of nothing but long rails. */
async function openRails(
  tv: Application,
  service: ServiceControls,
  count: number,
  { cards = 30, locale }: { cards?: number; locale?: "ar" } = {},
) {
  const home = await homeOf(service);
  const titles = titlesOf(home);
  // The rails share these cards, so the same ids occur in each row and differ only within one.
  const items = Array.from({ length: cards }, (_, at) => ({
    ...titles[at % titles.length],
    id: `card-${at}`,
  }));
  const rail = (_: unknown, row: number) => ({
    id: `rail-${row}`,
    type: "rail",
    title: "Rail",
    personal: false,
    items,
  });
  const body = { ...home, lang: locale ?? home.lang, sections: Array.from({ length: count }, rail) };
  await service.answer({ path: "/v1/screens/home", status: 200, body });
  await service.signIn();
  await tv.open("/", { locale });
  // There is no hero in this home, so focus starts on the first card.
  await tv.expectFocus(card(0, 0));
}

test("a held key runs along a rail to its end, however slow the device is", async ({ tv, service, page }) => {
  await openRails(tv, service, 2);

  const devTools = await page.context().newCDPSession(page);
  // Makes the processor six times slower, so that keys arrive faster than the page can draw.
  await devTools.send("Emulation.setCPUThrottlingRate", { rate: 6 });
  // A set keeps the order in which places were first seen, so its last entry is the furthest new
  // place, even when a later round finds focus where it was.
  const places = new Set<string | null>();
  const holdOn = async () => {
    await tv.hold("right", 12);
    places.add(await tv.focused().getAttribute("data-testid"));
    return [...places].at(-1);
  };
  await expect.poll(holdOn, { intervals: [50], timeout: 40_000 }).toBe(card(0, 29));
  // Focus must not have left the first rail on the way. An element without a test id gives null,
  // which this filter keeps and so reports.
  expect([...places].filter((place) => !place?.startsWith("tv.TvHome.railItem.0."))).toEqual([]);
});

test("quick keys lose no row, and leave a rail only from its first card", async ({ tv, service }) => {
  await openRails(tv, service, 8);
  await expect(tv.byId(card(7, 0))).toBeAttached();
  await tv.press("down", "down", "down", "down", "down", "down");
  await tv.expectFocus(card(6, 0));

  // The track is still far ahead, where the side navigation is nearer than the next card.
  await tv.press("right", "right", "right", "right", "right");
  await expect(tv.byId(card(6, 3))).not.toBeInViewport();
  // Five keys to the right and five to the left cancel out. Had one of the five leapt to the side
  // navigation, focus wouldn't be on the first card now.
  await tv.press("left", "left", "left", "left", "left");
  await tv.expectFocus(card(6, 0));
  await tv.press("left");
  await tv.expectFocus("tv.TvHome.navItem.2");
});

test("a row that is left and found again within a moment is in sight", async ({ tv }) => {
  await tv.open();
  for (let count = 0; count < 8; count += 1) {
    await tv.expectFocus(PLAY);
    await expect(tv.byId("tv-home")).toHaveJSProperty("scrollTop", 0);
    // Sent without a wait between them, so the row is left and entered again while the page may
    // still be scrolling.
    await tv.press("down", "up", "down");
    await tv.expectFocus(card(0, 0));
    await expect(tv.byId(card(0, 0))).toBeInViewport({ ratio: 0.9 });
    await tv.press("back");
  }
});

test("a key isn't lost while a rail glides back to its first card", async ({ tv, service, page }) => {
  await openRails(tv, service, 1);
  await tv.press("right");
  await expect(tv.byId(card(0, 0))).not.toBeInViewport({ ratio: 0.5 });
  // Both presses happen within one call in the page, with no time for a frame between them. The
  // first leads from card 1 to card 0, the second out of the rail.
  await page.evaluate(async () => {
    for (let count = 0; count < 2; count += 1) {
      for (const type of ["keydown", "keyup"]) dispatchEvent(new KeyboardEvent(type, { key: "ArrowLeft" }));
      // The page acts on the key, but draws nothing.
      await Promise.resolve();
    }
  });
  await tv.expectFocus("tv.TvHome.navItem.2");
});

test("only the focused card shows its name, in the reading direction's first place", async ({
  tv,
  service,
}) => {
  await openRails(tv, service, 1, { locale: "ar", cards: 9 });
  // Arabic runs from right to left, so the first place is at the right and its right edge tells
  // whether the card is back there.
  const edge = () => tv.byId(card(0, 0)).evaluate((view) => Math.round(view.getBoundingClientRect().right));
  const before = await edge();
  await tv.press("left");
  await expect(tv.byId(`${card(0, 1)}-label`)).toBeVisible();
  await expect(tv.byId(`${card(0, 0)}-label`)).toBeHidden();
  // With the last card, whose name is wider than it.
  await expect(tv.byId(card(0, 8))).toBeAttached();
  // Left is forward here: from card 1 to 2, then back to 1 and to 0.
  await tv.press("left", "right", "right");
  await expect(tv.byId(`${card(0, 0)}-label`)).toBeVisible();
  await expect.poll(edge).toBe(before);
});
