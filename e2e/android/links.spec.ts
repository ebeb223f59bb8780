/*
 * Opens links at the start of the application and while it runs, and checks where they lead, what
 * they leave alone and when they are used up. Start with after continues from an earlier run,
 * which is how a restart for a new language is played through. Small tables of functions keyed by
 * device hold the steps that differ between television and phone, so one test body serves both.
 * Tests that need a sign-in before playback turn the switch watch.guest off first, before the
 * application starts.
 */
import { ids } from "../../content/ids";
import { PASSWORD, passwordLink } from "../password-link";
import type { AndroidApplication } from "./application";
import { expect, test } from "./scenario";

/**
 * What counts as being at Home: on a television the hero's play button has focus, on a phone the
 * home's list is shown.
 */
const AT_HOME = {
  tv: (tv: AndroidApplication) => tv.expectFocus("tv.TvHome.heroPlay"),
  phone: (phone: AndroidApplication) => phone.expectShown("home-scroll"),
};

for (const device of ["tv", "phone"] as const) {
  test(`whoever left a ${device} by Back from where a link led returns to Home`, async ({
    start,
    service,
  }) => {
    await service.signIn();
    for (const [link, screen] of [
      [`title/${ids.title("pearl-ledger")}`, /title/i],
      [`live/${ids.channel("sahil")}`, "player-screen"],
    ] as const) {
      const application = await start({ device, link: `pandovira://${link}` });
      await application.expectShown(screen);
      await application.press("back");
      // The link's screen is the first one, so Back has nothing to return to and asks to leave the
      // application. A new application starts in each round, hence exactly one exit.
      expect(application.device.asked.exits).toBe(1);
      await application.leaveAndReturn();
      await AT_HOME[device](application);
    }
  });
}

const CHOOSE_CHILD = {
  async tv(tv: AndroidApplication) {
    await tv.focus("tv.TvProfiles.profile.2");
    await tv.press("select");
  },
  phone: (phone: AndroidApplication) => phone.tap("whos-profile-prf_noor"),
};

for (const device of ["tv", "phone"] as const) {
  test(`what a link was to play on a ${device} doesn't wait for the next viewer once Back has left the application`, async ({
    start,
    service,
  }) => {
    await service.change({ config: { switches: { "watch.guest": false } } });
    // The account is signed in with no profile chosen, so the link has to wait behind the choice
    // of a viewer.
    await service.signIn(null);
    const application = await start({ device, link: `pandovira://play/${ids.title("pearl-ledger")}` });
    await application.expectShown(/^(tv-profiles|whos-watching)$/);
    await application.press("back");
    expect(application.device.asked.exits).toBe(1);
    await application.leaveAndReturn();
    // Leaving by Back gives up what the link was to play. Had it been kept, this choice would lead
    // to the player or its refusal, not to Home.
    await CHOOSE_CHILD[device](application);
    await AT_HOME[device](application);
  });
}

const CHOOSE_ARABIC = {
  async tv(tv: AndroidApplication) {
    // With the controls still shown, Back might close just them, so they have to be gone before it
    // is pressed.
    await tv.expectGone("tv-player-chrome");
    await tv.press("back");
    await tv.focus("tv.TvHome.navItem.0");
    await tv.press("select");
    await tv.focus("tv.TvAccount.locale.0");
    await tv.focus("tv.TvAccount.locale.1");
    await tv.press("select");
  },
  async phone(phone: AndroidApplication) {
    await phone.press("back");
    await phone.tap("tab-account");
    await phone.tap("lang-ar");
  },
};

