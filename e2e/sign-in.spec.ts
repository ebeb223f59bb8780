/*
 * These tests sign viewers in on a television by remote and on a phone by touch, from the
 * identifier over the code to a profile, a new account or the title they wanted. Most follow one
 * pattern: set a rule for the service, take the viewer's steps, then compare both the screen and
 * the request bodies that sentTo reads from the log. Rules with "held" keep a response back until
 * answer() is called without one, which lets a test act while a request is under way. Secrets are
 * looked for at the end in texts gathered along the way.
 */
import { PASSWORD, passwordLink } from "./password-link";
import { expectPlaying } from "./picture";
import { type Application, configure, expect, type ServiceControls, test } from "./scenario";
import { keptBy, tracesOf } from "./traces";
import { askForCode, CODE, control, enterCode, typeInto } from "./tv-sign-in";

/**
 * Belongs to an account with profiles, unlike the other addresses used below.
 */
const ACCOUNT = "viewer@example.com";

const VERIFICATION = "/v1/auth/code/verify";

/**
 * The text after exactly one wrong code. If a second try were charged, the number would differ and
 * the checks would fail.
 */
const REFUSED = {
  en: "That code isn't right. 4 tries left.",
  ar: "الرمز غير صحيح. المحاولات المتبقية: 4.",
} as const;

/** The bodies of the requests that reached a path. */
const sentTo = async (service: ServiceControls, path: string) =>
  (await service.requests()).filter((request) => request.path === path).map(({ body }) => body);

test("on a television, a number is checked, sent with its country and shown to the viewer", async ({
  tv,
  service,
}) => {
  await tv.open("/signin");
  await tv.expectFocus(control("identifier"));
  await tv.press("up", "right");
  await tv.expectFocus(control("modePhone"));
  await tv.press("select", "down");
  await typeInto(tv, "identifier", "123");
  await tv.press("down", "select");
  await expect(tv.byId("tv-signin-start")).toContainText(
    "Enter the number without the leading zero, like 50 123 4567",
  );
  // The short number was refused on the television itself, without asking the service.
  expect(await sentTo(service, "/v1/auth/code")).toEqual([]);

  await tv.press("up");
  await askForCode(tv, "0501234567");
  // The two escapes are Unicode isolates that keep the number left to right, even inside
  // right-to-left text. The "0" typed first has given way to the country's code.
  await expect(tv.byId("tv-signin-instruction")).toHaveText(
    "We sent a 6-digit code to \u2066+971 50 123 4567\u2069. Type it here with the remote. It works for 10 minutes.",
  );
  expect(await sentTo(service, "/v1/auth/code")).toMatchObject([{ identifier: "+971501234567" }]);
});

for (const locale of ["en", "ar"] as const) {
  test(`on a television, the code after a refused one is sent, and the refused one once, in ${locale}`, async ({
    tv,
    service,
  }) => {
    await tv.open("/signin", { locale });
    await askForCode(tv, ACCOUNT);
    await enterCode(tv, "111111");
    await expect(tv.byId("tv-signin-code")).toContainText(REFUSED[locale]);
    // The refused code stays in the field to be corrected, while focus waits on the button.
    await expect(tv.byId(control("code"))).toHaveValue("111111");
    await tv.expectFocus(control("verify"));
    // Pressing the button with the refused code unchanged leads back to the field instead of
    // sending it; the log at the end confirms that.
    await tv.press("select");
    await tv.expectFocus(control("code"));

    // The keyboard opens behind what is there: a digit deleted corrects it, one typed begins anew.
    await tv.press("select");
    // Puts the caret behind the last digit, so that Backspace removes that one.
    await tv.page.keyboard.press("End");
    await tv.page.keyboard.press("Backspace");
    await expect(tv.byId(control("code"))).toHaveValue("11111");
    // This completes the refused code again, 11111 and 1, so its refusal returns without another
    // request.
    await tv.page.keyboard.type("1");
    await expect(tv.byId("tv-signin-code")).toContainText(REFUSED[locale]);
    // The field is full with a refused code, so the first digit typed here replaces it all and the
    // field ends up with the new code alone.
    await tv.page.keyboard.type(CODE);
    await expect(tv.byId(control("code"))).toHaveValue(CODE);
    await tv.press("select");
    await tv.expectFocus(control("code"));
    await tv.press("down");
    await tv.expectFocus(control("verify"));
    await tv.press("select");
    await expect(tv.screen("Profiles")).toBeVisible();
    // The lists have to be equally long, so a refused code sent twice would fail here.
    expect(await sentTo(service, VERIFICATION)).toMatchObject([{ code: "111111" }, { code: CODE }]);
  });
}

