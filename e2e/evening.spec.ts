import { expectNear, positionOf } from "./picture";
import { type Application, createApplication, expect, type RemoteKey, test } from "./scenario";
import { askForCode, CODE, enterCode } from "./tv-sign-in";

const ACCOUNT = "viewer@example.com";

/** Presses a key until it has led to a control. */
async function steer(tv: Application, key: RemoteKey, testID: string) {
  const control = tv.byId(testID);
  await expect(async () => {
    if (await control.evaluate((element) => element === document.activeElement)) return;
    await tv.press(key);
    await expect(control).toBeFocused({ timeout: 500 });
  }).toPass({ timeout: 20_000 });
}

/** Back closes whatever is open, then leads to the side navigation. */
async function openTab(tv: Application, index: number) {
  const navigation = tv.byId("tv-side-nav").locator("*:focus");
  await expect(async () => {
    if ((await navigation.count()) === 0) await tv.press("back");
    await expect(navigation).toBeVisible({ timeout: 1000 });
  }).toPass({ timeout: 20_000 });
  await steer(tv, "up", "tv.TvHome.navItem.0");
  if (index > 0) await steer(tv, "down", `tv.TvHome.navItem.${index}`);
  await tv.press("select");
}

const [PROFILE, SEARCH, LIVE] = [0, 1, 3];

async function watchFor(app: Application, sec: number) {
  const start = await positionOf(app);
  await expect.poll(() => positionOf(app), { timeout: 30_000 }).toBeGreaterThan(start + sec);
}

async function leavePlayer(tv: Application, screen: "Title" | "Tabs") {
  await expect(async () => {
    await tv.press("back");
    await expect(tv.screen(screen)).toBeVisible({ timeout: 1000 });
  }).toPass({ timeout: 20_000 });
}

