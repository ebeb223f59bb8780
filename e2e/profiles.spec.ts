/*
 * Drives the choice, locking, creation and editing of profiles on a television and a phone. The
 * tests act through the remote or the page, and then compare the request bodies that the service
 * recorded, so that a doubled or missing request fails even when the screen looks right. Held,
 * failing or lost responses stand in for a slow or broken network, and a second device signed in
 * to the same account makes changes behind the app's back. Rules for answers are set before the
 * step they affect, and an empty `service.answer()` lifts them again.
 */
import type { Route } from "@playwright/test";
import { createTestDevice } from "../service/testing/device";
import { expectPlaying } from "./picture";
import { type Application, configure, expect, type RemoteKey, type ServiceControls, test } from "./scenario";
import { keptBy, tracesOf } from "./traces";
import { askForCode, CODE, enterCode } from "./tv-sign-in";

/**
 * Kept as single keys because the remote presses them one by one; `join("")` makes "1234" of them
 * for text fields and for the service.
 */
const PIN: readonly RemoteKey[] = ["1", "2", "3", "4"];
const OTHER_PIN: readonly RemoteKey[] = ["1", "1", "1", "1"];
const ACTIVE_PROFILE = "/v1/me/active-profile";

/** Towards the end of a line, and towards its start. */
const FORWARD = { en: "right", ar: "left" } as const;
const BACKWARD = { en: "left", ar: "right" } as const;

/**
 * Builds the id by which focus is checked: "profile.0" becomes "tv.TvProfiles.profile.0".
 */
const control = (target: string) => `tv.TvProfiles.${target}`;

/**
 * Gives the bodies in the order of the requests, including those that were refused or are still
 * held. The path is a prefix: "/v1/me/profiles" also finds a PATCH to a single profile below it.
 */
const sent = async (service: ServiceControls, method: string, path: string) =>
  (await service.requests())
    .filter((request) => request.method === method && request.path.startsWith(path))
    .map(({ body }) => body);

/** Starts on the choice of profiles, with focus on the first. */
async function chooseOnTv(tv: Application, service: ServiceControls, locale: "en" | "ar" = "en") {
  // Null signs the account in with no profile chosen, which is what brings up the choice.
  await service.signIn(null);
  await tv.open("/", { locale });
  await tv.expectFocus(control("profile.0"));
}

/** Opens the PIN pad of the second profile, with focus in its middle. */
async function askForPin(tv: Application, service: ServiceControls, locale: "en" | "ar" = "en") {
  await chooseOnTv(tv, service, locale);
  await tv.press(FORWARD[locale], "select");
  // Keys are numbered from 0 in rows of three, so 4 is the centre of the first three rows.
  await tv.expectFocus(control("pinKey.4"));
}

for (const locale of ["en", "ar"] as const) {
  test(`a locked profile opens with the remote's digits, and after Continue, in ${locale}`, async ({
    tv,
    service,
  }) => {
    await askForPin(tv, service, locale);
    // The fourth digit sends the PIN without a further key.
    await tv.press(...OTHER_PIN);
    const note = tv.byId("tv-profiles-pin-note");
    await expect(note).toHaveText(locale === "en" ? "That PIN is not right. Try again." : /PIN/);
    // The 5 and 6 come after a full PIN and must change nothing: the list of requests below has
    // just the two attempts, with four digits in each.
    await tv.press(...PIN, "5", "6");
    await tv.expectFocus(control("pinContinue"));
    // A right PIN does not leave the screen by itself; Continue has to be pressed.
    await expect(tv.screen("Profiles")).toBeVisible();
    await tv.press("select");
    await expect(tv.byId("tv-home")).toBeVisible();
    expect(await sent(service, "PUT", ACTIVE_PROFILE)).toEqual([
      { profileId: "prf_omar", pin: "1111" },
      { profileId: "prf_omar", pin: "1234" },
    ]);
  });

  test(`the number pad reads left to right and has the way back beside it, in ${locale}`, async ({
    tv,
    service,
  }) => {
    await askForPin(tv, service, locale);
    // From the centre, left and up lead to key 0, and right to key 1. The presses are the same in
    // both languages, so a pad mirrored for Arabic would put focus on another key.
    await tv.press("left", "up", "select", "right", "select");
    await tv.expectFocus(control("pinKey.1"));
    await expect(tv.byId("tv-profiles-pin-dots")).toHaveAccessibleName(/2/);
    // Unlike the pad, the place of the way back follows the language. From key 1, the first press
    // reaches the edge of the pad and the second leaves it.
    await tv.press(...(locale === "en" ? (["left", "left"] as const) : (["right", "right"] as const)));
    await tv.expectFocus(control("pinCancel"));
    await tv.press("select");
    await tv.expectFocus(control("profile.1"));
    await expect(tv.byId("tv-profiles-pin")).toHaveCount(0);
  });
}

