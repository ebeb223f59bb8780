import { ids } from "../content/ids";
import { createTestDevice } from "../service/testing/device";
import { guideTime } from "./guide-time";
import { expectPlaying } from "./picture";
import { type Application, configure, expect, type ServiceControls, test } from "./scenario";
import { askForCode, CODE, enterCode } from "./tv-sign-in";

const ACCOUNT = "viewer@example.com";
const ACTIVE_PROFILE = "/v1/me/active-profile";
const ACCOUNT_TO_WATCH = { switches: { "watch.guest": false } };

/** The service takes the choice and says so in the headers, but the rest of its response is lost. */
const loseChoice = ({ page }: Application) =>
  page.route(
    `**${ACTIVE_PROFILE}`,
    async (route) => {
      const response = await route.fetch();
      await route.fulfill({ response, body: '{"signedIn":' });
    },
    { times: 1 },
  );

/** For whom requests have left since the log was emptied. */
const viewersOf = async (service: ServiceControls) => [
  ...new Set((await service.requests()).flatMap(({ headers }) => headers["x-active-profile"] ?? [])),
];

test("a choice whose response breaks off leaves screen and requests with one profile", async ({
  tv,
  service,
}) => {
  await service.signIn();
  await tv.open("/profiles");
  await tv.expectFocus("tv.TvProfiles.profile.0");
  await loseChoice(tv);
  await tv.press("right", "right", "select");
  await expect(tv.byId("whos-error")).toBeVisible();
  await service.forgetRequests();
  await tv.press("left", "left", "select");
  await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("Profile: Layla");
  await expect.poll(() => viewersOf(service)).toEqual(["prf_layla"]);
});

test("a first choice whose response breaks off is settled by the account", async ({ phone, service }) => {
  await service.signIn(null);
  await phone.open();
  await loseChoice(phone);
  await phone.byId("whos-profile-prf_noor").click();
  await expect(phone.byId("whos-error")).toBeVisible();
  await expect(phone.byId("whos-refused")).toBeVisible();
  await service.forgetRequests();
  await phone.byId("whos-profile-prf_noor").click();
  await expect(phone.byId("kids-badge").first()).toBeVisible();
  await expect.poll(() => viewersOf(service)).toEqual(["prf_noor"]);
});

/** The path of a match whose stream is on. */
async function matchOnNow(service: ServiceControls): Promise<string> {
  const { matches } = await (await fetch(`${service.apiUrl}/v1/matches`)).json();
  const [{ matchId }] = matches;
  await service.change({ matches: { [matchId]: { status: "live", clock: "45′", titleId: "mtv_one" } } });
  return `/watch/${matchId}`;
}

/** Enter the PIN that leads from the child to Layla, and go back to the child before the service has responded. */
const CHANGED_MINDS = {
  async tv(tv: Application) {
    await tv.expectFocus("tv.TvProfiles.profile.2");
    await tv.byId("tv.TvProfiles.profile.0").focus();
    await tv.press("select");
    await tv.expectFocus("tv.TvProfiles.pinKey.4");
    await tv.press("1", "2", "3", "4", "back");
    await tv.expectFocus("tv.TvProfiles.profile.0");
    await tv.byId("tv.TvProfiles.profile.2").focus();
    await tv.press("select");
  },
  async phone(phone: Application) {
    await phone.byId("whos-profile-first").click();
    await phone.byId("pin-input").fill("1234");
    await phone.byId("pin-unlock").click();
    await phone.byId("auth-back").click();
    await phone.byId("whos-profile-prf_noor").click();
  },
} as const;

for (const device of ["tv", "phone"] as const) {
  for (const locale of ["en", "ar"] as const) {
    test(`the last choice of a profile stays, however late the one before is taken, on a ${device} in ${locale}`, async ({
      tv,
      phone,
      service,
    }) => {
      const application = { tv, phone }[device];
      await service.signIn("prf_noor");
      await application.open("/profiles", { locale });
      await service.answer({ path: ACTIVE_PROFILE, delayMs: 3000, times: 1 });
      await CHANGED_MINDS[device](application);
      await expect(application.screen("Tabs")).toBeVisible();
      await application.page.waitForTimeout(4000);
      const kept = await application.page.evaluate(() => localStorage["app.me"]);
      expect(JSON.parse(kept).activeProfile.id).toBe("prf_noor");
    });
  }
}

