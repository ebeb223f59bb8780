/*
 * These tests run the client in a real page against a test service and check how a session lives:
 * it is renewed on a reload, after a revoked token, in two tabs and during trouble, and it clears
 * up when it ends. Each test signs in first, then changes the service's behaviour with answer
 * rules or revoked tokens, makes the page load again, and reads the service's request log or the
 * device's storage. The log keeps growing, so it is emptied just before a step whose requests are
 * to be counted. The last tests time a start that has to ask for its account.
 */
import type { Page, Request } from "@playwright/test";
import type { AnswerRule } from "../service/control/answer-rules";
import { createTestDevice } from "../service/testing/device";
import { type Application, createApplication, expect, type ServiceControls, test } from "./scenario";
import { keptBy, tracesOf } from "./traces";

/**
 * Used both to pick renewals out of the log and as the path of the rules that make them fail.
 */
const RENEWAL = "/v1/auth/refresh";

const expectLayla = (tv: Application) =>
  expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("Profile: Layla");

/**
 * Joins path and status, as in "/v1/me 200", so that one poll waits for both together. A failed
 * call to the same path doesn't satisfy it.
 */
const outcomes = async (service: ServiceControls) =>
  (await service.requests()).map(({ path, status }) => `${path} ${status}`);

/** Starts, and waits for what a start requests. */
async function startSignedIn(tv: Application, service: ServiceControls) {
  // The session comes before the page, so that the very first load already finds it.
  await service.signIn();
  await tv.open();
  await expectLayla(tv);
  for (const path of ["/v1/me", "/v1/screens/home", "/v1/me/sync/state"]) {
    await expect.poll(() => outcomes(service)).toContain(`${path} 200`);
  }
  // Callers empty the log next. A request still under way here would otherwise land among those
  // they count.
  await tv.page.waitForLoadState("networkidle");
}

test("a viewer stays signed in, with one renewal before anything else", async ({ tv, service }) => {
  await startSignedIn(tv, service);
  await service.forgetRequests();
  await tv.page.reload();

  await expect.poll(() => outcomes(service)).toContain("/v1/me 200");
  await expectLayla(tv);
  // Content requests are left out of both checks below, so they may carry a token or not.
  const requests = (await service.requests()).filter(({ path }) => !path.startsWith("/v1/content/"));
  const renewed = requests.findIndex(({ path }) => path === RENEWAL);
  // A missing renewal would give -1 and let this pass, but the last check would then compare with
  // a list that holds undefined, and fail.
  expect(requests.findIndex(({ path }) => path === "/v1/me")).toBeGreaterThan(renewed);
  const outside = requests.filter(({ headers }) => !headers.authorization?.startsWith("Bearer "));
  // The renewal has to be the single request without a bearer token. A second renewal of that
  // kind, or a call sent before the token is there, makes the list longer.
  expect(outside).toEqual([requests[renewed]]);
});

test("calls that a revoked token fails are repeated once each, after one renewal", async ({
  tv,
  service,
}) => {
  await startSignedIn(tv, service);
  await service.revokeAccessTokens();
  // Emptied before the connection drops, so that the first status logged for each path is the one
  // that the revoked token gets.
  await service.forgetRequests();
  // Every screen loads again when the connection comes back.
  await tv.page.context().setOffline(true);
  // Without this wait the connection could be back before the client has noticed the loss, and
  // nothing would load again.
  await expect(tv.byId("tv.Frame.offline")).toBeVisible();
  await tv.page.context().setOffline(false);

  const statusesOf = async (wanted: string) =>
    (await service.requests()).filter(({ path }) => path === wanted).map(({ status }) => status);
  for (const path of ["/v1/screens/home", "/v1/me/sync/state"]) {
    await expect.poll(() => statusesOf(path)).toContain(200);
    const [first, ...later] = await statusesOf(path);
    // The Set folds later successes together: 401, 200, 200 becomes [401, 200] and passes, while
    // 401, 401, 200 becomes [401, 401, 200] and fails.
    expect([first, ...new Set(later)]).toEqual([401, 200]);
  }
  // Both paths failed with 401, yet they have to share a single renewal.
  expect(await statusesOf(RENEWAL)).toEqual([200]);
});