test("Back leaves the PIN panel, and goes on once the PIN was right", async ({ tv, service }) => {
  await askForPin(tv, service);
  await tv.press("back");
  await tv.expectFocus(control("profile.1"));
  await tv.press("select");
  await tv.expectFocus(control("pinKey.4"));
  await tv.press(...PIN);
  await tv.expectFocus(control("pinContinue"));
  // After the right PIN, Back does what Continue would, whereas before it the same key returned to
  // the profiles.
  await tv.press("back");
  await expect(tv.byId("tv-home")).toBeVisible();
});

test("a right PIN opens only the panel that it was typed into", async ({ tv, service }) => {
  await service.signIn("prf_noor");
  await tv.open("/profiles");
  await tv.expectFocus(control("profile.2"));
  // The PIN's request stays unanswered until the rule is lifted, which leaves time to close this
  // panel and open another.
  await service.answer({ path: ACTIVE_PROFILE, held: true });
  await tv.press("left", "select");
  await tv.expectFocus(control("pinKey.4"));
  // Back returns to the second profile, and left and select open the panel of the first while the
  // earlier answer is still due.
  await tv.press(...PIN, "back", "left", "select");
  await expect(tv.byId("tv-profiles-pin")).toContainText("Enter Noor's PIN to leave Kids");
  await expect.poll(() => sent(service, "PUT", ACTIVE_PROFILE)).toHaveLength(1);
  await service.answer();
  // Gives the late answer time to arrive. It was for a right PIN, yet the new panel must stay
  // empty and offer no Continue.
  await tv.page.waitForTimeout(500);
  await expect(tv.byId("tv-profiles-pin-dots")).toHaveAccessibleName("0 of 4 digits entered");
  await expect(tv.byId(control("pinContinue"))).toHaveCount(0);
});

test("an open profile opens with one request, however often it is pressed", async ({ tv, service }) => {
  await chooseOnTv(tv, service);
  // Held, the request keeps the app busy during all three presses; once released it fails, which
  // makes the error appear.
  await service.answer({ path: ACTIVE_PROFILE, status: 500, held: true });
  await tv.press("select", "select", "select");
  await expect.poll(() => sent(service, "PUT", ACTIVE_PROFILE)).toEqual([{ profileId: "prf_layla" }]);
  await service.answer();
  await expect(tv.byId("whos-error")).toBeVisible();
  expect(await sent(service, "PUT", ACTIVE_PROFILE)).toHaveLength(1);
  // The failure must not leave the profile blocked: with the rule gone, one more press opens it.
  await tv.press("select");
  await expect(tv.byId("tv-home")).toBeVisible();
});

test("the side navigation opens beside a loading home at a key, and not by itself", async ({
  tv,
  service,
}) => {
  await chooseOnTv(tv, service);
  // Holding the response keeps the home screen in its loading state for the rest of the test.
  await service.answer({ path: "/v1/screens/home", held: true });
  await tv.press("select");
  await expect(tv.byId("tv-home-loading")).toBeVisible();
  await tv.page.waitForTimeout(300);
  // `count()` reads once. A retrying `toHaveCount(0)` would also pass if the navigation had opened
  // and then closed again.
  expect(await tv.byId("tv-side-nav-scrim").count()).toBe(0);
  await tv.press("left");
  await expect(tv.byId("tv-side-nav-scrim")).toBeVisible();
});