test("on a television, a locked code can be replaced", async ({ tv, service }) => {
  // Shortens the wait between codes so that the test can sit it out in real time.
  await service.change({ resendSeconds: 2 });
  await tv.open("/signin");
  await askForCode(tv, ACCOUNT);
  // The countdown may already have moved on, so both remaining seconds are accepted.
  await expect(tv.byId(control("newCode"))).toHaveText(/^Send a new code in 0:0[12]$/);
  // The rule applies once, so the code entered after the replacement is judged by the service as
  // usual.
  await service.answer({
    path: VERIFICATION,
    status: 403,
    body: { error: { code: "CODE_LOCKED" } },
    times: 1,
  });
  await enterCode(tv, "111111");
  await tv.expectFocus(control("newCode"));
  await expect(tv.byId("tv-signin-instruction")).toHaveText(
    "Too many wrong codes. Send a new code to try again.",
  );
  // The service wants two seconds between codes, also after a locked one.
  await expect(async () => {
    await tv.press("select");
    await expect(tv.byId("tv-signin-status")).toContainText("A new code is on its way to", { timeout: 1000 });
  }).toPass();
  await enterCode(tv);
  await expect(tv.screen("Profiles")).toBeVisible();
});

test("on a television, an address without an account is sent to the phone or the web", async ({ tv }) => {
  await tv.open("/signin");
  await askForCode(tv, "nobody@example.com");
  await enterCode(tv);
  await tv.expectFocus(control("changeIdentifier"));
  await expect(tv.byId("tv-signin-code")).toContainText("Create one on your phone or on the web");
  // The single button is the one to change the address: the television itself offers no way to
  // create an account.
  await expect(tv.byId("tv-signin-code").getByRole("button")).toHaveCount(1);
  await tv.press("select");
  await tv.expectFocus(control("identifier"));
  // The address is kept, so a typing error can be corrected without entering it all again.
  await expect(tv.byId(control("identifier"))).toHaveValue("nobody@example.com");
});

test("on a television, a code runs out under the viewer's hands", async ({ tv }) => {
  await tv.page.clock.install();
  await tv.open("/signin");
  await askForCode(tv, ACCOUNT);
  // One second more than the ten minutes that a code works. runFor fires every timer on the way,
  // so the countdown ticks as it would for a viewer.
  await tv.page.clock.runFor(601_000);
  await tv.expectFocus(control("newCode"));
  await expect(tv.byId("tv-signin-instruction")).toHaveText(
    "This code has expired. Send a new code to keep going.",
  );
});

test("on a television, privacy leads back to its button, and a code that arrives late opens nothing", async ({
  tv,
  service,
}) => {
  await tv.open("/signin");
  await tv.expectFocus(control("identifier"));
  await tv.press("down", "down", "select");
  await expect(tv.screen("Privacy")).toBeVisible();
  await tv.press("back");
  // Coming back restores focus to the button that opened the screen, not to the first control.
  await tv.expectFocus(control("privacy"));

  // Keeps the response back, so that the viewer can leave before the code is confirmed.
  await service.answer({ path: "/v1/auth/code", held: true });
  await tv.press("up", "up");
  await typeInto(tv, "identifier", ACCOUNT);
  await tv.press("down");
  await tv.expectFocus(control("sendCode"));
  // Set up before the request is sent, and awaited only after the response is released.
  const response = tv.page.waitForResponse("**/v1/auth/code");
  // The first select sends the code; the other two presses leave for the home while the answer is
  // outstanding.
  await tv.press("select", "right", "select");
  await expect(tv.byId("tv-home")).toBeVisible();
  await service.answer();
  // Only once the late response has arrived do the checks below say anything about its effect.
  await response;
  await expect(tv.focused()).toBeVisible();
  await expect(tv.screen("Verify")).toHaveCount(0);
});

for (const device of ["tv", "phone"] as const) {
  test(`a code that is sent while the viewer reads the privacy settings waits for them, on a ${device}`, async ({
    tv,
    phone,
    service,
  }) => {
    const application = { tv, phone }[device];
    await application.open("/signin");
    // Held so that the privacy screen is certain to open before the service has answered.
    await service.answer({ path: "/v1/auth/code", held: true });
    if (device === "tv") {
      await typeInto(tv, "identifier", ACCOUNT);
      await tv.press("down");
      await tv.expectFocus(control("sendCode"));
      await tv.press("select", "down", "select");
    } else {
      await phone.byId("signin-identifier").fill(ACCOUNT);
      await phone.byId("signin-continue").click();
      await phone.byId("signin-privacy").click();
    }
    await expect(application.screen("Privacy")).toBeVisible();
    const response = application.page.waitForResponse("**/v1/auth/code");
    await service.answer();
    await response;
    // Gives the client time to react to the response. Without the pause, the next check could pass
    // before a wrong change of screen.
    await application.page.waitForTimeout(1000);
    await expect(application.screen("Privacy")).toBeVisible();
    if (device === "tv") await tv.press("back");
    else await phone.byId("privacy-back").click();
    await expect(application.screen("Verify")).toBeVisible();
    // Focus is checked after a pause, so that a later move away from the code field would be
    // noticed too.
    await application.page.waitForTimeout(1500);
    await application.expectFocus(device === "tv" ? control("code") : "verify-digit-1");
  });
}

