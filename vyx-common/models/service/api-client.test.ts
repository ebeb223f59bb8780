import { describe, expect, it, vi } from "vitest";
import { type ApiClient, createApiClient } from "./api-client";
import { ApiError } from "./api-error";
import { parseRetryAfter } from "./retry-policy";
import { type ScriptedAnswer, scriptedFetch } from "./scripted-fetch.fixture";
import type { ApiClientOptions } from "./service-request";

const NOW = Date.parse("2026-03-01T12:00:00Z");

function client(script: ScriptedAnswer | readonly ScriptedAnswer[], options: Partial<ApiClientOptions> = {}) {
  const answers = Array.isArray(script) ? script : [script];
  const { fetch, requests } = scriptedFetch((_, count) => answers[Math.min(count, answers.length) - 1]);
  const outcomes: unknown[] = [];
  const waits: number[] = [];
  const api = createApiClient({
    baseUrl: "https://api.test",
    fetch,
    onNetwork: (reached, request) => outcomes.push({ reached, ...request }),
    now: () => NOW,
    random: () => 0.5,
    sleep: async (ms) => {
      waits.push(ms);
    },
    ...options,
  });
  return { api, requests, outcomes, waits };
}

const failure = (call: Promise<unknown>) =>
  call.then(
    () => expect.unreachable("the call should fail"),
    (error) => error,
  );

describe("headers", () => {
  it("carries the client's language over the caller's, and the caller's cache control and content type", async () => {
    const { api, requests } = client({ json: {} }, { locale: "ar" });
    await api.api("/a", { headers: { "Accept-Language": "fr", "Cache-Control": "max-age=1" } });
    api.setLocale("en");
    await api.api("/b", { method: "POST", body: "x", headers: { "content-type": "text/plain" } });
    await api.api("/c", { method: "POST", body: "{}" });
    expect(requests.map(({ headers }) => headers)).toEqual([
      { "accept-language": "ar", "cache-control": "max-age=1" },
      { "accept-language": "en", "cache-control": "no-cache", "content-type": "text/plain" },
      { "accept-language": "en", "cache-control": "no-cache", "content-type": "application/json" },
    ]);
  });
});

describe("repeats", () => {
  const answer = (status: number, retryAfter?: string): ScriptedAnswer => ({
    status,
    json: {},
    headers: retryAfter === undefined ? {} : { "retry-after": retryAfter },
  });
  const past = new Date(NOW - 60_000).toUTCString();

  it.each([
    { when: "an overloaded service", method: "GET", script: [answer(503)], status: 503, waits: [125, 250] },
    {
      when: "no answer",
      method: "GET",
      script: ["none", "none", answer(200)],
      status: 200,
      waits: [125, 250],
    },
    {
      when: "a short wait asked for",
      method: "GET",
      script: [answer(429, "2"), answer(200)],
      status: 200,
      waits: [2000],
    },
    {
      when: "a wait that is over",
      method: "GET",
      script: [answer(502, past), answer(200)],
      status: 200,
      waits: [125],
    },
    { when: "a long wait asked for", method: "GET", script: [answer(503, "3")], status: 503, waits: [] },
    { when: "a failure that stays", method: "GET", script: [answer(500)], status: 500, waits: [] },
    { when: "a write", method: "put", script: [answer(503)], status: 503, waits: [] },
  ] as const)(
    "$when: $method ends with $status after waits of $waits",
    async ({ method, script, status, waits }) => {
      const run = client(script);
      await run.api.api("/x", { method }).catch(() => {});
      expect(run.waits).toEqual(waits);
      expect(run.requests).toHaveLength(waits.length + 1);
      expect(run.outcomes).toEqual([{ reached: true, method: method.toUpperCase(), path: "/x", status }]);
    },
  );

  it("follows the usual policy where the caller's leaves a setting undefined", async () => {
    const run = client(answer(503), { retry: { retries: undefined, baseMs: undefined, capMs: undefined } });
    await run.api.api("/x").catch(() => {});
    expect(run.waits).toEqual([125, 250]);
  });

  it("gives each attempt 15 s, and requests the status once, for 2 s", async () => {
    vi.useFakeTimers();
    try {
      const { api, requests, outcomes } = client("silence");
      const title = failure(api.getTitle("t1"));
      await vi.advanceTimersByTimeAsync(44_999);
      expect(requests).toHaveLength(3);
      expect(outcomes).toEqual([]);
      await vi.advanceTimersByTimeAsync(1);
      expect(await title).toMatchObject({ status: 0, code: "NETWORK" });

      const status = failure(api.getStatus());
      await vi.advanceTimersByTimeAsync(2000);
      expect(await status).toMatchObject({ status: 0, code: "NETWORK" });
      expect(requests).toHaveLength(4);
      expect(vi.getTimerCount()).toBe(0);
    } finally {
      vi.useRealTimers();
    }
  });
});