for (const device of ["tv", "phone"] as const) {
  test(`a ${device} opens a link once, and again when the viewer does`, async ({ start, service }) => {
    await service.signIn();
    const link = `pandovira://play/${ids.title("last-dhow")}`;
    const application = await start({ device, link, build: { accountSections: true } });
    await application.player();
    await CHOOSE_ARABIC[device](application);
    await application.until("the application restarts", () => application.device.asked.reloads.length > 0);

    // Its activity is still the one that the link has opened.
    const restarted = await start({ device, link, after: application });
    await AT_HOME[device](restarted);
    // The restarted application gets the same link again but has already used it: it shows Home
    // and hasn't created a single player.
    expect(restarted.device.players).toEqual([]);

    // This start stands for the viewer opening the link again, so the film has to play although
    // the link's text is the same.
    const later = await start({ device, link, after: restarted });
    await later.player();
    await later.expectGone("launch");
    // A new activity must neither show the launch screen again nor replay the link. The player
    // from before has to be released too, or it would play on unseen.
    later.device.recreateActivity();
    await later.wait(100);
    expect(later.isShown("launch")).toBe(false);
    await AT_HOME[device](later);
    expect(later.device.players.every(({ isReleased }) => isReleased)).toBe(true);
  });
}

for (const screen of ["play", "title"]) {
  test(`what a guest was to play from a link to ${screen} waits for them to sign in in another language`, async ({
    start,
    service,
  }) => {
    await service.change({ config: { switches: { "watch.guest": false } } });
    const link = `pandovira://${screen}/${ids.title("last-dhow")}`;
    const phone = await start({ device: "phone", link });
    // A link to play asks for the sign-in by itself, while a title's page opens for a guest and
    // asks once they choose to play.
    if (screen === "title") await phone.tap("title-primary");
    await phone.tap("auth-language");
    await phone.until("the application restarts", () => phone.device.asked.reloads.length > 0);
    const restarted = await start({ device: "phone", link, after: phone });
    await restarted.type("signin-identifier", "viewer@example.com");
    await restarted.tap("signin-continue");
    await restarted.type("verify-digit-1", "123456");
    await restarted.tap("whos-profile-first");
    // The wish to play has to outlive both the restart and the sign-in: nothing is tapped after
    // the profile, yet a player must come.
    await restarted.player();
  });
}

test("a phone whose language changes in the middle of signing in begins that anew", async ({ start }) => {
  const phone = await start({ device: "phone" });
  await phone.tap("tab-account");
  await phone.type("signin-identifier", "viewer@example.com");
  await phone.tap("signin-continue");
  await phone.expectShown("verify-digit-1");
  await phone.tap("auth-language");
  await phone.until("the application restarts", () => phone.device.asked.reloads.length > 0);
  const restarted = await start({ device: "phone", after: phone });
  await restarted.expectShown("signin-identifier");
});

for (const [device, profileId, screen] of [
  ["tv", "prf_layla", "tv-player-video"],
  ["phone", "prf_noor", "player-unavailable"],
  ["phone", null, "whos-watching"],
] as const) {
  test(`a link that comes while a ${device} reads the account of ${profileId} leads to ${screen}`, async ({
    start,
    service,
  }) => {
    await service.change({ config: { switches: { "watch.guest": false } } });
    await service.signIn(profileId);
    // Holds back the account's answer, so the link arrives while the application doesn't yet know
    // who is watching. Deleting the stored app.me in prepare is needed too, since a stored account
    // could be used without waiting.
    await service.answer({ path: "/v1/me", held: true });
    const application = await start({
      device,
      prepare: (started) => void started.device.stored.delete("app.me"),
    });
    await application.expectShown("session-pending");
    await application.follow(`pandovira://play/${ids.title("pearl-ledger")}`);
    // Called without arguments, this lets the held answer go. The link is then judged by the
    // profile: one gets the video, one is refused, and with none chosen the viewer is asked first.
    await service.answer();
    await application.expectShown(screen);
  });
}

test("a link takes nobody out of signing in, and one for another sign-in doesn't name them", async ({
  start,
  service,
}) => {
  const { path } = await passwordLink(service);
  const phone = await start({ device: "phone" });
  await phone.tap("tab-account");
  await phone.type("signin-identifier", "viewer@example.com");
  await phone.tap("signin-continue");
  await phone.expectShown("verify-digit-1");
  // None of these may move the viewer off the code they were asked for. They are followed in a
  // row, and the code's field is used again at the end to prove it.
  for (const step of ["verify", "signin/password?x", "signin/create/", "signin/reset", "signin/error"]) {
    await phone.follow(`pandovira://${step}`);
  }
  await phone.follow(`pandovira://${path}`);
  await phone.expectShown("password-screen");
  // The password screen comes from somebody else's challenge, so it must not offer to change the
  // identifier typed here.
  expect(phone.isShown("auth-change")).toBe(false);
  await phone.press("back");
  await phone.type("verify-digit-1", "123456");
  await phone.expectShown("whos-profile-first");
});