for (const device of ["tv", "phone"] as const) {
  test(`a profile without a colour, or of a new kind, lets its account in on a ${device}`, async ({
    tv,
    phone,
    service,
  }) => {
    const app = { tv, phone }[device];
    await app.open("/signin");
    // Layla has no avatarColour and Omar a kind that differs from the usual ones; neither may keep
    // the profiles from showing.
    const profiles = [
      { id: "prf_layla", name: "Layla", kind: "adult" },
      { id: "prf_omar", name: "Omar", kind: "newer", avatarColour: "tile-plum" },
    ];
    if (device === "tv") {
      await askForCode(tv, ACCOUNT);
    } else {
      await phone.byId("signin-identifier").fill(ACCOUNT);
      await phone.byId("signin-continue").click();
      await expect(phone.byId("verify-digit-1")).toBeFocused();
    }
    // Set after the code was requested and before it is entered, so it shapes the account that
    // signing in loads. Limited to GET, it leaves other methods on that path alone.
    await service.answer({ method: "GET", path: "/v1/me", status: 200, body: { signedIn: true, profiles } });
    if (device === "tv") await enterCode(tv);
    else await phone.page.keyboard.type(CODE);
    for (const { name } of profiles) {
      await expect(app.screen("Profiles").getByText(name, { exact: true })).toBeVisible();
    }
  });
}

for (const device of ["tv", "phone"] as const) {
  test(`a form that works again doesn't show why it failed before, on a ${device}`, async ({
    tv,
    phone,
    service,
  }) => {
    const app = { tv, phone }[device];
    // Lets the test skip the half minute after which the form is tried again.
    await app.page.clock.install();
    await app.open("/signin");
    const identifier = app.byId(device === "tv" ? control("identifier") : "signin-identifier");
    await identifier.fill(ACCOUNT);
    await service.answer({ path: "/v1/auth/*", status: 503 });
    await app.byId(device === "tv" ? control("sendCode") : "signin-continue").click();
    await expect(app.page.getByText("Sign-in isn't available right now.").first()).toBeVisible();
    // The service recovers before the clock moves, so the next attempt of the client can succeed.
    await service.answer();
    // Each round moves the clock another 31 s and looks for the form, in case one step wasn't
    // enough to bring it back.
    await expect(async () => {
      await app.page.clock.fastForward(31_000);
      await expect(identifier).toBeVisible({ timeout: 2000 });
    }).toPass();
    await expect(app.page.getByText("Something went wrong")).toHaveCount(0);
  });
}

