import type { Page } from "@playwright/test";
import { ids } from "../content/ids";
import type { AnswerRule } from "../service/control/answer-rules";
import { createTestDevice } from "../service/testing/device";
import { expectPlaying } from "./picture";
import { type Application, expect, type ServiceControls, test } from "./scenario";

interface Situation {
  name: string;
  rule: Partial<AnswerRule>;
  /** Viewers are told, and see what the device has. */
  isOutage?: boolean;
}

const SITUATIONS: readonly Situation[] = [
  { name: "is a second late", rule: { path: "/v1/*", delayMs: 1000 } },
  { name: "is three seconds late", rule: { path: "/v1/*", delayMs: 3000 } },
  { name: "has one silent endpoint", rule: { path: "/v1/matches", silent: true } },
  { name: "is silent", rule: { path: "/v1/*", silent: true }, isOutage: true },
  { name: "refuses everything", rule: { path: "/v1/*", status: 503 }, isOutage: true },
];

const NOTICES = ["tv.Frame.offline", "offline-banner", "recovered-banner"];
const OWN_ROWS = ["Continue watching", "My list"];

/** Notes, from the next load on, which notices appear and which of the viewer's own rows go away. */
const watchHome = (page: Page) =>
  page.addInitScript(
    ([notices = [], rows = []]) => {
      const seen = new Set<string>();
      const events = new Set<string>();
      Object.assign(window, { homeEvents: events });
      const isShown = (id: string) => document.querySelector(`[data-testid="${id}"]`) !== null;
      new MutationObserver(() => {
        for (const id of notices) if (isShown(id)) events.add(id);
        const text = document.body?.textContent ?? "";
        for (const row of rows) {
          if (text.includes(row)) seen.add(row);
          else if (seen.has(row)) events.add(`${row} went away`);
        }
      }).observe(document, { childList: true, subtree: true });
    },
    [NOTICES, OWN_ROWS],
  );

const homeEvents = (page: Page): Promise<string[]> =>
  page.evaluate(() => [...(window as unknown as { homeEvents: Set<string> }).homeEvents]);

for (const device of ["tv", "phone"] as const) {
  for (const { name, rule, isOutage = false } of SITUATIONS) {
    test(`the home of a ${device} is whole and calm while the service ${name}`, async ({
      service,
      tv,
      phone,
    }) => {
      const app = { tv, phone }[device];
      const other = createTestDevice(service.apiUrl);
      await other.signIn();
      await other.addToMyList(ids.title("pearl-ledger"));
      const { sessionId } = await other.startPlayback(ids.title("last-dhow"));
      await other.stopSession(sessionId, 900);
      await service.signIn();
      await service.answer(rule);
      await watchHome(app.page);
      await app.open();
      await expect(app.page.getByText("Top 10").first()).toBeVisible();
      if (device === "tv") await tv.expectFocus("tv.TvHome.heroPlay");

      if (isOutage) {
        await expect.poll(() => homeEvents(app.page)).toEqual(device === "tv" ? [NOTICES[0]] : []);
        return;
      }
      await expect(app.page.locator('[data-testid$="-loading"]')).toHaveCount(0);
      for (const row of OWN_ROWS) await expect(app.page.getByText(row, { exact: true })).toBeAttached();
      expect(await homeEvents(app.page)).toEqual([]);
    });
  }
}

for (const { what, fail } of [
  {
    what: "one connection that fails",
    fail: ({ page }: Application) =>
      page.route("**/v1/titles/*", (route) => route.abort("connectionreset"), { times: 1 }),
  },
  {
    what: "a renewal that fails while the session still has a valid token",
    fail: (_: Application, service: ServiceControls) =>
      service.answer({ path: "/v1/auth/refresh", status: 503 }),
  },
]) {
  test(`a phone isn't told of ${what}`, async ({ phone, service }) => {
    await service.change({ accessTokenSec: 29 });
    await service.signIn();
    await watchHome(phone.page);
    await phone.open();
    await expect(phone.page.getByText("Top 10")).toBeVisible();
    await expect(phone.page.locator('[data-testid$="-loading"]')).toHaveCount(0);
    await fail(phone, service);
    await phone
      .byId(`card-${ids.title("pearl-ledger")}`)
      .first()
      .click();
    await expect(phone.screen("Title").getByText("More like this")).toBeAttached();
    await phone.page.goBack();
    await phone.byId("tab-search").click();
    await expect(phone.byId("search-field")).toBeVisible();
    expect(await homeEvents(phone.page)).not.toContain("recovered-banner");
  });
}

test("a phone isn't told of a status that is late because other responses were lost", async ({
  phone,
  service,
}) => {
  await service.signIn();
  await watchHome(phone.page);
  await phone.open();
  await expect(phone.page.getByText("Top 10")).toBeVisible();
  await expect(phone.page.locator('[data-testid$="-loading"]')).toHaveCount(0);
  await service.answer({ path: "/v1/status", delayMs: 3000 }, { path: "/v1/*", silent: true });
  await phone
    .byId(`card-${ids.title("pearl-ledger")}`)
    .first()
    .click();
  await phone.page.waitForTimeout(7000);
  expect(await homeEvents(phone.page)).not.toContain("recovered-banner");
});

/** What only the service's start brings. */
const ONLY_SERVED = {
  tv: { film: "tv.TvPlayer.captionTrack.0", channel: "player-start-over" },
  phone: { film: "player-tracks", channel: "player-start-over" },
} as const;

async function playFilm({ page }: Application) {
  await page.getByRole("button", { name: "Play", exact: true }).click();
}

for (const device of ["tv", "phone"] as const) {
  for (const { name, rule, isOutage = false } of SITUATIONS.filter(({ rule }) => rule.path === "/v1/*")) {
    test(`a ${device} plays ${isOutage ? "by itself" : "with all that belongs to it"} while the service ${name}`, async ({
      service,
      tv,
      phone,
    }) => {
      const app = { tv, phone }[device];
      await service.signIn();
      await app.open(`/title/${ids.title("last-dhow")}`);
      await expect(app.page.getByRole("button", { name: "Play", exact: true })).toBeVisible();
      await service.answer(rule);
      await playFilm(app);
      await expectPlaying(app);
      if (isOutage) return;
      await expect(app.byId(ONLY_SERVED[device].film)).toBeAttached();

      await app.open(`/live/${ids.channel("sahil")}`);
      await expect(app.byId(ONLY_SERVED[device].channel)).toBeAttached();
      await expectPlaying(app);
    });
  }
}

test("who may not watch as a guest is told of a refusal that was slow, and keeps what they typed", async ({
  phone,
  service,
}) => {
  await phone.open("/", { build: { guestModeEnabled: false } });
  await phone.byId("signin-identifier").fill("mona@example.com");
  const late = { delayMs: 5500 };
  await service.answer(
    { path: "/v1/auth/code", status: 429, body: { code: "RATE_LIMITED" }, ...late },
    { path: "/v1/*", ...late },
  );
  await phone.byId("signin-continue").click();
  await expect(phone.byId("signin-unavailable")).toBeVisible();
  await expect(phone.byId("signin-error")).toBeVisible();
  await expect(phone.byId("signin-identifier")).toHaveValue("mona@example.com");
  await phone.byId("signin-mode-phone").click();
  await expect(phone.byId("signin-dial-code")).toBeVisible();
});