it("takes a response that came in time, however late a busy thread gets to it", async () => {
  const handled = () =>
    new Promise<ScriptedAnswer>((resolve) => setImmediate(resolve, { json: { capabilities: {} } }));
  const { fetch } = scriptedFetch(handled);
  const { api } = client([], { fetch });
  // From here on, timers that are due come before the response.
  await new Promise((resolve) => setImmediate(resolve));
  const answer = api.getStatus(undefined, 20);
  const busyUntil = performance.now() + 50;
  while (performance.now() < busyUntil);
  await expect(answer).resolves.toEqual({ capabilities: {} });
});

describe("a caller's cancel", () => {
  it.each(["before the call", "during an attempt"])(
    "%s passes through and is not reported",
    async (moment) => {
      const { api, outcomes } = client("silence");
      const controller = new AbortController();
      if (moment === "before the call") controller.abort();
      const call = failure(api.getMe(controller.signal));
      controller.abort();
      expect(await call).toMatchObject({ name: "AbortError" });
      expect(outcomes).toEqual([]);
    },
  );

  it("between two attempts leaves the last failure standing", async () => {
    const controller = new AbortController();
    const { api, requests, outcomes } = client({ status: 503 }, { sleep: async () => controller.abort() });
    expect(await failure(api.getMe(controller.signal))).toMatchObject({ status: 503 });
    expect(requests).toHaveLength(1);
    expect(outcomes).toHaveLength(1);
  });
});

describe("answers", () => {
  it("reads a failure's code, details and wait", async () => {
    const error = { code: "PIN_LOCKED", supportCode: "S-1", details: { attemptsLeft: 0 }, id: "e1" };
    const { api } = client({ status: 423, json: { error }, headers: { "retry-after": "90" } });
    const caught = await failure(api.setActiveProfile("p1", "0000"));
    expect(caught).toEqual(new ApiError(423, "PIN_LOCKED", "S-1", { attemptsLeft: 0 }, "e1", 90_000));
    expect(caught.message).toBe("423 PIN_LOCKED");
  });

  it.each([{ text: "" }, { text: "<html>" }, { json: null }, { json: { error: "down" } }])(
    "calls a failure that says nothing INTERNAL: %o",
    async (body) => {
      const { api } = client({ status: 500, ...body });
      expect(await failure(api.getMe())).toMatchObject({ message: "500 INTERNAL", details: undefined });
    },
  );

  it("gives nothing for an empty answer, and the parse failure for a broken one", async () => {
    expect(await client({ status: 204 }).api.logout()).toBeUndefined();
    const me = { signedIn: true, profiles: [], activeProfile: null };
    expect(await client({ json: { ...me, session: { accessToken: "a" } } }).api.getMe()).toEqual(me);
    const broken = client({ text: "<html>" });
    expect(await failure(broken.api.getMe())).toBeInstanceOf(SyntaxError);
    expect(broken.outcomes).toMatchObject([{ reached: true, status: 200 }]);
  });

  it("fails before any request without a base URL", async () => {
    const { api, requests, outcomes } = client({ json: {} }, { baseUrl: "" });
    expect(await failure(api.search({ q: "a" }))).toMatchObject({ status: 0, code: "NETWORK" });
    expect(requests).toEqual([]);
    expect(outcomes).toEqual([{ reached: false, method: "GET", path: "/search?q=a" }]);
  });

  it("hands on a request that the session refused, unrepeated and unreported", async () => {
    const refusal = new ApiError(409, "PROFILE_CHANGED");
    const { api, outcomes, waits } = client("none", { fetch: () => Promise.reject(refusal) });
    expect(await failure(api.getSyncState(undefined, "p1"))).toBe(refusal);
    expect([outcomes, waits]).toEqual([[], []]);
  });
});

describe("parseRetryAfter", () => {
  it.each([
    ["3", 3000],
    [" 0 ", 0],
    [new Date(NOW + 5000).toUTCString(), 5000],
    [new Date(NOW - 5000).toUTCString(), 0],
    ["soon", undefined],
    ["  ", undefined],
    [null, undefined],
  ])("%j is %s", (value, ms) => {
    expect(parseRetryAfter(value, NOW)).toBe(ms);
  });
});