/** Waits until a request that the page makes from now on succeeds: the service's log doesn't tell one tab from another. */
function successIn(page: Page) {
  // Requests are recognised by identity, so a late response to one sent before this call doesn't
  // count.
  const requests = new Set<Request>();
  page.on("request", (request) => requests.add(request));
  // A 401 isn't ok, so a call that fails first is waited for until its repetition succeeds.
  return (path: string) =>
    page.waitForResponse(
      (response) =>
        requests.has(response.request()) && new URL(response.url()).pathname === path && response.ok(),
    );
}

for (const device of ["tv", "phone"] as const) {
  test(`two tabs of a browser stay signed in while both renew the session, on a ${device}`, async ({
    tv,
    phone,
    service,
  }) => {
    // Two applications run side by side.
    test.slow();
    const first = { tv, phone }[device];
    await service.signIn();
    await first.open("/live");
    // A page of the same browser context shares its localStorage with the first, which makes the
    // two compete for one session.
    const second = createApplication(await first.page.context().newPage(), service, device);
    await second.open("/live");
    // JSON.parse turns null into null but throws on undefined, so a missing entry comes back as
    // null and fails the comparison below.
    const account = (tab: Application) => tab.page.evaluate(() => JSON.parse(localStorage["app.me"] ?? null));
    // Taking turns makes each tab go on after the other has renewed, so a tab that held on to an
    // outdated session would show it in its second turn.
    for (const tab of [first, second, first, second]) {
      await service.revokeAccessTokens();
      // The waits are set up before the tab changes, since a response that arrives earlier would
      // be missed.
      const responses = ["/v1/me", "/v1/me/reminders", "/v1/me/sync/state"].map(successIn(tab.page));
      // Hiding and showing the tab is what makes it request its data again, now with a revoked
      // token.
      await tab.setVisibility("hidden");
      await tab.setVisibility("visible");
      await Promise.all(responses);
      expect(await account(tab)).toMatchObject({ signedIn: true });
    }
  });
}

for (const { device, path } of [
  { device: "tv", path: "/account" },
  { device: "phone", path: "/account/my-stuff" },
] as const) {
  test(`a sign-in service in trouble is spared until the viewer tries again, on a ${device}`, async ({
    tv,
    phone,
    service,
  }) => {
    const app = { tv, phone }[device];
    await service.signIn();
    // Set after signing in, so the device holds a session that it can't renew.
    await service.answer({ path: "/v1/auth/*", status: 503 });
    await app.open(path);
    const renewedAt = async () =>
      (await service.requests())
        .filter((request) => request.path === RENEWAL)
        .map(({ at }) => Date.parse(at));
    // The count has to be exactly five when polled; the automatic attempts need several seconds to
    // get there, hence the longer timeout.
    await expect.poll(async () => (await renewedAt()).length, { timeout: 20_000 }).toBe(5);
    const [first = 0, , , , fifth = 0] = await renewedAt();
    // Five requests in quick succession would fail here: together they have to span more than
    // three seconds.
    expect(fifth - first).toBeGreaterThan(3000);
    const tryAgain = app.page.getByRole("button", { name: "Try again", exact: true });
    await expect(tryAgain).toBeVisible();
    // Without a rule, this lifts the 503 set above, so the next renewal can succeed.
    await service.answer();
    await tryAgain.click();
    // The next renewal is due four seconds after the fifth.
    await expect.poll(() => outcomes(service), { timeout: 2500 }).toContain(`${RENEWAL} 200`);
    await expect(tryAgain).toHaveCount(0);
  });
}

test("the refresh token is sent to the service alone", async ({ tv, service }) => {
  const traces = tracesOf(tv.page);
  // Reloads the page and returns the refresh token that this reload's renewal sent. On the way it
  // adds what the page keeps, and its markup, to the traces. The log is emptied first, or find
  // would return the renewal of an earlier load.
  const restart = async () => {
    await service.forgetRequests();
    await tv.page.reload();
    const renewed = async () => (await service.requests()).find(({ path }) => path === RENEWAL)?.body;
    await expect.poll(renewed).toHaveProperty("refreshToken");
    await expectLayla(tv);
    traces.push(...(await keptBy(tv.page)), await tv.page.content());
    return ((await renewed()) as { refreshToken: string }).refreshToken;
  };

  await startSignedIn(tv, service);
  const first = await restart();
  // The second renewal fails, and restart still expects Layla's home. The token it sends is a
  // different one, because the first renewal replaced it, so both are searched for.
  await service.answer({ path: RENEWAL, status: 500 });
  const second = await restart();
  expect(first).not.toBe(second);
  // Filtering instead of counting makes a failure print the texts that hold a token.
  expect(traces.filter((text) => text.includes(first) || text.includes(second))).toEqual([]);
});