for (const locale of ["en", "ar"] as const) {
  test(`a child sees nothing of the last profile's guide while the service is slow, in ${locale}`, async ({
    phone,
    service,
  }) => {
    await service.signIn();
    await phone.open("/live", { locale });
    await expect(phone.byId("live-onnow")).toBeVisible();
    await phone.byId("tab-account").click();
    await service.answer({ path: "/v1/guide", held: true }, { path: "/v1/me/reminders", held: true });
    await phone.byId("account-profile-2").click();
    await expect(phone.byId("kids-badge").first()).toBeVisible();
    await phone.byId("tab-live").click();
    await expect(phone.byId("screen-live")).toBeVisible();
    await expect(phone.byId("live-onnow")).toHaveCount(0);
    await service.answer();
    await expect(phone.byId("live-onnow")).toBeVisible();
  });
}

test("on a phone, a play is given up with the choice of a profile", async ({ phone, service }) => {
  await configure(phone, service, ACCOUNT_TO_WATCH);
  await phone.page.getByRole("button", { name: "The Quiet Ward" }).first().click();
  await phone.byId("title-primary").click();
  await phone.byId("signin-identifier").fill(ACCOUNT);
  await phone.byId("signin-continue").click();
  await phone.byId("verify-digit-1").fill(CODE);
  await phone.byId("whos-close").click();
  await expect(phone.byId("title-name")).toBeVisible();
  await phone.byId("title-back").click();
  await phone.byId("tab-account").click();
  await phone.byId("whos-profile-first").click();
  await expect(phone.byId("home-scroll")).toBeVisible();
  await phone.page.waitForTimeout(1500);
  await expect(phone.screen("Player")).toHaveCount(0);
});

test("on a television, a play is given up with the choice of a profile", async ({ tv, service }) => {
  await configure(tv, service, ACCOUNT_TO_WATCH);
  await tv.expectFocus("tv.TvHome.heroPlay");
  await tv.press("select");
  await askForCode(tv, ACCOUNT);
  await enterCode(tv);
  await tv.expectFocus("tv.TvProfiles.profile.0");
  await tv.press("back");
  await tv.expectFocus("tv.TvHome.heroPlay");
  await tv.press("left");
  await tv.expectFocus("tv.TvHome.navItem.2");
  await tv.press("up", "up", "select");
  await tv.expectFocus("tv.TvAccount.profile");
  await tv.press("select");
  await tv.expectFocus("tv.TvProfiles.profile.0");
  await tv.press("select");
  await tv.expectFocus("tv.TvHome.heroPlay");
  await tv.page.waitForTimeout(1500);
  await expect(tv.screen("Player")).toHaveCount(0);
});

/** Opens the profile that is locked with a PIN. */
const UNLOCK = {
  async tv(tv: Application) {
    await tv.expectFocus("tv.TvProfiles.profile.0");
    await tv.press("right", "select");
    await tv.expectFocus("tv.TvProfiles.pinKey.4");
    await tv.press("1", "2", "3", "4");
    await tv.expectFocus("tv.TvProfiles.pinContinue");
    await tv.press("select");
  },
  async phone(phone: Application) {
    await phone.byId("whos-profile-prf_omar").click();
    await phone.byId("pin-input").fill("1234");
    await phone.byId("pin-unlock").click();
  },
} as const;

for (const device of ["tv", "phone"] as const) {
  for (const [screen, path] of [
    ["Player", () => `/play/${ids.title("pearl-ledger")}`],
    ["LivePlayer", () => `/live/${ids.channel("sahil")}`],
    ["Watch", matchOnNow],
  ] as const) {
    test(`a link plays nothing before a profile is chosen, and goes on afterwards, on a ${device}: ${screen}`, async ({
      tv,
      phone,
      service,
    }) => {
      const app = { tv, phone }[device];
      await configure(app, service, ACCOUNT_TO_WATCH);
      await service.signIn(null);
      await service.forgetRequests();
      await app.open(await path(service));
      await expect(app.screen("Profiles")).toBeVisible();
      await expect(app.screen(screen)).toHaveCount(0);
      const starts = (await service.requests()).filter(({ path }) => path.startsWith("/v1/playback/"));
      expect(starts).toEqual([]);
      await UNLOCK[device](app);
      await expectPlaying(app);
      await expect(app.screen(screen)).toBeVisible();
    });
  }
}

for (const viewer of ["prf_layla", "prf_noor"]) {
  test(`a link to the first profile leads ${viewer} home`, async ({ phone, tv, service }) => {
    await service.signIn(viewer);
    await phone.open("/signin/profile");
    await expect(phone.byId("home-scroll")).toBeVisible();
    await expect(phone.byId("first-profile")).toHaveCount(0);
    await tv.open("/signin/profile");
    await expect(tv.byId("tv-home")).toBeVisible();
    await expect(tv.focused()).toBeVisible();
  });
}

