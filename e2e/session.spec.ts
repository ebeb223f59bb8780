import type { Page } from "@playwright/test";
import type { AnswerRule } from "../service/control/answer-rules";
import { createTestDevice } from "../service/testing/device";
import { type Application, expect, type ServiceControls, test } from "./scenario";

const RENEWAL = "/v1/auth/refresh";

const expectLayla = (tv: Application) =>
  expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("Profile: Layla");

async function startSignedIn(tv: Application, service: ServiceControls) {
  await service.signIn();
  await tv.open();
  await expectLayla(tv);
}

test("a viewer stays signed in, with one renewal before anything else", async ({ tv, service }) => {
  await startSignedIn(tv, service);
  await service.forgetRequests();
  await tv.page.reload();

  const outcomes = async () => (await service.requests()).map(({ path, status }) => `${path} ${status}`);
  await expect.poll(outcomes).toContain("/v1/me 200");
  await expectLayla(tv);
  const requests = (await service.requests()).filter(({ path }) => !path.startsWith("/v1/content/"));
  const renewed = requests.findIndex(({ path }) => path === RENEWAL);
  expect(requests.findIndex(({ path }) => path === "/v1/me")).toBeGreaterThan(renewed);
  const outside = requests.filter(({ headers }) => !headers.authorization?.startsWith("Bearer "));
  expect(outside).toEqual([requests[renewed]]);
});

test("calls that a revoked token fails are repeated once each, after one renewal", async ({
  tv,
  service,
}) => {
  await startSignedIn(tv, service);
  await tv.page.waitForLoadState("networkidle");
  await service.revokeAccessTokens();
  await service.forgetRequests();
  // Every screen loads again when the connection comes back.
  await tv.page.context().setOffline(true);
  await expect(tv.byId("tv.Frame.offline")).toBeVisible();
  await tv.page.context().setOffline(false);

  const statusesOf = async (wanted: string) =>
    (await service.requests()).filter(({ path }) => path === wanted).map(({ status }) => status);
  for (const path of ["/v1/screens/home", "/v1/me/sync/state"]) {
    await expect.poll(() => statusesOf(path)).toContain(200);
    const [first, ...later] = await statusesOf(path);
    expect([first, ...new Set(later)]).toEqual([401, 200]);
  }
  expect(await statusesOf(RENEWAL)).toEqual([200]);
});

test("the refresh token is told to the service alone", async ({ tv, service }) => {
  const told: string[] = [];
  tv.page.on("console", (message) => void told.push(message.text()));
  tv.page.on("pageerror", (error) => void told.push(String(error.stack)));
  tv.page.on("request", (request) => void told.push(request.url()));
  const restart = async () => {
    await service.forgetRequests();
    await tv.page.reload();
    const renewed = async () => (await service.requests()).find(({ path }) => path === RENEWAL)?.body;
    await expect.poll(renewed).toHaveProperty("refreshToken");
    await expectLayla(tv);
    const page = await tv.page.evaluate(() => [
      ...Object.values(localStorage),
      ...Object.values(sessionStorage),
      location.href,
      document.documentElement.outerHTML,
    ]);
    told.push(...page);
    return ((await renewed()) as { refreshToken: string }).refreshToken;
  };

  await startSignedIn(tv, service);
  const first = await restart();
  await service.answer({ path: RENEWAL, status: 500 });
  const second = await restart();
  expect(first).not.toBe(second);
  expect(told.filter((text) => text.includes(first) || text.includes(second))).toEqual([]);
});

test("a child's screens go when the service ends the session", async ({ tv, service }) => {
  await service.signIn("prf_noor");
  await tv.open();
  await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("Profile: Noor");
  await service.answer({ path: RENEWAL, status: 401 });
  await service.revokeAccessTokens();
  await tv.page.context().setOffline(true);
  await expect(tv.byId("tv.Frame.offline")).toBeVisible();
  await tv.page.context().setOffline(false);
  await expect(tv.byId("tv.TvHome.navItem.0")).not.toHaveAccessibleName("Profile: Noor");
});