test("a kids profile is left with its PIN alone, and changes no profile", async ({ tv, phone, service }) => {
  await service.signIn("prf_noor");
  await tv.open("/profiles");
  await tv.expectFocus(control("profile.2"));
  await tv.press("left", "left", "select");
  const panel = tv.byId("tv-profiles-pin");
  await expect(panel).toContainText("Enter Noor's PIN to leave Kids");
  // Focus on the third profile again shows that the kids profile is still the active one and that
  // a reload does not get past its PIN.
  await tv.page.reload();
  await tv.expectFocus(control("profile.2"));

  // These addresses lead to managing profiles, which a kids profile is refused outright, without
  // being offered a PIN.
  const withoutPin = ["/profiles?manage=true", "/account/profiles/edit?profileId=prf_layla"];
  for (const path of withoutPin) {
    await phone.open(path);
    await expect(phone.page.getByText("Switch to an adult profile to add, change or remove")).toBeVisible();
  }
  // The address names Layla, but the PIN asked for is Noor's, because leaving the kids profile
  // comes first.
  await phone.open("/profiles/prf_layla/pin");
  await expect(phone.byId("profile-pin")).toContainText("Enter Noor's PIN to leave Kids");
  await phone.byId("pin-cancel").click();
  await phone.byId("whos-profile-first").click();
  await phone.byId("pin-input").fill("1234");
  await phone.byId("pin-unlock").click();
  await expect(phone.byId("home-scroll")).toBeVisible();
  // One request holds both the profile to open and the PIN of the one being left. None was sent
  // for the attempts that were given up.
  expect(await sent(service, "PUT", ACTIVE_PROFILE)).toEqual([{ profileId: "prf_layla", pin: "1234" }]);
});

for (const device of ["tv", "phone"] as const) {
  test(`the PIN of a profile that was locked meanwhile is asked for, on a ${device}`, async ({
    tv,
    phone,
    service,
  }) => {
    const app = { tv, phone }[device];
    const panel = app.byId(device === "tv" ? "tv-profiles-pin" : "profile-pin");
    // On the television four keys are enough, while the phone has a field to fill and a button to
    // press.
    const enter = {
      tv: (pin: readonly RemoteKey[]) => tv.press(...pin),
      async phone(pin: readonly RemoteKey[]) {
        await phone.byId("pin-input").fill(pin.join(""));
        await phone.byId("pin-unlock").click();
      },
    }[device];
    await service.signIn("prf_noor");
    await app.open("/profiles");
    await app.page.getByRole("button", { name: "Layla" }).click();
    await expect(panel).toContainText("Enter Noor's PIN to leave Kids");
    const other = createTestDevice(service.apiUrl, { deviceId: "other" });
    await other.signIn();
    // The app loaded its profiles before this change, so it has no reason yet to expect a PIN on
    // Layla's.
    await other.updateProfile("prf_layla", { pin: OTHER_PIN.join("") });
    // This is the right PIN for leaving Noor's profile. The panel must then go on to ask for
    // Layla's instead of reporting a wrong PIN.
    await enter(PIN);
    await expect(panel).toContainText("Enter Layla's PIN");
    await enter(OTHER_PIN);
    // The television waits for Continue after the second PIN too, with the panel still open; the
    // phone goes straight on.
    if (device === "tv") {
      await tv.expectFocus(control("pinContinue"));
      await expect(panel).toContainText("Enter Layla's PIN");
      await tv.press("select");
    }
    await expect(app.byId(device === "tv" ? "tv-home" : "home-scroll")).toBeVisible();
  });
}