// Both endings run through the same test and differ in what may stay: signing out removes even the
// choice of tracks, while a session that the service ends leaves it.
for (const { who, left, end } of [
  {
    who: "a viewer who signs out",
    left: [],
    async end(phone: Application) {
      await phone.byId("tab-account").click();
      await phone.byId("account-sign-out").click();
    },
  },
  {
    who: "a viewer whose session the service ends",
    // Whoever needs subtitles isn't to choose them again.
    left: ["player.tracks.prf_layla"],
    async end(phone: Application, service: ServiceControls) {
      // The refusal has to be in place before the tokens are revoked, or the client could renew in
      // between and stay signed in.
      await service.answer({ path: RENEWAL, status: 401 });
      await service.revokeAccessTokens();
      await phone.setVisibility("hidden");
      await phone.setVisibility("visible");
    },
  },
]) {
  test(`${who} leaves no list of theirs on the device`, async ({ phone, service }) => {
    // Looks at keys, not values: a key that contains a profile's id counts as something of theirs.
    const ofProfiles = () =>
      phone.page.evaluate(() => Object.keys(localStorage).filter((key) => key.includes("prf_")));
    // Runs before the page's own scripts, so the stored choice is there from the first load.
    await phone.page.addInitScript(() => {
      localStorage["player.tracks.prf_layla"] = JSON.stringify({ text: "text-en" });
    });
    await service.signIn();
    await phone.open();
    await phone.page.getByRole("button", { name: "The Quiet Ward" }).first().click();
    await phone.byId("my-list-off").click();
    await phone.byId("title-back").click();
    await expect.poll(() => outcomes(service)).toContain("/v1/me/sync/results 200");
    // Shows that there is something to remove; otherwise the last check could pass on a device
    // that never kept a list.
    expect(await ofProfiles()).toContain("local-first.prf_layla.model");
    await end(phone, service);
    // Polled, because neither ending waits for the storage to be cleared.
    await expect.poll(ofProfiles).toEqual(left);
  });
}

test("a child's screens go when the service ends the session", async ({ tv, service }) => {
  await service.signIn("prf_noor");
  await tv.open();
  await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("Profile: Noor");
  // With renewal refused first and the tokens revoked next, the calls made on coming back online
  // fail for good, which ends the session.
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
  // The parent acts from a device of its own, so the television can learn of the block only
  // through the service.
  const parent = createTestDevice(service.apiUrl, { deviceId: "parent" });
  await parent.signIn();
  const { items } = await parent.getTrending();
  // Picks a title marked as fit for children, with a rank of at most 1 (a missing rank counts as
  // 0), so that the block is what keeps it away and not its rating.
  const blocked = items.find(
    (item) => item.kind === "title" && item.kidsSafe && (item.maturityRank ?? 0) <= 1,
  )?.id;
  await parent.updateProfile("prf_noor", { kids: { blockedTitleIds: [blocked] } });
  await service.signIn("prf_noor");
  await tv.open();
  await expect(tv.byId("tv.TvHome.navItem.0")).toHaveAccessibleName("Profile: Noor");
  const rules = () => tv.page.evaluate(() => localStorage.getItem("session.policies"));
  // The service may fail only after the rules have reached storage, since the device has nothing
  // else to go by then.
  await expect.poll(rules).toContain(blocked);

  await service.answer({ path: "*", status: 503 });
  await tv.open(`/title/${blocked}`);
  await expect(tv.byId("tv-title-unavailable")).toBeVisible();
  await tv.open(`/play/${blocked}`);
  await expect(tv.byId("tv-player")).toBeVisible();
  // A count of zero is true at once, so a video first gets three seconds in which it could appear.
  await tv.page.waitForTimeout(3000);
  await expect(tv.page.locator("video")).toHaveCount(0);
});

/**
 * One way for the account request to go wrong. The test adds the path to the rule and puts "when"
 * at the end of its title.
 */
interface Start {
  when: string;
  rule: Partial<AnswerRule>;
  /** How often the account is requested before its viewer counts as a guest. */
  requests: number;
  /** Upper limit for the sum of the waits between requests. */
  waitsMs: number;
}

/**
 * A retry-after of 1 s is obeyed: three requests with two waits make 2000 ms. With 3 s or 60 s the
 * start gives up after one request, so no wait counts. The slow case counts the 3000 ms that its
 * only answer takes.
 */