test("an evening between the television and the phone", async ({ tv, browser, service }) => {
  test.setTimeout(240_000);
  const pocket = await browser.newContext({ permissions: ["local-network-access"], hasTouch: true });
  const phone = createApplication(await pocket.newPage(), service, "phone");
  const tap = (testID: string) => phone.byId(testID).first().tap({ timeout: 15_000 });
  let marked = "";
  let left = 0;

  await test.step("a guest finds something for later on the television", async () => {
    await tv.open();
    await tv.expectFocus("tv.TvHome.heroPlay");
    await tv.press("down", "right", "select");
    await tv.expectFocus("tv.TvTitle.play");
    marked = await tv.byId("tv-title-name").innerText();
    await steer(tv, "right", "tv.TvTitle.myList");
    await tv.press("select");
    await expect(tv.byId("tv-title-notice")).toHaveText("Added to My list");
  });

  await test.step("signs in, and finds it in her profile", async () => {
    await tv.press("back");
    await openTab(tv, PROFILE);
    await askForCode(tv, ACCOUNT);
    await enterCode(tv);
    await tv.expectFocus("tv.TvProfiles.profile.0");
    await tv.press("select");
    await tv.expectFocus("tv.TvHome.heroPlay");
    await expect(tv.page.getByRole("heading", { name: "My list" })).toBeVisible();
    await expect(tv.byId("tv.TvHome.railItem.0.0")).toHaveAccessibleName(new RegExp(`^${marked}`));
  });

  await test.step("searches for a film and watches its beginning", async () => {
    await openTab(tv, SEARCH);
    await tv.expectFocus("tv.TvSearch.searchField");
    await tv.page.keyboard.type("last dhow");
    await tv.press("select");
    await tv.expectFocus("tv.TvSearch.resultItem.0");
    await tv.press("select");
    await tv.expectFocus("tv.TvTitle.play");
    await tv.press("select");
    await watchFor(tv, 8);
    left = await positionOf(tv);
    await leavePlayer(tv, "Title");
  });

  await test.step("signs in on the phone and goes on there", async () => {
    await phone.open();
    await tap("tab-account");
    await phone.byId("signin-identifier").fill(ACCOUNT);
    await tap("signin-continue");
    await phone.byId("verify-digit-1").fill(CODE);
    await tap("whos-profile-first");
    await tap("tab-account");
    await tap("account-my-stuff");
    await expect(phone.byId("mystuff-card-first")).toHaveAccessibleName(new RegExp(marked));
    await tap("mystuff-tab-continue");
    await tap("mystuff-card-first");
    await expectNear(phone, left);
    await watchFor(phone, 2);
    // A touch shows the controls, or hides them.
    await expect(async () => {
      if (await phone.byId("player-close").isHidden()) await tap("player-surface");
      await phone.byId("player-close").tap({ timeout: 1000 });
    }).toPass({ timeout: 20_000 });
    await tap("mystuff-back");
  });

  await test.step("sets a reminder on the phone, and finds it on the television", async () => {
    await tap("tab-live");
    await tap("guide-block-later-first");
    await tap("guide-remind");
    await expect(phone.byId("guide-remind")).toHaveText("Reminder set");
    await openTab(tv, LIVE);
    await tv.expectFocus("tv.TvLive.watch");
    await expect(tv.byId("tv.TvLive.reminderRemove.0")).toBeAttached();
  });

  await test.step("watches a channel", async () => {
    await tv.press("select");
    await watchFor(tv, 2);
    await leavePlayer(tv, "Tabs");
    await tv.expectFocus("tv.TvLive.watch");
  });

  await test.step("hands the television to the child, and takes it back by PIN", async () => {
    await openTab(tv, PROFILE);
    await tv.expectFocus("tv.TvAccount.profile");
    await tv.press("select");
    await steer(tv, "right", "tv.TvProfiles.profile.2");
    await tv.press("select");
    await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("Profile: Noor");
    await tv.expectFocus("tv.TvHome.heroPlay");
    await expect(tv.page.getByRole("heading", { name: "My list" })).toHaveCount(0);

    await openTab(tv, PROFILE);
    await tv.expectFocus("tv.TvAccount.profile");
    await tv.press("select");
    await steer(tv, "left", "tv.TvProfiles.profile.0");
    await tv.press("select");
    await tv.expectFocus("tv.TvProfiles.pinKey.4");
    await tv.press("1", "2", "3", "4");
    await tv.expectFocus("tv.TvProfiles.pinContinue");
    await tv.press("select");
    await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("Profile: Layla");
    await tv.expectFocus("tv.TvHome.heroPlay");
  });

  await test.step("does the same on the phone", async () => {
    await tap("tab-account");
    await tap("account-switch-profile");
    await tap("whos-profile-prf_noor");
    await expect(phone.page.getByRole("tab")).toHaveText(["Home", "Live", "My Pandovira"]);
    await tap("tab-account");
    await tap("kids-ask-grown-up");
    await tap("whos-profile-first");
    await phone.byId("pin-input").fill("1234");
    await tap("pin-unlock");
    await expect(phone.page.getByRole("tab")).toHaveText(["Home", "Search", "Live", "My Pandovira"]);
  });

  await test.step("reads on in Arabic, and signs out of both", async () => {
    await openTab(tv, PROFILE);
    await tv.expectFocus("tv.TvAccount.profile");
    await steer(tv, "down", "tv.TvAccount.locale.0");
    await tv.press("right", "select");
    await expect(tv.page.locator("html")).toHaveAttribute("dir", "rtl");
    await tv.expectFocus("tv.TvAccount.profile");
    await steer(tv, "down", "tv.TvAccount.signOut");
    await tv.press("select");
    await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("حسابي");
    await expect(tv.focused()).toBeVisible();

    await tap("tab-account");
    await tap("account-sign-out");
    await expect(phone.byId("tab-home")).toHaveAttribute("aria-selected", "true");
    await tap("tab-account");
    await tap("auth-language");
    await expect(phone.page.locator("html")).toHaveAttribute("dir", "rtl");
    await expect(phone.byId("signin-identifier")).toBeVisible();
  });

  await pocket.close();
});
