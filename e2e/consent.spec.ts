import type { Page } from "@playwright/test";
import { ids } from "../content/ids";
import { createTestDevice } from "../service/testing/device";
import { expectPlaying } from "./picture";
import { type Application, expect, type ServiceControls, test } from "./scenario";

const control = (target: string) => `tv.TvConsent.${target}`;
const HERO = "tv.TvHome.heroPlay";

const ASKING = { build: { consentPrompt: true } };
const SILENT = { build: { consentPrompt: false } };

const consentRequests = async (service: ServiceControls, method: string) =>
  (await service.requests()).filter((request) => request.path === "/v1/consent" && request.method === method);

const stored = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem("consent.state") ?? "null"));

const expectSaved = async (service: ServiceControls, choices: object, platform: string) =>
  expect(await consentRequests(service, "PUT")).toMatchObject([
    { status: 200, body: { choices, textVersion: 1, platform, source: "prompt" } },
  ]);

/** Opens the application and waits until it has had time to show its prompt. */
async function expectNotAsked(app: Application, options: typeof ASKING) {
  const startedAt = Date.now();
  await app.open("/", options);
  await expect.poll(async () => (await stored(app.page))?.at ?? 0).toBeGreaterThan(startedAt);
  await app.page.waitForTimeout(300);
  await expect(app.byId("tv-consent")).toHaveCount(0);
}

test("a television's prompt holds the focus, and gives it back with the answer", async ({ tv, service }) => {
  await service.signIn();
  await tv.open("/", ASKING);
  await tv.expectFocus(control("manage"));
  await tv.press("right", "down", "up", "left", "left");
  await tv.expectFocus(control("accept"));
  // A thumb rests on the key; one press is one step, also after the panel has had time to help.
  await tv.page.keyboard.press("ArrowRight", { delay: 250 });
  await tv.page.waitForTimeout(300);
  await tv.expectFocus(control("reject"));

  await tv.press("select");
  await expect(tv.byId("tv-consent")).toHaveCount(0);
  await tv.expectFocus(HERO);
  await expectSaved(service, { analytics: false, advertising: false }, "android_tv");
  expect(await stored(tv.page)).toMatchObject({ effective: { analytics: false, personalisedAds: false } });

  await expectNotAsked(tv, ASKING);
});

test("an answer that was not saved can be put off until the next start", async ({ tv, service }) => {
  await service.answer({ method: "PUT", path: "/v1/consent", status: 500 });
  await tv.open("/", ASKING);
  await tv.expectFocus(control("manage"));
  await tv.press("select");
  await tv.expectFocus(control("analytics"));
  await tv.press("select", "down", "down", "select");
  await expect(tv.byId("tv-consent-save-failed")).toHaveText("Your choices were not saved.");
  await tv.press("right");
  await tv.expectFocus(control("close"));
  await tv.press("select");
  await tv.expectFocus(HERO);
  await expect(tv.byId("tv-consent")).toHaveCount(0);
  await tv.page.reload();
  await tv.expectFocus(control("manage"));
});

function reportsOf({ page }: Application): string[] {
  const reported: string[] = [];
  page.on("console", (message) => {
    if (message.text().startsWith("[analytics:")) reported.push(message.text());
  });
  return reported;
}

test("a phone reports nothing before the viewer agrees to it", async ({ phone, service }) => {
  const reported = reportsOf(phone);
  const film = `/title/${ids.title("last-dhow")}`;
  const sheet = phone.byId("consent-sheet");
  async function watch() {
    await phone.byId("title-primary").click();
    await expectPlaying(phone);
  }
  await service.signIn();
  await phone.open(film, ASKING);
  await expect(sheet).toBeVisible();
  // A dialog takes no key before it has slid in.
  await expect(async () => {
    await phone.press("back");
    await expect(sheet).toHaveCount(0, { timeout: 500 });
  }).toPass();
  await watch();
  expect(reported).toEqual([]);

  await phone.open(film, ASKING);
  await phone.byId("consent-manage").click();
  await phone.byId("consent-analytics").click();
  await phone.press("back");
  await phone.byId("consent-manage").click();
  await expect(phone.byId("consent-analytics")).toBeChecked();
  await phone.byId("consent-save").click();
  await expect(sheet).toHaveCount(0);
  await expectSaved(service, { analytics: true, advertising: false }, "android");
  await watch();
  await expect.poll(() => reported.join()).toContain("player_start");
});

for (const [who, profile, build] of [
  ["a child", "prf_noor", ASKING],
  ["the viewer of a build without the prompt", "prf_layla", SILENT],
] as const) {
  test(`${who} is never asked, whatever the service says`, async ({ tv, service }) => {
    const effective = { analytics: true, personalisedAds: true };
    const body = { effective, promptDue: true };
    await service.answer({ method: "GET", path: "/v1/consent", status: 200, body });
    await service.signIn(profile);
    await expectNotAsked(tv, build);
  });
}

for (const device of ["tv", "phone"] as const) {
  test(`nobody's consent is used for another profile, on a ${device}`, async ({ tv, phone, service }) => {
    const app = { tv, phone }[device];
    const reported = reportsOf(app);
    const other = createTestDevice(service.apiUrl, { deviceId: "other" });
    await other.signIn(null);
    for (const [profile, agrees] of [
      ["prf_omar", true],
      ["prf_layla", false],
    ] as const) {
      await other.setActiveProfile(profile, "1234");
      await other.putConsent({
        choices: { analytics: agrees, advertising: agrees },
        textVersion: 1,
        platform: "android",
        source: "settings",
      });
    }
    const expectKnown = (choices: object) =>
      expect.poll(() => stored(app.page), { timeout: 20_000 }).toMatchObject({ choices });

    await service.signIn("prf_omar");
    await app.open("/", SILENT);
    await expectKnown({ analytics: true, advertising: true });
    await service.answer({ method: "GET", path: "/v1/consent", status: 500 });
    if (device === "tv") {
      await tv.expectFocus(HERO);
      await tv.press("left", "up", "up", "select");
      await tv.expectFocus("tv.TvAccount.profile");
      await tv.press("select");
      await tv.expectFocus("tv.TvProfiles.profile.1");
      await tv.press("left", "select");
      await tv.expectFocus(HERO);
      // Any sooner, it would count as a second press on the profile.
      await tv.page.waitForTimeout(800);
      await tv.press("select");
    } else {
      await phone.byId("tab-account").click();
      await phone.page.getByRole("button", { name: "Switch to Layla" }).click();
      await phone.byId("tab-home").click();
      await phone.byId("modern-hero-play").first().click();
    }
    await expectPlaying(app);
    const starts = (await service.requests()).filter(({ path }) => path.startsWith("/v1/playback/"));
    expect(starts[0]).toMatchObject({ headers: { "x-active-profile": "prf_layla" } });
    expect(starts[0]?.query).toMatchObject({ adConsent: "not-granted" });
    expect(reported).toEqual([]);

    await service.answer();
    await expectKnown({ analytics: false, advertising: false });
  });
}