const STARTS: readonly Start[] = [
  { when: "refuses", rule: { status: 0 }, requests: 3, waitsMs: 750 },
  { when: "is slow", rule: { delayMs: 3000 }, requests: 1, waitsMs: 3000 },
  { when: "is overloaded", rule: { status: 503 }, requests: 3, waitsMs: 750 },
  {
    when: "wants a short wait",
    rule: { status: 429, headers: { "retry-after": "1" } },
    requests: 3,
    waitsMs: 2000,
  },
  {
    when: "wants a long wait",
    rule: { status: 503, headers: { "retry-after": "3" } },
    requests: 1,
    waitsMs: 0,
  },
  {
    when: "wants a minute",
    rule: { status: 503, headers: { "retry-after": "60" } },
    requests: 1,
    waitsMs: 0,
  },
  { when: "sends something else", rule: { status: 200, body: "<html>" }, requests: 1, waitsMs: 0 },
];

/** Allowance for a busy machine. One more request that times out would add 15 s. */
const SLACK_MS = 10_000;

interface StartSeen {
  /** When the page requested the account. */
  requestedAt: number[];
  /**
   * In milliseconds of the page's own clock, and unset until the home appears.
   */
  homeAt?: number;
}

/** Watches the start from inside the page: a busy machine sees the home late, when the account is requested again. */
async function watchStart(page: Page): Promise<() => Promise<StartSeen>> {
  // The function is sent to the page as text, so it can't use values from this module. It has to
  // be registered before the page opens.
  await page.addInitScript(() => {
    const seen: StartSeen = { requestedAt: [] };
    // Taken before the replacement below, or the wrapper would call itself.
    const { fetch } = globalThis;
    globalThis.fetch = (input, init) => {
      const { pathname } = new URL(input instanceof Request ? input.url : input, location.href);
      // Once the home has been seen, further requests for the account no longer belong to the
      // start.
      if (pathname === "/v1/me" && !seen.homeAt) seen.requestedAt.push(performance.now());
      return fetch(input, init);
    };
    // Observes the document itself, because its elements may not exist yet when this runs. The
    // first sighting is kept.
    new MutationObserver(() => {
      if (document.querySelector('[data-testid="tv-tabs"]')) seen.homeAt ??= performance.now();
    }).observe(document, { childList: true, subtree: true });
    Object.assign(globalThis, { seen });
  });
  return () => page.evaluate<StartSeen>("globalThis.seen");
}

/** The device holds a session, and nothing says whose. */
async function forgetAccount(tv: Application, service: ServiceControls) {
  await service.signIn();
  // Runs on each load, ahead of the client's scripts, so the client has to ask the service who is
  // signed in.
  await tv.page.addInitScript(() => localStorage.removeItem("app.me"));
}

for (const { when, rule, requests, waitsMs } of STARTS) {
  test(`a start that has to ask whose session it holds ends while the service ${when}`, async ({
    tv,
    service,
  }) => {
    await forgetAccount(tv, service);
    await service.answer({ path: "/v1/me", ...rule });
    const seen = await watchStart(tv.page);
    await tv.open("/", { started: false });
    await tv.byId("tv-tabs").waitFor();
    const { requestedAt, homeAt = 0 } = await seen();
    expect(requestedAt).toHaveLength(requests);
    // Measured from the first request, so a slow page load doesn't count. For "refuses" the limit
    // is 750 + 10,000 = 10,750 ms.
    expect(homeAt - (requestedAt[0] ?? 0)).toBeLessThan(waitsMs + SLACK_MS);
  });
}

test("a start that has to ask whose session it holds gives a silent service three times 15 s", async ({
  tv,
  service,
}) => {
  await forgetAccount(tv, service);
  await service.answer({ path: "/v1/me", silent: true });
  const seen = await watchStart(tv.page);
  // Installed before the page opens, so that the client's timeouts run on the clock that the loop
  // moves.
  await tv.page.clock.install();
  await tv.open("/", { started: false });
  // Each round waits for its request before moving the clock, since only then is that request's
  // timeout running. After the third the start stops asking and shows the home.
  for (const requests of [1, 2, 3]) {
    await expect.poll(async () => (await seen()).requestedAt).toHaveLength(requests);
    await expect(tv.byId("session-pending")).toBeAttached();
    await tv.page.clock.fastForward(15_000);
  }
  await expect(tv.byId("tv-tabs")).toBeVisible();
});