test("on a television, the first profile is saved once, also after a refusal", async ({ tv, service }) => {
  const first = (target: string) => `tv.TvFirstProfile.${target}`;
  await service.signIn(null, "empty@example.com");
  // The rule covers choosing the profile, not creating it. The first attempt therefore makes the
  // profile and then fails, which is the state that a second attempt has to cope with.
  await service.answer({ path: ACTIVE_PROFILE, status: 500, held: true });
  await tv.open();
  await tv.expectFocus(first("name"));
  await tv.page.keyboard.type("Sara");
  await tv.press("select", "down", "right");
  await tv.expectFocus(first("colour.1"));
  await tv.press("select", "down");
  await tv.expectFocus(first("save"));
  // Going up from the save button leads to the first colour, not to the second one chosen before;
  // the choice itself stays, as the saved colour shows.
  await tv.press("up");
  await tv.expectFocus(first("colour.0"));
  await tv.press("up");
  await tv.expectFocus(first("name"));
  // The second select arrives while the first save is still held, and must not start another.
  await tv.press("down", "down", "select", "select");
  await expect.poll(() => sent(service, "PUT", ACTIVE_PROFILE)).toHaveLength(1);
  await service.answer();
  await expect(tv.byId("profile-error")).toBeVisible();
  await expect(tv.byId(first("name"))).toHaveValue("Sara");

  await tv.press("select");
  await expect(tv.byId("tv-home")).toBeVisible();
  const fields = { name: "Sara", avatarColour: "tile-verdigris" };
  // The retry updates the profile that already exists. A second POST would have left the account
  // with two profiles, and the PATCH leaves out `kind`, which was settled at creation.
  expect(await sent(service, "POST", "/v1/me/profiles")).toEqual([{ ...fields, kind: "adult" }]);
  expect(await sent(service, "PATCH", "/v1/me/profiles")).toEqual([fields]);
});

/** The service does what was requested, but its response never arrives. */
async function loseResponse(route: Route) {
  // The fetch lets the service carry out the request; the abort then gives the page a network
  // error in place of the response.
  await route.fetch();
  await route.abort();
}

test("a first profile is made once, also when the service's response is lost", async ({ phone, service }) => {
  await service.signIn(null, "empty@example.com");
  await phone.open();
  // Just the first matching request is lost, so that the second attempt can get through.
  await phone.page.route("**/v1/me/profiles", loseResponse, { times: 1 });
  await phone.byId("profile-name").fill("Sara");
  await phone.byId("profile-save").click();
  await expect(phone.byId("profile-error")).toBeVisible();
  // The new name tells whether the second attempt reaches the profile made by the first: it has to
  // arrive as a PATCH of that profile.
  await phone.byId("profile-name").fill("Sarah");
  await phone.byId("profile-save").click();
  await expect(phone.byId("home-scroll")).toBeVisible();
  expect(await sent(service, "POST", "/v1/me/profiles")).toHaveLength(1);
  expect(await sent(service, "PATCH", "/v1/me/profiles")).toMatchObject([{ name: "Sarah" }]);
});

for (const [device, when] of [
  ["tv", "once its name is refused"],
  ["tv", "after a while"],
  ["phone", "back from the background"],
] as const) {
  test(`a first profile made elsewhere is chosen, and not renamed: ${when}`, async ({
    tv,
    phone,
    service,
  }) => {
    const app = { tv, phone }[device];
    await service.signIn(null, "empty@example.com");
    await app.open();
    await expect(app.screen("FirstProfile")).toBeVisible();
    // The account as it was at the start is on the device.
    await expect.poll(() => sent(service, "GET", "/v1/me")).not.toHaveLength(0);
    const other = createTestDevice(service.apiUrl, { deviceId: "other" });
    await other.signIn(null, "empty@example.com");
    await other.createProfile({ name: "Me", kind: "adult", avatarColour: "tile-olive" });
    // The case "after a while" has no branch here: the app has to find the new profile with no
    // action from the viewer, and the click below waits for it.
    if (when === "once its name is refused") {
      await app.byId("tv.TvFirstProfile.save").click();
    } else if (device === "phone") {
      await app.setVisibility("hidden");
      await app.setVisibility("visible");
    }
    // Without `exact`, "Me" would match any button whose name contains those letters in either
    // case.
    await app.page.getByRole("button", { name: "Me", exact: true }).click();
    await expect(app.byId(device === "tv" ? "tv-home" : "home-scroll")).toBeVisible();
    // Matching against an array also fixes its length, so this rules out a second profile as well
    // as a changed name or colour.
    expect((await other.getMe()).profiles).toMatchObject([{ name: "Me", avatarColour: "tile-olive" }]);
  });
}

