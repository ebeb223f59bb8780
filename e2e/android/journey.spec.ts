/*
 * Walks a television and a phone through signing in, a title, search, live, a match and signing
 * out, in English and in Arabic. The steps form one session and depend on their order: a section
 * starts from the screen that the one before it left. Where something plays, watch confirms that
 * the stream moves before Back is pressed. The match has to be put on air with its score before
 * the application starts, as the test later finds it by that score.
 */
import type { ServiceControls } from "../service";
import type { AndroidApplication, Target } from "./application";
import { changeFirstMatch, ON_AIR } from "./first-match";
import { expect, test } from "./scenario";

// Each journey leads through every part of the application, in a development build: React complains in no other.

test.describe.configure({ timeout: 180_000 });

const VIEWER = "viewer@example.com";
const CODE = "123456";
const PIN = ["1", "2", "3", "4"] as const;
/** The television's tabs in their order. */
const TABS = { account: 0, search: 1, home: 2, live: 3 } as const;
/**
 * Finds the match by its score, with a hyphen or an en dash. It has to agree with the 2 and 1 that
 * the journeys give to changeFirstMatch.
 */
const MATCH: Target = { label: /2[–-]1/ };

/**
 * A player can report that it plays while its stream stands still, so the position also has to
 * grow by more than three seconds. Both waits read the same state object, which must stay current.
 */
async function watch(application: AndroidApplication) {
  const { state } = await application.player();
  await application.until("the stream plays", () => state.isPlaying);
  const fromSec = state.positionSec;
  await application.until("the stream goes on", () => state.positionSec > fromSec + 3);
}

/**
 * Signing out counts once the service has answered the logout with 204 and no player is left
 * unreleased. The two seconds give the request time to arrive.
 */
async function expectSignedOut(application: AndroidApplication, service: ServiceControls) {
  const isSignedOut = async () =>
    (await service.requests()).some(({ path, status }) => path === "/v1/auth/logout" && status === 204);
  await application.wait(2000);
  expect(await isSignedOut()).toBe(true);
  expect(application.device.players.every(({ isReleased }) => isReleased)).toBe(true);
}

for (const locale of ["en", "ar"] as const) {
  test(`a television from signing in to signing out, in ${locale}`, async ({ start, service }) => {
    await changeFirstMatch(service, { ...ON_AIR, score: { home: 2, away: 1 } });
    const tv = await start({ device: "tv", locale, bundle: "development" });
    const choose = async (target: Target) => {
      await tv.focus(target);
      await tv.press("select");
    };
    // Turns a tab's name into its place in the side navigation, so search becomes navItem.1.
    const openTab = (tab: keyof typeof TABS) => choose(`tv.TvHome.navItem.${TABS[tab]}`);
    const isOnTitle = () => tv.expectFocus(/^tv\.TvTitle\./);

    await openTab("account");
    await tv.type("tv.TvSignIn.identifier", VIEWER);
    await choose("tv.TvSignIn.sendCode");
    await tv.type("tv.TvSignIn.code", CODE);
    await choose("tv.TvSignIn.verify");
    await choose("tv.TvProfiles.profile.1");
    await tv.press(...PIN);
    await tv.expectFocus("tv.TvProfiles.pinContinue");
    await tv.press("select");

    await openTab("home");
    await choose("tv.TvHome.railItem.0.2");
    await isOnTitle();
    await tv.press("select");
    await watch(tv);
    // Back is pressed once the controls are gone, and then a single press leads to the title's
    // page.
    await tv.expectGone("tv-player-chrome");
    await tv.press("back");
    await isOnTitle();
    await tv.press("back");
    await tv.expectFocus(/^tv\.TvHome\.railItem\./);

    await openTab("search");
    await tv.type("tv.TvSearch.searchField", "dhow");
    await choose("tv.TvSearch.resultItem.0");
    await tv.expectGone("tv-search");
    await tv.press("back");
    // Back from the title has to return to the very result that was chosen, not to the search
    // field.
    await tv.expectFocus("tv.TvSearch.resultItem.0");

    await openTab("live");
    await choose("tv.TvLive.watch");
    await watch(tv);
    await tv.press("back");
    await tv.expectFocus("tv.TvLive.watch");

    await tv.follow("pandovira://matches");
    await choose(MATCH);
    await watch(tv);
    await tv.press("back", "back");

    await openTab("account");
    await choose("tv.TvAccount.signOut");
    await expectSignedOut(tv, service);
  });

  test(`a phone from signing in to signing out, in ${locale}`, async ({ start, service }) => {
    await changeFirstMatch(service, { ...ON_AIR, score: { home: 2, away: 1 } });
    const phone = await start({ device: "phone", locale, bundle: "development" });
    await phone.tap("tab-account");
    await phone.type("signin-identifier", VIEWER);
    await phone.tap("signin-continue");
    // The whole code goes into the first digit's field, which has to spread it over the rest.
    await phone.type("verify-digit-1", CODE);
    await phone.tap("whos-profile-first");

    await phone.tap("tab-home");
    await phone.tap(/^card-ttl_/);
    await phone.tap(/^title-(play|primary)/);
    await watch(phone);
    // The first Back leaves the player for the title, the second leaves the title for the home.
    await phone.press("back", "back");
    await phone.expectShown("home-scroll");

    await phone.tap("tab-search");
    await phone.type("search-field", "dhow");
    await phone.tap("search-result-first");
    await phone.expectGone("search-screen");
    await phone.press("back");
    await phone.expectShown("search-result-first");

    await phone.tap("tab-live");
    await phone.tap("live-featured-watch");
    await watch(phone);
    await phone.press("back");

    await phone.follow("pandovira://matches");
    await phone.tap(MATCH);
    await watch(phone);
    await phone.press("back", "back");

    await phone.tap("tab-account");
    await phone.tap("account-sign-out");
    await expectSignedOut(phone, service);
  });
}