describe("operations", () => {
  const fields = {
    firstName: "Sara",
    password: "a long one",
    country: "AE",
    consents: { terms: true, marketing: false },
    ageConfirmed: true,
  };
  const cases: [request: string, call: (api: ApiClient) => Promise<unknown>, body?: unknown][] = [
    ["GET /screens/home?platform=androidtv", (api) => api.getScreen("home", { platform: "androidtv" })],
    [
      "GET /screens/home?audience=kids-0-4&maxMaturityRank=0&platform=android&v=7",
      (api) => api.getScreen("home", { v: 7, platform: "android", maxMaturityRank: 0, audience: "kids-0-4" }),
    ],
    ["GET /screens/home", (api) => api.getScreen("home", {})],
    [
      "GET /me/rows/my-list?limit=20",
      (api) => api.getPersonalRow("my-list", undefined, { limit: 20, sort: "added" }),
    ],
    [
      "GET /me/rows/because%3At1?sort=name",
      (api) => api.getPersonalRow("because:t1", undefined, { sort: "name" }),
    ],
    ["DELETE /me/rows/continue/items/a%2Fb", (api) => api.removeRowItem("continue", "a/b")],
    ["PUT /me/rows/continue/items/t1", (api) => api.restoreRowItem("continue", "t1", { at: 5 }), { at: 5 }],
    ["PUT /me/rows/my-list/items/t1", (api) => api.restoreRowItem("my-list", "t1", { at: 5 })],
    ["GET /matches", (api) => api.getMatches({ view: "schedule" })],
    [
      "GET /matches?date=2026-03-01&view=results",
      (api) => api.getMatches({ date: "2026-03-01", view: "results" }),
    ],
    [
      "POST /auth/code",
      (api) => api.requestCode("a@b.c", "token", ""),
      { identifier: "a@b.c", captchaToken: "token" },
    ],
    ["POST /auth/account", (api) => api.createAccount("c1", fields), { challengeId: "c1", ...fields }],
    ["POST /auth/logout", (api) => api.logout()],
    ["PUT /me/active-profile", (api) => api.setActiveProfile("p1"), { profileId: "p1" }],
    ["PUT /me/active-profile", (api) => api.setActiveProfile("p1", "1234"), { profileId: "p1", pin: "1234" }],
    [
      "POST /playback/t1?platform=android_tv&ads=csai",
      (api) => api.startPlayback("t1", { ads: "csai", platform: "android_tv" }),
    ],
    ["GET /playback/live/c1?slotId=s1&ads=csai", (api) => api.startLivePlayback("c1", "s1", { ads: "csai" })],
    ["POST /playback/sessions/s1/heartbeat", (api) => api.heartbeat("s1")],
    ["POST /playback/sessions/s1/heartbeat", (api) => api.heartbeat("s1", 0), { positionSec: 0 }],
    ["DELETE /playback/sessions/s1?positionSec=0", (api) => api.stopSession("s1", 0)],
    [
      "GET /guide?from=2026-03-01T00%3A00%3A00Z&days=1",
      (api) => api.getGuide({ from: "2026-03-01T00:00:00Z", days: 1 }),
    ],
    ["GET /titles/t1/seasons/2/episodes", (api) => api.getSeasonEpisodes("t1", 2)],
    ["GET /search", (api) => api.search({ q: "  " })],
    ["GET /search?q=two+words%21&year=2020", (api) => api.search({ year: 2020, q: "two words!" })],
    ["GET /search/suggest?q=%EF%BF%BD", (api) => api.searchSuggest("\ud83d")],
    ["DELETE /me/recent-searches", (api) => api.clearRecentSearches()],
    ["DELETE /me/recent-searches?query=two%20words", (api) => api.clearRecentSearches("two words")],
    [
      "GET /consent?textVersion=1&platform=android_tv",
      (api) => api.getConsent({ textVersion: 1, platform: "android_tv" }),
    ],
    ["GET /me/sync/results?keys=a%20b,c", (api) => api.getSyncResults(["a b", "c"])],
  ];

  it.each(cases)("%s", async (request, call, body) => {
    const { api, requests } = client({ json: {} });
    await call(api).catch(() => {});
    const [sent] = requests;
    expect(`${sent?.method ?? "GET"} ${sent?.url.replace("https://api.test/v1", "")}`).toBe(request);
    expect(sent?.body).toBe(body && JSON.stringify(body));
    expect(sent?.headers["content-type"]).toBe(body && "application/json");
  });

  it("count a removal of what is gone as done, but not a position that no session takes", async () => {
    const { api } = client({ status: 404, json: { error: { code: "NOT_FOUND" } } });
    const removals = [
      api.removeRowItem("continue", "t1"),
      api.removeFromMyList("t1"),
      api.removeReminder("p1"),
      api.removeDevice("d1"),
    ];
    expect(await Promise.all(removals)).toEqual([null, null, null, null]);
    await expect(api.stopSession("s1", 60)).rejects.toMatchObject({ status: 404 });
  });

  it("names the device beside a consent, and keeps the end of a playback alive", async () => {
    const { api, requests } = client({ json: { effective: { analytics: true, personalisedAds: false } } });
    const choices = { analytics: true, advertising: false };
    await api.putConsent({ choices, textVersion: 1, platform: "android", source: "prompt", deviceId: "d1" });
    await api.stopSession("s1");
    expect(requests[0]?.headers["x-device-id"]).toBe("d1");
    expect(JSON.parse(requests[0]?.body ?? "")).toEqual({
      choices,
      textVersion: 1,
      platform: "android",
      source: "prompt",
    });
    expect(requests[1]?.keepalive).toBe(true);
  });
});