test("a link for another sign-in leaves a new account's form as it is", async ({ start }) => {
  const phone = await start({ device: "phone" });
  await phone.tap("tab-account");
  await phone.type("signin-identifier", "mona@example.com");
  await phone.tap("signin-continue");
  await phone.type("verify-digit-1", "123456");
  await phone.type("create-first-name", "Mona");
  await phone.type("create-password", PASSWORD);
  await phone.tap("consent-terms");
  await phone.tap("consent-age");
  await phone.follow("pandovira://signin/create?challengeId=another");
  // The link opens a second form above the first, and it starts empty. Back uncovers the first
  // one, and sending it without typing again works only if its name, password and consents were
  // kept.
  expect((await phone.view("create-first-name")).props.text).toBe("");
  await phone.press("back");
  await phone.tap("create-submit");
  await phone.expectShown("first-profile");
});

// The four rows give each device both guest settings and both moments for the link, without
// running all eight combinations.
for (const [device, guestModeEnabled, isRunning] of [
  ["tv", true, false],
  ["phone", false, false],
  ["tv", false, true],
  ["phone", true, true],
] as const) {
  const viewer = guestModeEnabled ? "a guest" : "somebody signed out";
  test(`a link with a challenge signs ${viewer} in with the password on a ${device}, ${isRunning ? "also later" : "at the start"}`, async ({
    start,
    service,
  }) => {
    const link = `pandovira://${(await passwordLink(service)).path}`;
    const application = await start({
      device,
      link: isRunning ? undefined : link,
      build: { guestModeEnabled },
    });
    if (isRunning) {
      // The launch screen has to be gone first, so that the link reaches an application that is
      // already running.
      await application.expectGone("launch");
      await application.follow(link);
    }
    if (device === "tv") await application.expectFocus("password-input");
    await application.type("password-input", PASSWORD);
    await application.tap("password-submit");
    await application.expectShown(/^(tv-profiles|whos-watching)$/);
  });
}

test("no link offers a child a passkey for the account", async ({ start, service }) => {
  await service.signIn("prf_noor");
  const link = "pandovira://signin/passkey";
  const phone = await start({ device: "phone", link });
  // Checked for the link that starts the application and again for one that arrives later, as both
  // have to be refused for a child.
  await phone.expectShown("home-scroll");
  await phone.follow(link);
  expect(phone.isShown("passkey-screen")).toBe(false);
});

test("no second link shows what lies behind a profile's PIN", async ({ start, service }) => {
  await service.signIn(null);
  const phone = await start({
    device: "phone",
    link: "pandovira://account/profiles/edit?profileId=prf_omar",
  });
  await phone.expectShown("profile-pin");
  // The first link left the PIN for one profile pending. A link without a profile must open an
  // empty form, and one for another profile must show that profile's name, so the first profile's
  // details don't appear in either.
  for (const [other, name] of [
    ["", ""],
    ["?profileId=prf_layla", "Layla"],
  ]) {
    await phone.follow(`pandovira://account/profiles/edit${other}`);
    expect((await phone.view("edit-name")).props.text).toBe(name);
  }
  for (const [id, name] of [
    ["prf_omar", "Omar"],
    ["prf_layla", "Layla"],
  ]) {
    // The PIN screen must name the profile of the latest link. If the earlier screen were kept,
    // the second round would still read Omar instead of Layla.
    await phone.follow(`pandovira://profiles/${id}/pin`);
    expect(phone.textOf(await phone.view("profile-pin"))).toContain(name);
  }
});
