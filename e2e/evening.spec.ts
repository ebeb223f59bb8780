import { expectNear, expectPlaying, type Place, placeOf, positionOf, tapInPlayer } from "./picture";
import { type Application, createApplication, expect, type RemoteKey, test } from "./scenario";
import { askForCode, CODE, enterCode } from "./tv-sign-in";

const ACCOUNT = "viewer@example.com";
const PIN = ["1", "2", "3", "4"] as const;

/** The television's side navigation, from top to bottom. */
const TABS = ["account", "search", "home", "live"] as const;

async function openTab(tv: Application, tab: (typeof TABS)[number], leave: RemoteKey = "left") {
  await tv.press(leave);
  const item = tv.byId("tv-side-nav").locator("*:focus");
  await expect(item).toBeVisible();
  const steps = TABS.indexOf(tab) - Number((await item.getAttribute("data-testid"))?.split(".").at(-1));
  for (let step = 0; step < Math.abs(steps); step += 1) await tv.press(steps < 0 ? "up" : "down");
  await tv.expectFocus(`tv.TvHome.navItem.${TABS.indexOf(tab)}`);
  await tv.press("select");
}

/** Far enough into a film that nobody could take its beginning for it. Returns the place. */
async function skipAheadOnTv(tv: Application): Promise<Place> {
  await tv.expectFocus("tv.TvPlayer.playPause");
  await expectPlaying(tv);
  const start = await positionOf(tv);
  await tv.press("up", "right", "right", "right", "right", "select");
  await expect.poll(() => positionOf(tv)).toBeGreaterThan(start + 30);
  return placeOf(tv);
}

async function leavePlayerOnTv(tv: Application) {
  await tv.press("back");
  await expect(tv.byId("tv-player-chrome")).toBeHidden();
  await tv.press("back");
}