test("what a parent has blocked stays away from the child without the service too", async ({
  tv,
  service,
}) => {
  const parent = createTestDevice(service.apiUrl, { deviceId: "parent" });
  await parent.signIn();
  const { items } = await parent.getTrending();
  const blocked = items.find((item) => item.kind === "title" && item.kidsSafe && item.maturityRank <= 1)?.id;
  await parent.updateProfile("prf_noor", { kids: { blockedTitleIds: [blocked] } });
  await service.signIn("prf_noor");
  await tv.open();
  await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("Profile: Noor");
  const rules = () => tv.page.evaluate(() => localStorage.getItem("session.policies"));
  await expect.poll(rules).toContain(blocked);

  await service.answer({ path: "*", status: 503 });
  await tv.open(`/title/${blocked}`);
  await expect(tv.byId("tv-title-unavailable")).toBeVisible();
  await tv.open(`/play/${blocked}`);
  await expect(tv.byId("tv-player")).toBeVisible();
  await tv.page.waitForTimeout(3000);
  await expect(tv.page.locator("video")).toHaveCount(0);
});

interface Start {
  when: string;
  rule: Partial<AnswerRule>;
  /** How often the account is asked for before the viewer counts as a guest. */
  asks: number;
  /** What the waits between the questions add up to at most. */
  waitsMs: number;
}

const STARTS: readonly Start[] = [
  { when: "refuses", rule: { status: 0 }, asks: 3, waitsMs: 750 },
  { when: "is slow", rule: { delayMs: 3000 }, asks: 1, waitsMs: 3000 },
  { when: "is overloaded", rule: { status: 503 }, asks: 3, waitsMs: 750 },
  {
    when: "asks for a short wait",
    rule: { status: 429, headers: { "retry-after": "1" } },
    asks: 3,
    waitsMs: 2000,
  },
  {
    when: "asks for a long wait",
    rule: { status: 503, headers: { "retry-after": "3" } },
    asks: 1,
    waitsMs: 0,
  },
  { when: "asks for a minute", rule: { status: 503, headers: { "retry-after": "60" } }, asks: 1, waitsMs: 0 },
  { when: "answers something else", rule: { status: 200, body: "<html>" }, asks: 1, waitsMs: 0 },
];

/** What a busy machine may add. One more request that is waited for in vain would add 15 s. */
const SLACK_MS = 10_000;

/** When the page asked for the account. The service's log would also show what the browser itself repeats. */
function watchQuestions(page: Page): number[] {
  const askedAt: number[] = [];
  page.on("request", (request) => {
    if (new URL(request.url()).pathname === "/v1/me") askedAt.push(Date.now());
  });
  return askedAt;
}

for (const { when, rule, asks, waitsMs } of STARTS) {
  test(`a first start while the service ${when} ends on the guest's home`, async ({ tv, service }) => {
    await service.answer({ path: "*", ...rule });
    const askedAt = watchQuestions(tv.page);
    await tv.open("/", { started: false });
    await tv.byId("tv-tabs").waitFor();
    const [first = 0] = askedAt;
    expect(Date.now() - first).toBeLessThan(waitsMs + SLACK_MS);
    expect(askedAt).toHaveLength(asks);
  });
}

test("a first start while the service is silent gives it three times 15 s", async ({ tv, service }) => {
  await service.answer({ path: "*", silent: true });
  const askedAt = watchQuestions(tv.page);
  await tv.page.clock.install();
  await tv.open("/", { started: false });
  for (const asks of [1, 2, 3]) {
    await expect.poll(() => askedAt.length).toBe(asks);
    await expect(tv.byId("session-pending")).toBeAttached();
    await tv.page.clock.fastForward(15_000);
  }
  await expect(tv.byId("tv-tabs")).toBeVisible();
});