test("another profile is made once, also when the service's response is lost", async ({ phone, service }) => {
  await service.signIn();
  await phone.open("/profiles?manage=true");
  await phone.page.route("**/v1/me/profiles", loseResponse, { times: 1 });
  await phone.byId("whos-add").click();
  await phone.byId("edit-name").fill("Sara");
  await phone.byId("edit-save").click();
  // No error is expected here: the app has to find that Sara exists although the response was
  // lost, close the form and show her once.
  await expect(phone.page.getByRole("button", { name: "Edit Sara" })).toHaveCount(1);
  await expect(phone.byId("profile-edit")).toHaveCount(0);
});

test("on a phone, profiles are added, changed and deleted", async ({ phone, service }) => {
  await service.signIn();
  await phone.open("/profiles?manage=true");
  await phone.byId("whos-add").click();
  await phone.byId("edit-kind-kids").click();
  await phone.byId("edit-name").fill("Noor");
  await phone.byId("edit-save").click();
  await expect(phone.byId("profile-edit")).toContainText("Enter 4 digits.");
  // Scrolling to the kind of profile and submitting from the name field means that the PIN field
  // may be out of sight; the refusal has to bring it fully into view.
  await phone.byId("edit-kind-kids").scrollIntoViewIfNeeded();
  await phone.byId("edit-name").press("Enter");
  await expect(phone.byId("edit-pin")).toBeInViewport({ ratio: 1 });
  // A kids profile without a PIN is refused on the device, before any request.
  expect(await sent(service, "POST", "/v1/me/profiles")).toEqual([]);

  // The PIN is valid now, so the request goes out, and it is the name, already taken by another
  // profile, that is refused. What was typed must survive that.
  await phone.byId("edit-pin").fill("1234");
  await phone.byId("edit-save").click();
  await expect(phone.byId("edit-error")).toHaveText("Another profile already has that name.");
  await expect(phone.byId("edit-pin")).toHaveValue("1234");
  await phone.byId("edit-name").fill("Sami");
  await phone.byId("edit-save").click();
  const sami = phone.page.getByRole("button", { name: "Edit Sami, kids profile" });
  await sami.click();
  // The refused attempt as Noor is in the list too, hence the last entry. The age band and rank
  // were not touched, so these are the values the form begins with.
  expect((await sent(service, "POST", "/v1/me/profiles")).at(-1)).toMatchObject({
    kind: "kids",
    pin: "1234",
    kids: { ageBand: "5-8", maxMaturityRank: 1 },
  });

  await phone.byId("edit-age-0-4").click();
  // The youngest age band leaves no rank to choose, and saving it lowers the rank from 1 to 0
  // along with the band.
  await expect(phone.byId("edit-rank-0")).toHaveCount(0);
  await phone.byId("edit-save").click();
  await sami.click();
  // The PATCH has just the rules that changed, not the name or the PIN.
  expect(await sent(service, "PATCH", "/v1/me/profiles")).toEqual([
    { kids: { ageBand: "0-4", maxMaturityRank: 0 } },
  ]);

  await phone.byId("edit-delete").click();
  await phone.byId("delete-confirm").click();
  await expect(phone.byId("whos-add")).toBeVisible();
  await expect(sami).toHaveCount(0);
});

// Two ways lead to the same form: through the list on a phone, and by a link on both devices.
// Either must ask for the PIN first.
for (const { device, by, open } of [
  {
    device: "phone",
    by: "the choice of profiles",
    async open(phone: Application) {
      await phone.open();
      await phone.byId("whos-manage").click();
      await phone.byId("whos-profile-prf_omar").click();
    },
  },
  ...(["phone", "tv"] as const).map((device) => ({
    device,
    by: "a link",
    open: (app: Application) => app.open("/account/profiles/edit?profileId=prf_omar"),
  })),
] as const) {
  test(`with nobody chosen, a locked profile is edited after its PIN, by ${by} on a ${device}`, async ({
    tv,
    phone,
    service,
  }) => {
    const app = { tv, phone }[device];
    await service.signIn(null);
    await open(app);
    const asked = app.byId("profile-pin");
    await expect(asked).toContainText("Enter Omar's PIN");
    await expect(asked).toContainText("Reset it from Account on the web.");
    // The form must be absent, not just covered, until the PIN is right.
    await expect(app.byId("edit-save")).toHaveCount(0);
    await app.byId("pin-input").fill("1234");
    await app.byId("pin-unlock").click();
    await app.byId("edit-pin-lock").click();
    await app.byId("edit-save").click();
    await expect(app.screen("Profiles")).toBeVisible();
    // An explicit null removes the lock; a PATCH without `pin` would say nothing about it.
    expect(await sent(service, "PATCH", "/v1/me/profiles")).toEqual([{ pin: null }]);
  });
}

