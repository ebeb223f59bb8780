import type { Page } from "@playwright/test";
import { expect, test } from "./scenario";

interface LaunchSeen {
  name?: string | null;
  cameAt?: number;
  wentAt?: number;
}

/** Watches the launch screen from inside the page: it may be gone before a test can look. */
const watchLaunch = (page: Page) =>
  page.addInitScript(() => {
    const seen: LaunchSeen = {};
    Object.assign(globalThis, { seen });
    new MutationObserver(() => {
      const launch = document.querySelector('[data-testid="launch"]');
      if (launch) {
        seen.cameAt ??= performance.now();
        seen.name ??= launch.querySelector('[role="img"]')?.getAttribute("aria-label");
      } else if (seen.cameAt) {
        seen.wentAt ??= performance.now();
      }
    }).observe(document, { childList: true, subtree: true });
  });

/** Less than the client gives a silent service, and more than a busy machine needs. */
const UNHELD_MS = 5000;

test("the launch screen gives way to a guest's home, whatever the service does", async ({ tv, service }) => {
  await service.answer({ path: "*", silent: true });
  await watchLaunch(tv.page);
  await tv.open("/", { started: false });
  await tv.expectFocus("tv.TvHome.heroPlay");
  const seen = () => tv.page.evaluate<LaunchSeen>("globalThis.seen");
  await expect.poll(seen).toHaveProperty("wentAt");
  const { name, cameAt = 0, wentAt = 0 } = await seen();
  expect(name).toBe("Pandovira is starting");
  expect(wentAt - cameAt).toBeLessThan(UNHELD_MS);
});

test("a guest starts without waiting to hear who they are", async ({ tv, phone, service }) => {
  await service.answer({ path: "/v1/me", held: true });
  await phone.open();
  await expect(phone.byId("home-modern")).toBeVisible();
  await tv.open();
  await tv.expectFocus("tv.TvHome.heroPlay");
  await tv.press("down");
  await tv.expectFocus("tv.TvHome.railItem.0.0");

  const response = tv.page.waitForResponse("**/v1/me");
  await service.answer();
  await response;
  await tv.page.waitForTimeout(300);
  await tv.expectFocus("tv.TvHome.railItem.0.0");
});

test("a start reports its times, and waits for no slow content host", async ({ tv, service }) => {
  await service.answer({ path: "/v1/content/*", delayMs: 2 * UNHELD_MS });
  await tv.open();
  await expect(tv.byId("startup-ms")).toHaveText(/^\d+ \d+ \d+ release (budget-missed|no-budget) \d+ \d+$/);
  const [interactive, , launched, , , waited] = (await tv.byId("startup-ms").innerText())
    .split(" ")
    .map(Number);
  expect(waited).toBeLessThan(2200);
  expect(interactive).toBeLessThan((launched ?? 0) + UNHELD_MS);
});

test("the viewer's language wins over the device's", async ({ phone }) => {
  await phone.open("/", { locale: "ar" });
  await expect(phone.byId("tab-account")).toHaveText("حسابي");
  await expect(phone.page.locator("html")).toHaveAttribute("dir", "rtl");
});

test.describe("on a device that speaks Arabic", () => {
  test.use({ locale: "ar-AE" });

  test("the first start turns the layout before anything shows", async ({ phone }) => {
    await phone.page.addInitScript(() => localStorage.setItem("app.locale", "fr"));
    await phone.page.addInitScript(() => {
      localStorage["toolkit.direction"] ??= "refused free";
    });
    await phone.open("/");
    await expect(phone.page.locator("html")).toHaveAttribute("dir", "rtl");
    await expect(phone.byId("tab-account")).toHaveText("حسابي");
    expect(await phone.page.evaluate(() => localStorage.getItem("app.rtlReloadAt"))).toMatch(/^rtl \d+$/);
  });
});

test("a start with a known account requests everything in the viewer's language", async ({ tv, service }) => {
  await service.signIn();
  await tv.open();
  await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("Profile: Layla");
  await service.answer({ path: "/v1/me", silent: true });
  await tv.page.reload();
  await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("Profile: Layla");
  const languages = (await service.requests()).map(({ headers }) => headers["accept-language"]);
  expect(languages.filter((language) => language?.startsWith("ar"))).toEqual([]);
});

test("what an earlier run left broken counts as nothing", async ({ tv }) => {
  await tv.page.addInitScript(() => {
    Object.assign(localStorage, {
      "app.config": "null",
      "app.me": "7",
      "app.home": "{",
      "content.release": "{",
    });
  });
  await tv.open();
  await expect(tv.byId("tv-tabs")).toBeVisible();
});

test("a browser that refuses to keep anything still starts", async ({ tv }) => {
  await tv.page.addInitScript(() => {
    const refuse = () => {
      throw new DOMException("denied", "SecurityError");
    };
    Object.assign(Storage.prototype, { getItem: refuse, setItem: refuse, removeItem: refuse });
  });
  await tv.open("/", { started: false });
  await expect(tv.byId("tv-tabs")).toBeVisible();
});

test("responses that nobody can use harm neither this start nor the next", async ({ tv, service }) => {
  await service.signIn();
  await tv.open();
  await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("Profile: Layla");
  const hero = { id: "hero", type: "hero", title: "", items: [{ kind: "title", id: "a", name: "A" }] };
  const home = { key: "home", audience: "adult", generatedAt: "2026-03-10T18:00:00Z", sections: [hero] };
  await service.answer(
    { path: "/v1/screens/home", status: 200, body: home },
    { path: "/v1/me", status: 200, body: { signedIn: true, profiles: [null], activeProfile: null } },
    { path: "/v1/me/rows/*", status: 200, body: {} },
    { path: "/v1/matches", status: 200, body: "null" },
    { path: "/v1/live", status: 200, body: {} },
  );
  for (const answers of ["damaged", "sound"]) {
    if (answers === "sound") await service.answer();
    await tv.page.reload();
    await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("Profile: Layla");
    await expect(tv.byId("tv.TvHome.heroPlay")).toBeVisible();
  }
});

test("a start prints nothing but what the application itself reports", async ({ phone, tv }) => {
  const said: string[] = [];
  phone.page.on("console", (message) => void said.push(message.text()));
  await tv.open();
  await expect(tv.byId("tv-tabs")).toBeVisible();
  await phone.open();
  await expect(phone.byId("home-modern")).toBeVisible();
  expect(said.filter((text) => !/^\[(telemetry|analytics):/.test(text))).toEqual([]);
});

test("a build without an environment stays on its splash and says why", async ({ tv }) => {
  const said: string[] = [];
  tv.page.on("console", (message) => void said.push(message.text()));
  await tv.open("/", { build: { env: undefined }, started: false });
  await expect.poll(() => said.join()).toContain("No extra.env in the app config (app.config)");
  await expect(tv.page.locator("#splash")).toBeVisible();
  await expect(tv.byId("launch")).toHaveCount(0);
});