test("a code that was left behind opens nothing over a film", async ({ phone, service }) => {
  await phone.open();
  await phone.page.getByRole("button", { name: "The Quiet Ward" }).first().click();
  await phone.byId("title-back").click();
  await phone.byId("tab-account").click();
  await phone.byId("signin-identifier").fill(ACCOUNT);
  await phone.byId("signin-continue").click();
  await service.answer({ path: "/v1/auth/code/verify", held: true });
  await phone.byId("verify-digit-1").fill(CODE);
  await phone.byId("auth-back").click();
  await phone.byId("auth-close").click();
  await phone.byId("modern-hero-play").first().click();
  await expectPlaying(phone);
  const response = phone.page.waitForResponse("**/v1/auth/code/verify");
  await service.answer();
  await response;
  await phone.page.waitForTimeout(1500);
  await expect(phone.screen("Player")).toBeVisible();
  await expect(phone.screen("Profiles")).toHaveCount(0);
});

test("a right code whose account can't be read says so, and can be sent again", async ({
  phone,
  service,
}) => {
  await phone.open("/signin");
  await phone.byId("signin-identifier").fill(ACCOUNT);
  await phone.byId("signin-continue").click();
  await service.answer({ path: "/v1/me", status: 500 });
  await phone.byId("verify-digit-1").fill(CODE);
  await expect(phone.byId("verify-error")).toBeVisible();
  await service.answer();
  await phone.byId("verify-submit").click();
  await expect(phone.screen("Profiles")).toBeVisible();
});

test("Back from a new account leads to a step that works", async ({ phone }) => {
  await phone.open("/signin");
  await phone.byId("signin-identifier").fill("mona@example.com");
  await phone.byId("signin-continue").click();
  await phone.byId("verify-digit-1").fill(CODE);
  await phone.byId("create-screen").getByTestId("auth-back").click();
  await expect(phone.byId("create-screen")).toHaveCount(0);
  await phone.byId("verify-submit").click();
  await expect(phone.byId("create-screen")).toBeVisible();
});

for (const device of ["tv", "phone"] as const) {
  test(`a film closes when a child takes over from who began it, on a ${device}`, async ({
    tv,
    phone,
    service,
  }) => {
    const app = device === "tv" ? tv : phone;
    await service.change({ heartbeatSec: 1 });
    await service.signIn();
    await app.open();
    // The service takes its time with the choice.
    await service.answer({ path: ACTIVE_PROFILE, held: true });
    if (device === "tv") {
      await tv.expectFocus("tv.TvHome.heroPlay");
      await tv.press("left", "up", "up", "select");
      await tv.expectFocus("tv.TvAccount.profile");
      await tv.press("select");
      await tv.expectFocus("tv.TvProfiles.profile.0");
      await tv.press("right", "right", "select", "back");
      await tv.expectFocus("tv.TvAccount.profile");
      await tv.press("back");
      await tv.expectFocus("tv.TvHome.heroPlay");
      await tv.press("select");
    } else {
      await phone.byId("tab-account").click();
      await phone.byId("account-profile-2").click();
      await phone.byId("tab-home").click();
      await phone.byId("modern-hero-play").first().click();
    }
    await expectPlaying(app);
    await app.page.waitForTimeout(1500);
    await service.answer();
    await expect(app.screen("Player")).toHaveCount(0);
    await app.page.waitForTimeout(2500);
    const placesOf = async (profileId: string) => {
      const other = createTestDevice(service.apiUrl, { deviceId: "other" });
      await other.signIn(profileId);
      return (await other.getSyncState()).items.filter(({ kind }) => kind === "progress");
    };
    expect([(await placesOf("prf_layla")).length, await placesOf("prf_noor")]).toEqual([1, []]);
  });
}

for (const device of ["tv", "phone"] as const) {
  test(`a guest who watches without the service is offered no Restart, and who has to sign in is, on a ${device}`, async ({
    tv,
    phone,
    service,
  }) => {
    const app = device === "tv" ? tv : phone;
    const restart = app.screen("Tabs").getByRole("button", { name: "Restart" });
    await service.change({ guideNow: guideTime(160) });
    await app.open("/live");
    await expect(
      app
        .screen("Tabs")
        .getByRole("button", { name: /^Watch/ })
        .first(),
    ).toBeVisible();
    await expect(restart).toHaveCount(0);
    await configure(app, service, ACCOUNT_TO_WATCH);
    await app.open("/live");
    await expect(restart.first()).toBeVisible();
  });
}