test("with nobody chosen and all adults locked, no new profile leads past their PINs", async ({
  phone,
  service,
}) => {
  const other = createTestDevice(service.apiUrl, { deviceId: "other" });
  await other.signIn();
  // Omar's profile is locked already, so this leaves no adult profile that opens without a PIN.
  await other.updateProfile("prf_layla", { pin: "1234" });
  await service.signIn(null);
  await phone.open();
  // Adding a profile and editing the kids one are both refused, since either would let someone
  // manage the account without an adult's PIN.
  for (const profile of ["whos-add", "whos-profile-prf_noor"]) {
    await phone.byId("whos-manage").click();
    await phone.byId(profile).click();
    await expect(phone.byId("edit-refused")).toBeVisible();
    await phone.byId("profile-edit").getByTestId("auth-back").click();
    // Leaves managing, so that the next round can enter it from the same screen.
    await phone.byId("whos-done").click();
  }
});

test("on a phone, a parent's change of the kids rules keeps what another has changed meanwhile", async ({
  phone,
  service,
}) => {
  const other = createTestDevice(service.apiUrl, { deviceId: "other" });
  await other.signIn();
  const changeRules = (kids: object) => other.updateProfile("prf_noor", { kids });
  // These are the rules that the form loads, and against which the parent's changes count.
  await changeRules({ blockedTitleIds: ["kite", "whale"], bedtime: { start: "20:00", end: "07:00" } });
  await service.signIn();
  await phone.open("/account/profiles/edit?profileId=prf_noor");
  await phone.page.getByRole("button", { name: "Unblock title kite" }).click();
  await phone.byId("edit-bedtime").click();
  await phone.page.getByText("Bedtime at 19:00").click();
  // Changed while the form is open, so what the form shows is now out of date.
  await changeRules({
    blockedTitleIds: ["kite", "whale", "souk"],
    bedtime: { start: "20:00", end: "08:00" },
    dailyLimitMin: 45,
  });
  await phone.byId("edit-save").click();
  await expect(phone.byId("profile-edit")).toHaveCount(0);
  // The result combines both edits. The list is the other device's three titles without "kite",
  // which the parent unblocked; bedtime has the parent's start and the other's end; the limit of
  // 45 was never in the form's changes.
  expect(await other.getProfilePolicy("prf_noor")).toMatchObject({
    blockedTitleIds: ["whale", "souk"],
    bedtime: { start: "19:00", end: "08:00" },
    dailyLimitMin: 45,
  });

  await phone.open("/account/profiles/edit?profileId=prf_noor");
  await phone.byId("edit-age-9-12").click();
  // The rule fails reads of a profile but not the PATCH. Being unable to fetch the latest rules
  // must not stop the parent's change from being saved.
  await service.answer({ method: "GET", path: "/v1/me/profiles/*", status: 503 });
  await phone.byId("edit-save").click();
  await expect(phone.byId("profile-edit")).toHaveCount(0);
  await service.answer();
  expect(await other.getProfilePolicy("prf_noor")).toMatchObject({ ageBand: "9-12" });
});

test("a PIN is sent to the service alone", async ({ phone, service }) => {
  // Set up before the app opens, so that traces left while it loads are not missed.
  const traces = tracesOf(phone.page);
  await service.signIn(null);
  await phone.open();
  await phone.byId("whos-profile-prf_omar").click();
  for (const pin of ["9753", "1234"]) {
    await phone.byId("pin-input").fill(pin);
    await phone.byId("pin-unlock").click();
    if (pin !== "1234") {
      await expect(phone.byId("pin-error")).toHaveText("That PIN is not right. Try again.");
      await phone.expectFocus("pin-input");
    }
    // Read after each attempt, because something kept after the wrong PIN could be gone once the
    // right one has been accepted.
    traces.push(...(await keptBy(phone.page)));
  }
  await expect(phone.byId("home-scroll")).toBeVisible();
  // The word boundaries keep a longer number that happens to contain these digits, such as 197530,
  // from counting as a trace.
  expect(traces.filter((text) => /\b9753\b/.test(text))).toEqual([]);
});