test("on a phone, every refusal shows once and costs nothing that was typed", async ({ phone, service }) => {
  await phone.open("/signin");
  const refusal = { status: 429, body: { error: { code: "RATE_LIMITED", details: { retryAfterSec: 9 } } } };
  // Holding the response keeps the first request open while the second click of the double click
  // arrives.
  await service.answer({ path: "/v1/auth/code", held: true, ...refusal });
  await phone.byId("signin-identifier").fill(ACCOUNT);
  await phone.byId("signin-continue").dblclick();
  await expect.poll(() => sentTo(service, "/v1/auth/code")).toHaveLength(1);
  await service.answer();
  await expect(phone.byId("signin-error")).toHaveText("Too many attempts. Try again in 9 seconds.");
  await expect(phone.byId("signin-identifier")).toHaveValue(ACCOUNT);
  // Counted again after the release, because a second request could also have been waiting for the
  // first to end.
  expect(await sentTo(service, "/v1/auth/code")).toHaveLength(1);

  await phone.byId("signin-continue").click();
  await expect(phone.byId("verify-digit-1")).toBeFocused();
  await phone.page.keyboard.type("111111");
  await expect(phone.byId("verify-error")).toHaveText("That code isn't right. 4 tries left.");
  await expect(phone.byId("verify-digit-1")).toBeFocused();
  // The refused digits move into the placeholders: they stay readable while the boxes are empty
  // for the next code.
  await expect(phone.byId("verify-digit-6")).toHaveAttribute("placeholder", "1");
  // Sent again, the same code would cost another try.
  await phone.byId("verify-submit").click();
  await expect(phone.byId("verify-digit-1")).toBeFocused();
  // The next code takes the place of the whole refused one, and costs one more try.
  await phone.page.keyboard.type("222222");
  await expect(phone.byId("verify-error")).toHaveText("That code isn't right. 3 tries left.");
  // Deleting corrects it.
  await phone.page.keyboard.press("Backspace");
  // Backspace brings the refused digits back as values without the last one, so five remain and
  // the sixth box waits.
  await expect(phone.byId("verify-digit-6")).toBeFocused();
  await expect(phone.byId("verify-digit-5")).toHaveValue("2");
  // Completes 222222 again. As it was refused already, it isn't sent, and three tries are still
  // left.
  await phone.page.keyboard.type("2");
  await expect(phone.byId("verify-error")).toHaveText("That code isn't right. 3 tries left.");
  await expect(phone.byId("verify-digit-1")).toBeFocused();
  await phone.page.keyboard.type(CODE);
  await expect(phone.screen("Profiles")).toBeVisible();
  // Three requests for all that typing: each refused code went out once, although both were
  // completed or submitted a second time.
  expect(await sentTo(service, VERIFICATION)).toMatchObject([
    { code: "111111" },
    { code: "222222" },
    { code: CODE },
  ]);
});

test("a new account is made on the phone, and its secrets are sent to the service alone", async ({
  phone,
  service,
}) => {
  // Gathered from before the first load, so that the whole way to the new account is covered.
  const traces = tracesOf(phone.page);

  await phone.open("/signin");
  await phone.byId("signin-identifier").fill("mona@example.com");
  await phone.byId("signin-continue").click();
  // The first box takes the whole code, and no button is needed to go on.
  await phone.byId("verify-digit-1").fill(CODE);
  // In the second round the message already exists, and it still has to be brought into view after
  // scrolling down to the button.
  for (const attempt of ["first", "second"]) {
    await phone.byId("create-submit").scrollIntoViewIfNeeded();
    await phone.byId("create-submit").click();
    await expect(phone.byId("create-error"), `the ${attempt} refusal`).toBeInViewport({ ratio: 1 });
  }
  await expect(phone.byId("create-error")).toHaveText(
    "We still need your first name, a stronger password, the two required boxes.",
  );
  await phone.byId("create-first-name").fill(" Mona ");
  await phone.byId("create-password").fill(PASSWORD);
  await phone.byId("consent-terms").click();
  await phone.byId("consent-age").click();
  // The message goes as soon as nothing is missing, before the form is submitted again.
  await expect(phone.byId("create-error")).toHaveCount(0);
  // A double click may create one account only, which the list of a single body below checks.
  await phone.byId("create-submit").dblclick();
  await expect(phone.screen("FirstProfile")).toBeVisible();
  // The spaces around the name are gone, and the box for marketing that nobody ticked is sent as
  // an explicit false.
  expect(await sentTo(service, "/v1/auth/account")).toMatchObject([
    { firstName: "Mona", country: "AE", consents: { terms: true, marketing: false }, ageConfirmed: true },
  ]);

  traces.push(...(await keptBy(phone.page)));
  expect(traces.filter((text) => text.includes(CODE) || text.includes(PASSWORD))).toEqual([]);
});

for (const step of ["verify-screen", "create-screen"]) {
  test(`another language chosen on ${step} begins signing in anew`, async ({ phone }) => {
    await phone.open("/signin");
    await phone.byId("signin-identifier").fill("mona@example.com");
    await phone.byId("signin-continue").click();
    // The address has no account, so a right code leads on to creating one.
    if (step === "create-screen") await phone.byId("verify-digit-1").fill(CODE);
    await phone.byId(step).getByTestId("auth-language").click();
    // Matches only when the page has changed to Arabic and shows the first step again.
    await expect(phone.page.locator("html[lang=ar]").getByTestId("signin-start")).toBeVisible();
  });
}

test("a step that a link opens without its challenge leads back to sign-in", async ({ phone, service }) => {
  // None of these steps can go on without a challenge, so each has to show the same way out.
  for (const path of ["/verify", "/signin/password", "/signin/create", "/signin/reset"]) {
    await phone.open(path);
    await expect(phone.byId("auth-error")).toContainText(
      "That step has timed out. Start again with a new code.",
    );
  }
  await phone.byId("auth-error-back").click();
  await expect(phone.byId("signin-start")).toBeVisible();
  // The client has to notice the missing challenge by itself: none of the four steps may ask the
  // service.
  expect((await service.requests()).filter(({ path }) => path.startsWith("/v1/auth/"))).toEqual([]);
});