test("an evening between the television and the phone", async ({ tv, browser, service, pageErrors }) => {
  test.setTimeout(300_000);
  const pocket = await browser.newContext({ permissions: ["local-network-access"], hasTouch: true });
  await service.setClock(pocket);
  const phone = createApplication(await pocket.newPage(), service, "phone");
  phone.page.setDefaultTimeout(15_000);
  phone.page.on("pageerror", (error) => void pageErrors.push(error));
  const tap = (testID: string) => phone.byId(testID).tap();

  const later = { tv: "", phone: "" };
  let place: Place;

  await test.step("two guests put something by for later", async () => {
    await tv.open();
    await tv.expectFocus("tv.TvHome.heroPlay");
    await tv.press("down", "right", "select");
    await tv.expectFocus("tv.TvTitle.play");
    later.tv = await tv.byId("tv-title-name").innerText();
    await tv.press("right", "right");
    await tv.expectFocus("tv.TvTitle.myList");
    await tv.press("select");
    await expect(tv.byId("tv-title-notice")).toHaveText("Added to My list");
    await tv.press("back");
    await tv.expectFocus("tv.TvHome.railItem.0.1");

    await phone.open();
    await phone.byId("section-top10").getByRole("button").nth(2).tap();
    later.phone = await phone.byId("title-name").innerText();
    await tap("my-list-off");
    await expect(phone.byId("my-list-on")).toBeVisible();
    await phone.page.reload();
    await expect(phone.byId("my-list-on")).toBeVisible();
    await tap("title-back");
  });

  await test.step("both sign in, and each finds what the other had put by", async () => {
    await tv.press("left");
    await openTab(tv, "account");
    await askForCode(tv, ACCOUNT);
    await enterCode(tv);
    await tv.expectFocus("tv.TvProfiles.profile.0");
    await tv.press("select");
    await tv.expectFocus("tv.TvHome.heroPlay");
    await expect(tv.byId("tv.TvHome.railItem.0.0")).toHaveAccessibleName(new RegExp(`^${later.tv}`));

    await tap("tab-account");
    await phone.byId("signin-identifier").fill(ACCOUNT);
    await tap("signin-continue");
    await phone.byId("verify-digit-1").fill(CODE);
    await tap("whos-profile-first");
    await tap("tab-account");
    await tap("account-my-stuff");
    for (const name of Object.values(later)) {
      await expect(phone.byId("mystuff-screen").getByRole("button", { name })).toBeVisible();
    }
    await tap("mystuff-back");

    await tv.page.reload();
    await expect(tv.byId("tv.TvHome.railItem.0.0")).toHaveAccessibleName(new RegExp(`^${later.phone}`));
  });

  await test.step("a film begins on the television and goes on on the phone", async () => {
    await tv.expectFocus("tv.TvHome.heroPlay");
    await openTab(tv, "search");
    await tv.expectFocus("tv.TvSearch.searchField");
    await tv.page.keyboard.type("last dhow");
    await tv.press("select");
    await tv.expectFocus("tv.TvSearch.resultItem.0");
    await tv.press("select");
    await tv.expectFocus("tv.TvTitle.play");
    await tv.press("select");
    place = await skipAheadOnTv(tv);
    await leavePlayerOnTv(tv);
    await tv.expectFocus("tv.TvTitle.play");

    await tap("account-my-stuff");
    await tap("mystuff-tab-continue");
    await tap("mystuff-card-first");
    await expectNear(phone, place);
    await phone.page.reload();
    await expectNear(phone, place);
    await tapInPlayer(phone, "player-scrubber", 0.4);
    await expect.poll(() => positionOf(phone)).toBeGreaterThan(place.sec + 600);
    place = await placeOf(phone);
    await tapInPlayer(phone, "player-close");
    await expect(phone.byId("home-scroll")).toBeVisible();

    await tv.press("select");
    await expectNear(tv, place);
    await leavePlayerOnTv(tv);
  });

  await test.step("a series begins on the phone and goes on on the television", async () => {
    await tap("tab-search");
    await phone.byId("search-field").fill("pearl ledger");
    await tap("search-result-first");
    await tap("title-primary");
    await expectPlaying(phone);
    await tapInPlayer(phone, "player-scrubber", 0.6);
    await expect.poll(() => positionOf(phone)).toBeGreaterThan(600);
    place = await placeOf(phone);
    await tapInPlayer(phone, "player-close");
    await tap("title-back");

    await tv.expectFocus("tv.TvTitle.play");
    await tv.press("back");
    await tv.expectFocus("tv.TvSearch.resultItem.0");
    await openTab(tv, "home");
    await tv.expectFocus("tv.TvHome.heroPlay");
    await tv.press("down");
    await expect(tv.focused()).toHaveAccessibleName(/Pearl Ledger/);
    await tv.press("select");
    await expectNear(tv, place);
    await leavePlayerOnTv(tv);
  });

  await test.step("each sets a reminder, and both show on both", async () => {
    await tap("tab-live");
    await tap("guide-block-later-first");
    await tap("guide-remind");
    await expect(phone.byId("guide-remind")).toHaveText("Reminder set");

    await tv.expectFocus("tv.TvHome.railItem.0.0");
    await openTab(tv, "live");
    await tv.expectFocus("tv.TvLive.watch");
    await expect(tv.byId("tv.TvLive.reminderRemove.0")).toBeAttached();
    await tv.press("down", "down", "down", "right", "right", "select");
    await expect(tv.byId("tv.TvLive.reminderRemove.1")).toBeAttached();

    await tap("tab-home");
    await tap("tab-live");
    await expect(phone.byId("live-reminders").getByRole("button")).toHaveCount(2);
  });

  await test.step("both watch a channel", async () => {
    await tv.press("back");
    await expect(tv.focused()).toHaveAccessibleName(/On now$/);
    await tv.press("select");
    await expectPlaying(tv);
    await tv.press("back");
    await expect(tv.focused()).toHaveAccessibleName(/On now$/);

    await tap("live-featured-watch");
    await expectPlaying(phone);
    await tapInPlayer(phone, "player-close");
    await expect(phone.byId("live-featured-watch")).toBeVisible();
  });

  await test.step("the child has both for a while, and a PIN leads back", async () => {
    await openTab(tv, "account", "back");
    await tv.expectFocus("tv.TvAccount.profile");
    await tv.press("select");
    await tv.expectFocus("tv.TvProfiles.profile.0");
    await tv.press("right", "right", "select");
    await tv.expectFocus("tv.TvHome.heroPlay");
    await tv.page.reload();
    await tv.expectFocus("tv.TvHome.heroPlay");
    await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("Profile: Noor");
    await expect(tv.page.getByRole("heading", { name: "My list" })).toHaveCount(0);

    await openTab(tv, "account");
    await tv.expectFocus("tv.TvAccount.profile");
    await tv.press("select");
    await tv.expectFocus("tv.TvProfiles.profile.2");
    await tv.press("left", "left", "select");
    await tv.expectFocus("tv.TvProfiles.pinKey.4");
    await tv.press(...PIN);
    await tv.expectFocus("tv.TvProfiles.pinContinue");
    await tv.press("select");
    await tv.expectFocus("tv.TvHome.heroPlay");
    await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("Profile: Layla");

    const tabs = phone.page.getByRole("tab");
    await tap("tab-account");
    await tap("account-switch-profile");
    await tap("whos-profile-prf_noor");
    await expect(tabs).toHaveText(["Home", "Live", "My Pandovira"]);
    await phone.page.reload();
    await expect(tabs).toHaveText(["Home", "Live", "My Pandovira"]);
    await tap("tab-account");
    await tap("kids-ask-grown-up");
    await tap("whos-profile-first");
    await phone.byId("pin-input").fill(PIN.join(""));
    await tap("pin-unlock");
    await expect(tabs).toHaveText(["Home", "Search", "Live", "My Pandovira"]);
  });

  await test.step("both change to Arabic and sign out", async () => {
    await openTab(tv, "account");
    await tv.expectFocus("tv.TvAccount.profile");
    await tv.press("down", "right", "select");
    await expect(tv.page.locator("html")).toHaveAttribute("dir", "rtl");
    await tv.expectFocus("tv.TvAccount.profile");
    await tv.press("down", "down", "down");
    await tv.expectFocus("tv.TvAccount.signOut");
    await tv.press("select");
    await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("حسابي");
    await tv.page.reload();
    await tv.expectFocus("tv.TvHome.heroPlay");
    await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("حسابي");

    await tap("tab-account");
    await tap("account-sign-out");
    await expect(phone.byId("tab-home")).toHaveAttribute("aria-selected", "true");
    await tap("tab-account");
    await tap("auth-language");
    await expect(phone.page.locator("html")).toHaveAttribute("dir", "rtl");
    await phone.page.reload();
    await expect(phone.byId("signin-identifier")).toBeVisible();
  });

  await pocket.close();
});
