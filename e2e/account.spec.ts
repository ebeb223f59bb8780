import { ids } from "../content/ids";
import { createTestDevice } from "../service/testing/device";
import { expectPlaying } from "./picture";
import { type Application, createApplication, expect, type ServiceControls, test } from "./scenario";

const control = (target: string) => `tv.TvAccount.${target}`;
const privacy = (target: string) => `tv.TvPrivacy.${target}`;
const FILM = `/title/${ids.title("last-dhow")}`;

const stored = (app: Application, key: string) =>
  app.page.evaluate((name) => localStorage.getItem(name), key);

test("a television's account: privacy, language and the way out", async ({ tv, service }) => {
  test.slow();
  await service.signIn();
  await tv.open("/account");
  await tv.expectFocus(control("profile"));
  await expect(tv.byId(control("profile"))).toHaveAccessibleName("Switch profile, Layla");
  await tv.press("down", "right");
  await tv.expectFocus(control("locale.1"));
  await tv.press("down");
  await tv.expectFocus(control("privacy"));

  await tv.press("select");
  await tv.expectFocus(privacy("analytics"));
  await tv.press("select", "down", "down");
  await tv.expectFocus(privacy("save"));
  await tv.press("select");
  await tv.expectFocus(control("privacy"));
  const saved = (await service.requests()).filter(
    ({ method, path }) => method === "PUT" && path === "/v1/consent",
  );
  const choices = { analytics: true, advertising: false };
  expect(saved).toMatchObject([{ status: 200, body: { choices, source: "settings" } }]);
  expect(JSON.parse((await stored(tv, "consent.state")) ?? "")).toMatchObject({ choices });

  // Whatever lies above it, focus returns to the language in use.
  await tv.press("up");
  await tv.expectFocus(control("locale.0"));
  await tv.press("right", "select");
  await expect(tv.page.locator("html")).toHaveAttribute("dir", "rtl");
  expect(await stored(tv, "app.locale")).toBe("ar");
  await tv.expectFocus(control("profile"));
  await expect(tv.byId(control("profile"))).toHaveAccessibleName(/Layla/);
  await tv.press("down");
  await tv.expectFocus(control("locale.1"));
  await tv.press("down", "down", "select");
  await expect(tv.byId("tv-account")).toBeHidden();
  expect(await stored(tv, "app.me")).toBeNull();
});

test("a locked kids profile is left by its PIN alone", async ({ tv, service }) => {
  await service.signIn("prf_noor");
  await tv.open("/account");
  await expect(tv.byId(control("privacy"))).toBeVisible();
  await expect(tv.byId(control("signOut"))).toHaveCount(0);
});

test("a link to the account asks a guest to sign in first", async ({ phone }) => {
  await phone.open("/account");
  await expect(phone.screen("SignIn")).toBeVisible();
  // Which Back then leads to.
  await expect(phone.byId("tab-home")).toHaveAttribute("aria-selected", "true");
});

test("Arabic lines read from the right, also those that begin with a Latin name", async ({
  phone,
  service,
}) => {
  await service.signIn();
  await phone.open("/account", { locale: "ar" });
  for (const line of [/Full HD.*الشاشات/, /Android.*اليوم/])
    expect(await phone.page.getByText(line).evaluate((text) => text.matches(":dir(rtl)"))).toBe(true);
});

test("a device that is signed out from another ends its session", async ({ phone, service, browser }) => {
  test.slow();
  const context = await browser.newContext({ permissions: ["local-network-access"] });
  await service.setClock(context);
  const other = createApplication(await context.newPage(), service, "tv");
  await service.signIn();
  await other.open("/account");
  await other.expectFocus(control("profile"));
  await service.signIn();
  await phone.open("/account");
  const count = phone.byId("account-devices-count");
  await expect(count).toHaveText("2 devices signed in");
  await phone.page.getByRole("button", { name: "Sign out Android TV" }).click();
  await phone.page.getByRole("alertdialog").getByText("Sign out", { exact: true }).click();
  await expect(count).toHaveText("1 device signed in");
  // The television's page is still open, and ends with the first request that is refused.
  await other.press("select");
  await expect(other.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("My account");
  await context.close();

  // Now this phone itself, while its page stays open.
  const third = createTestDevice(service.apiUrl, { deviceId: "third" });
  await third.signIn();
  const { items } = await third.listDevices();
  for (const { id, name } of items) if (name === "Android phone") await third.removeDevice(id);
  await phone.byId("tab-home").click();
  await phone.byId("tab-account").click();
  await expect(phone.byId("screen-account")).toHaveCount(0);
  await expect(phone.byId("tab-home")).toHaveAttribute("aria-selected", "true");
});

/** Opens the film and plays it. Returns the consent to personal ads that its start request named. */
async function play(phone: Application, service: ServiceControls) {
  await phone.open(FILM);
  await service.forgetRequests();
  await phone.byId("title-primary").click();
  await expectPlaying(phone);
  const start = (await service.requests()).find(
    ({ path, method }) => method === "POST" && /playback/.test(path),
  );
  return start?.query.adConsent;
}

test("once consent is withdrawn, nothing is reported and ads aren't personal", async ({ phone, service }) => {
  test.slow();
  const device = createTestDevice(service.apiUrl, { deviceId: "other" });
  await device.signIn();
  const choices = { analytics: true, advertising: true };
  await device.putConsent({ choices, textVersion: 1, platform: "android", source: "settings" });
  const reported: string[] = [];
  phone.page.on("console", (message) => {
    if (message.text().startsWith("[analytics:capture]")) reported.push(message.text());
  });
  await service.signIn();
  await phone.open("/privacy");
  await expect(phone.byId("consent-advertising")).toBeChecked();
  expect(await play(phone, service)).toBe("granted");
  await expect.poll(() => reported.length).toBeGreaterThan(0);

  await phone.open("/privacy");
  await phone.byId("consent-analytics").click();
  await phone.byId("consent-advertising").click();
  await phone.byId("privacy-save").click();
  await expect(phone.byId("privacy-screen")).toBeHidden();
  reported.length = 0;
  expect(await play(phone, service)).toBe("not-granted");
  expect(reported).toEqual([]);
});

test("settings that are still being saved outlast a change of the language", async ({ phone, service }) => {
  await service.signIn();
  await phone.open("/account", { build: { accountSections: true } });
  await service.answer({ method: "PATCH", path: "*", delayMs: 800 });
  await phone.byId("switch-autoplay-next").click();
  await phone.byId("switch-autoplay-previews").click();
  await phone.byId("quality-data-saver").click();
  await phone.byId("switch-notify-offers").click();
  await phone.byId("lang-ar").click();
  await expect(phone.page.locator("html")).toHaveAttribute("dir", "rtl");
  await expect(phone.byId("switch-autoplay-next")).not.toBeChecked();
  await expect(phone.byId("switch-autoplay-previews")).not.toBeChecked();
  await expect(phone.byId("switch-notify-offers")).toBeChecked();
});