/**
 * With this switch off, a guest who presses play is sent to sign in first.
 */
const ACCOUNT_TO_WATCH = { switches: { "watch.guest": false } };

test("on a phone, what a guest wanted to play starts after a PIN", async ({ phone, service }) => {
  await configure(phone, service, ACCOUNT_TO_WATCH);
  await phone.byId("modern-hero-play").first().click();
  const identifier = phone.byId("signin-identifier");
  const retry = phone.byId("unavailable-signIn-retry");
  // A busy machine may miss the two seconds in which the service has to report its status.
  await expect(async () => {
    if (await retry.isVisible()) await retry.click();
    await expect(identifier).toBeVisible({ timeout: 2000 });
  }).toPass();
  await identifier.fill("viewer@example.com");
  await phone.byId("signin-continue").click();
  await phone.byId("verify-digit-1").fill(CODE);
  await phone.byId("whos-profile-prf_omar").click();
  await phone.byId("pin-input").fill("1234");
  await phone.byId("pin-unlock").click();
  await expectPlaying(phone);
  await expect(phone.screen("Player")).toBeVisible();
});

/** How an account gets to a profile, and from there to what its viewer came for. */
const WAYS = {
  "an open profile": {
    account: "viewer@example.com",
    locale: "ar",
    async choose(tv: Application) {
      await tv.expectFocus(control("profile.0"));
      await tv.press("select");
    },
  },
  "a locked profile": {
    account: "viewer@example.com",
    locale: "en",
    // The player must not open behind the panel: it may start once Continue is pressed, not when
    // the PIN is accepted.
    async choose(tv: Application) {
      await tv.expectFocus(control("profile.0"));
      await tv.press("right", "select");
      await tv.expectFocus(control("pinKey.4"));
      await tv.press(...PIN);
      await tv.expectFocus(control("pinContinue"));
      await expect(tv.screen("Player")).toHaveCount(0);
      await tv.press("select");
    },
  },
  "a first profile": {
    account: "empty@example.com",
    locale: "en",
    // Two steps down pass over the colours to the save button, so the profile is made with the
    // name and colour that the form proposes.
    async choose(tv: Application) {
      await tv.expectFocus("tv.TvFirstProfile.name");
      await tv.press("down", "down", "select");
    },
  },
} as const;

for (const [way, { account, locale, choose }] of Object.entries(WAYS)) {
  test(`what a guest wanted to play starts after ${way}, and stays, as does their list`, async ({
    tv,
    service,
  }) => {
    await tv.open("/", { locale });
    await configure(tv, service, ACCOUNT_TO_WATCH);
    await tv.expectFocus("tv.TvHome.heroPlay");
    // Two steps from the play button lead to the title's page. Directions come from the language,
    // since the Arabic layout runs the other way.
    await tv.press(FORWARD[locale], FORWARD[locale], "select");
    await tv.expectFocus("tv.TvTitle.play");
    // The title goes on the list while the viewer is still a guest; the last line checks that it
    // is there after signing in.
    await tv.press(FORWARD[locale], FORWARD[locale], "select");
    await tv.expectFocus("tv.TvTitle.myList");
    await tv.press(BACKWARD[locale], BACKWARD[locale], "select");
    await askForCode(tv, account);
    await enterCode(tv);
    await choose(tv);

    await expectPlaying(tv);
    // Back is pressed again until the title's page shows, so the test does not depend on how many
    // presses the player takes.
    await expect(async () => {
      await tv.press("back");
      await expect(tv.screen("Title")).toBeVisible({ timeout: 1000 });
    }).toPass();
    await tv.expectFocus("tv.TvTitle.play");
    await expect(tv.byId("tv.TvTitle.myList")).toHaveAttribute("aria-pressed", "true");
  });
}