test("a link with a step's challenge leads to signing in with the password, and isn't kept", async ({
  phone,
  service,
}) => {
  const { path, challengeId } = await passwordLink(service);
  await phone.open(`/${path}`);
  await expect(phone.byId("password-screen")).toBeVisible();
  // Begins after the page has opened, because the link itself carries the challenge.
  const traces = tracesOf(phone.page);
  traces.push(...(await keptBy(phone.page)));
  await phone.byId("password-forgot").click();
  await expect(phone.byId("reset-screen")).toBeVisible();
  // Going back has to leave the password step usable, so the challenge must outlast the change of
  // screen although it isn't stored.
  await phone.page.goBack();
  await phone.byId("password-input").fill(PASSWORD);
  await phone.byId("password-submit").click();
  await expect(phone.screen("Profiles")).toBeVisible();
  traces.push(...(await keptBy(phone.page)));
  expect(traces.filter((text) => text.includes(challengeId) || text.includes(PASSWORD))).toEqual([]);
});

/** The account that signs in, and the way from there to a profile. */
const WAYS = {
  "an open profile": {
    identifier: ACCOUNT,
    choose: (phone: Application) => phone.byId("whos-profile-first").click(),
  },
  "a locked profile": {
    identifier: ACCOUNT,
    async choose(phone: Application) {
      await phone.byId("whos-profile-prf_omar").click();
      await phone.byId("pin-input").fill("1234");
      await phone.byId("pin-unlock").click();
    },
  },
  "a first profile": {
    identifier: "empty@example.com",
    choose: (phone: Application) => phone.byId("profile-save").click(),
  },
} as const;

/**
 * Ends with the code filled in, which submits it. What comes next depends on the account, so
 * callers choose the profile themselves.
 */
async function signInByTouch(phone: Application, identifier: string) {
  await phone.byId("signin-identifier").fill(identifier);
  await phone.byId("signin-continue").click();
  await phone.byId("verify-digit-1").fill(CODE);
}

for (const [way, { identifier, choose }] of Object.entries(WAYS)) {
  test(`a phone keeps what a guest wanted to play and to remember for ${way}`, async ({ phone, service }) => {
    // With this switch off a guest can't play, so pressing play leads to sign-in.
    await configure(phone, service, { switches: { "watch.guest": false } });
    await phone.open();
    await phone.page.getByRole("button", { name: "The Quiet Ward" }).first().click();
    // The guest's wish to remember the title comes before there is a profile to keep it for, and
    // has to survive signing in.
    await phone.byId("my-list-off").click();
    await phone.byId("title-primary").click();
    await signInByTouch(phone, identifier);
    await choose(phone);

    // Playback starts without another tap on the title, so the wish to play was carried through
    // sign-in and the choice of profile.
    await expectPlaying(phone);
    // Tapping the picture comes first, to bring up the control that closes the player.
    await phone.byId("player-surface").click();
    await phone.byId("player-close").click();
    await expect(phone.byId("title-name")).toHaveText("The Quiet Ward");
    // The title is on the list of the profile just chosen, though it was added as a guest.
    await expect(phone.byId("my-list-on")).toBeVisible();
  });
}

test("a guest who gives up signing in is back at what they wanted to play", async ({ phone, service }) => {
  await configure(phone, service, { switches: { "watch.guest": false } });
  await phone.open();
  await phone.page.getByRole("button", { name: "The Quiet Ward" }).first().click();
  await phone.byId("title-primary").click();
  await phone.byId("signin-identifier").fill(ACCOUNT);
  await phone.byId("signin-continue").click();
  await phone.byId("verify-different").click();
  // Asking for a different identifier goes back one step and keeps what was typed.
  await expect(phone.byId("signin-identifier")).toHaveValue(ACCOUNT);
  await phone.byId("auth-close").click();
  await expect(phone.byId("title-name")).toBeVisible();
});

test("without guest mode, the client starts on sign-in and ends on the home", async ({ tv }) => {
  await tv.open("/", { build: { guestModeEnabled: false } });
  await tv.expectFocus(control("identifier"));
  // There is no home for guests in this build, so sign-in may not offer a way back to one.
  await expect(tv.byId(control("backHome"))).toHaveCount(0);
  await askForCode(tv, ACCOUNT);
  await enterCode(tv);
  await tv.expectFocus("tv.TvProfiles.profile.0");
  await tv.press("select");
  await expect(tv.byId("tv-home")).toBeVisible();
});
