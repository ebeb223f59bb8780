import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import type { SecureStore } from "../ports";
import { isAbortError } from "../service";
import { type ScriptedAnswer, type ScriptedRequest, scriptedFetch } from "../service/scripted-fetch.fixture";
import { createQueue } from "../values";
import { decodeBase64Url, type SessionChange } from "./session-change";
import { createTokenSession } from "./token-session";

const BASE = "https://api.test";

const asHeader = (change: object) => Buffer.from(JSON.stringify(change)).toString("base64url");
const signedIn = { accessToken: "a1", expiresIn: 600, refreshToken: "r1", activeProfile: "p1" };

/** A promise to be settled from outside. */
function later<Value>() {
  let give: (value: Value) => void = () => {};
  const value = new Promise<Value>((resolve) => {
    give = resolve;
  });
  return { value, give };
}

/** A secure store that writes nothing before `written` is given. */
function slowStore() {
  const written = later<void>();
  const items = new Map<string, string>();
  const secureStore: Partial<SecureStore> = {
    async set(key, value) {
      await written.value;
      items.set(key, value);
    },
    remove: async (key) => void items.delete(key),
  };
  return { written, items, secureStore };
}

interface Setting {
  stored?: Record<string, string>;
  answer?: (
    request: ScriptedRequest,
    path: string,
    count: number,
  ) => ScriptedAnswer | Promise<ScriptedAnswer>;
  secureStore?: Partial<SecureStore>;
  keepsProfile?: boolean;
  inOneTab?: (work: () => Promise<void>) => Promise<void>;
}

function start({ stored = {}, answer = () => ({ json: {} }), secureStore, ...options }: Setting = {}) {
  const items = new Map(Object.entries(stored));
  const { fetch, requests } = scriptedFetch((request, count) => answer(request, pathOf(request), count));
  const onEnded = vi.fn();
  const onRenewal = vi.fn();
  const session = createTokenSession({
    fetch,
    secureStore: {
      get: async (key) => items.get(key) ?? null,
      set: async (key, value) => void items.set(key, value),
      remove: async (key) => void items.delete(key),
      ...secureStore,
    },
    baseUrl: () => BASE,
    platform: "android_tv",
    deviceId: async () => "d1",
    now: Date.now,
    ...options,
    onEnded,
    onRenewal,
  });
  const call = (path: string, init = {}) => session.fetch(`${BASE}/v1${path}`, init);
  const paths = () => requests.map(pathOf);
  /** Returns a sign-in with `change`. */
  const take = (change: SessionChange) =>
    call(`/auth/code/verify?change=${asHeader(change)}`, { method: "POST" });
  return { session, call, take, paths, requests, stored: items, onEnded, onRenewal };
}

const pathOf = ({ url }: { url: string }) => url.replace(`${BASE}/v1`, "").replace(/\?.*/, "");

/** Sign-ins get the change they ask for (see `take`), renewals new tokens, everything else an empty record. */
function service(
  answer: (
    request: ScriptedRequest,
    path: string,
  ) => ScriptedAnswer | Promise<ScriptedAnswer> | undefined = () => undefined,
) {
  let renewals = 0;
  return (request: ScriptedRequest, path: string) => {
    const given = answer(request, path);
    if (given) return given;
    const [, change] = request.url.split("?change=");
    if (change) return { json: {}, headers: { "x-session": change } };
    if (path !== "/auth/refresh") return { json: {} };
    renewals += 1;
    return {
      json: { session: { accessToken: `new${renewals}`, expiresIn: 600, refreshToken: `r${renewals + 1}` } },
    };
  };
}

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

describe("headers", () => {
  it("names the client, the session and the profile, whatever the caller says", async () => {
    const { take, call, requests } = start({ answer: service() });
    await take({ ...signedIn, pending: "profile" });
    await call("/me", { headers: { Authorization: "Bearer stolen", "X-Device-Id": "d2" } });
    expect(requests[1]).toMatchObject({ credentials: "omit" });
    expect(requests[1]?.headers).toEqual({
      authorization: "Bearer a1",
      "x-active-profile": "p1",
      "x-auth-pending": "profile",
      "x-client-platform": "android_tv",
      "x-device-id": "d1",
    });
  });

  it("leaves requests to other hosts as they are", async () => {
    const { session, requests, stored } = start({
      stored: { "session.refresh": "r1" },
      answer: () => ({ json: { session: { refreshToken: "r9" } } }),
    });
    await session.fetch("https://api.test.evil/v1/me", { headers: { a: "b" } });
    expect(requests).toEqual([{ url: "https://api.test.evil/v1/me", headers: { a: "b" } }]);
    expect(stored.get("session.refresh")).toBe("r1");
  });
});

describe("renewal", () => {
  it("comes before the first request of a start that holds a refresh token", async () => {
    const { call, paths, requests, stored } = start({
      stored: { "session.refresh": "r1", "session.profile": "p1" },
      answer: service(),
    });
    await call("/me");
    expect(paths()).toEqual(["/auth/refresh", "/me"]);
    expect(requests[0]).toMatchObject({ method: "POST", body: '{"refreshToken":"r1"}' });
    expect(requests[0]?.headers).not.toHaveProperty("authorization");
    expect(requests[1]?.headers).toMatchObject({ authorization: "Bearer new1", "x-active-profile": "p1" });
    expect(stored.get("session.refresh")).toBe("r2");
  });

  it.each([
    { expiresIn: 600, afterSec: 569, renewed: false },
    { expiresIn: 600, afterSec: 571, renewed: true },
    { expiresIn: "3600", afterSec: 29, renewed: false },
    { expiresIn: "3600", afterSec: 31, renewed: true },
  ])("$afterSec s into a token of $expiresIn s: $renewed", async ({ expiresIn, afterSec, renewed }) => {
    const { take, call, paths } = start({ answer: service() });
    await take({ ...signedIn, expiresIn: expiresIn as number });
    vi.advanceTimersByTime(afterSec * 1000);
    await call("/me");
    expect(paths().includes("/auth/refresh")).toBe(renewed);
  });

  it("is shared by all who need it", async () => {
    const { call, paths } = start({ stored: { "session.refresh": "r1" }, answer: service() });
    await Promise.all([call("/a"), call("/b"), call("/c")]);
    expect(paths()).toEqual(["/auth/refresh", "/a", "/b", "/c"]);
  });

  it("gives up after 15 s; a caller who cancels waits no longer than that", async () => {
    const { call } = start({ stored: { "session.refresh": "r1" }, answer: () => "silence" });
    const controller = new AbortController();
    const cancelled = call("/a", { signal: controller.signal }).catch((error) => error);
    const patient = call("/b").catch((error) => error);
    await vi.advanceTimersByTimeAsync(1000);
    controller.abort();
    expect(isAbortError(await cancelled)).toBe(true);
    await vi.advanceTimersByTimeAsync(14_000);
    const error = await patient;
    expect(error.message).toBe("Network request failed: the session could not be renewed");
    expect(isAbortError(error)).toBe(false);
  });

  it.each<{ when: string; answer: ScriptedAnswer }>([
    { when: "refused with a 401", answer: { status: 401 } },
    { when: "answered that the session has ended", answer: { json: { session: { ended: true } } } },
  ])("$when ends the session, and the request goes as a guest's", async ({ answer }) => {
    const run = start({
      stored: { "session.refresh": "r1", "session.profile": "p1" },
      answer: service((_, path) => (path === "/auth/refresh" ? answer : undefined)),
    });
    await run.call("/me");
    expect(run.requests[1]?.headers).toEqual({ "x-client-platform": "android_tv", "x-device-id": "d1" });
    expect(run.stored.size).toBe(0);
    expect(run.onEnded).toHaveBeenCalledOnce();
  });

  it("that fails leaves a token in use until it ends or is refused", async () => {
    let valid = ["a1"];
    const { take, call, paths, onRenewal } = start({
      answer: service(({ headers }, path) => {
        if (path === "/auth/refresh") return { status: 503 };
        const isValid = valid.some((token) => headers.authorization === `Bearer ${token}`);
        return path === "/me" && !isValid ? { status: 401 } : undefined;
      }),
    });
    const isServed = () =>
      call("/me").then(
        () => true,
        () => false,
      );
    await take({ ...signedIn, expiresIn: 20 });
    expect([await isServed(), onRenewal.mock.calls]).toEqual([true, []]);
    vi.advanceTimersByTime(20_001);
    expect([await isServed(), onRenewal.mock.calls]).toEqual([false, [[false]]]);

    valid = [];
    await take(signedIn);
    for (let request = 0; request < 3; request += 1) expect(await isServed()).toBe(false);
    expect(paths().filter((path) => path === "/me")).toHaveLength(2);
  });
});

describe("a sign-in service in trouble", () => {
  const MINUTE_MS = 60_000;

  /** A device that sends a request every 100 ms; `trouble` is what its renewals get from the start on. */
  function startAsking(trouble: ScriptedAnswer) {
    const refreshes: number[] = [];
    let answer: ScriptedAnswer | undefined = trouble;
    const run = start({
      stored: { "session.refresh": "r1" },
      answer: service((_, path) => {
        if (path !== "/auth/refresh") return undefined;
        refreshes.push(Date.now());
        return answer;
      }),
    });
    return {
      ...run,
      recover() {
        answer = undefined;
      },
      /** Returns how many renewals were sent, and whether the last request was served. */
      async askFor(ms: number) {
        const before = refreshes.length;
        let served = false;
        for (let passed = 0; passed < ms; passed += 100) {
          served = await run.call("/me").then(
            () => true,
            () => false,
          );
          await vi.advanceTimersByTimeAsync(100);
        }
        return { renewals: refreshes.length - before, served };
      },
    };
  }

  it.each<{ trouble: string; answer: ScriptedAnswer; first: number; later: number }>([
    { trouble: "503", answer: { status: 503 }, first: 11, later: 6 },
    { trouble: "no token", answer: { json: {} }, first: 11, later: 6 },
    { trouble: "a token of no use", answer: { json: { session: { accessToken: 7 } } }, first: 11, later: 6 },
    { trouble: "429, 20 s", answer: { status: 429, headers: { "retry-after": "20" } }, first: 3, later: 3 },
    {
      trouble: "503, a date in the next century",
      answer: { status: 503, headers: { "retry-after": "Fri, 01 Jan 2100 00:00:00 GMT" } },
      first: 1,
      later: 0,
    },
  ])("is asked ever more rarely: $trouble", async ({ answer, first, later }) => {
    const { askFor, recover } = startAsking(answer);
    expect(await askFor(MINUTE_MS)).toEqual({ renewals: first, served: false });
    expect((await askFor(MINUTE_MS)).renewals).toBe(later);
    recover();
    expect(await askFor(5 * MINUTE_MS)).toEqual({ renewals: 1, served: true });
  });

  it("that fails once is asked again at once", async () => {
    const { askFor, recover } = startAsking({ status: 503 });
    expect((await askFor(100)).served).toBe(false);
    recover();
    expect((await askFor(100)).served).toBe(true);
  });

  it.each([
    { headers: undefined, served: true },
    { headers: { "retry-after": "20" }, served: false },
  ])("is asked at once by a viewer who tries again, unless it said when: $headers", async (trouble) => {
    const { session, askFor, recover } = startAsking({ status: 503, headers: trouble.headers });
    await askFor(50_000);
    recover();
    expect((await askFor(100)).served).toBe(false);
    session.retryNow();
    expect((await askFor(100)).served).toBe(trouble.served);
  });

  it("that can't be reached is asked as soon as it can", async () => {
    const { askFor, recover } = startAsking("none");
    await askFor(MINUTE_MS);
    recover();
    expect((await askFor(100)).served).toBe(true);
  });
});

describe("two tabs that share a session", () => {
  /** As services do: a refresh token works until its successor has been used. */
  async function openTabs() {
    let valid = ["r0"];
    let count = 0;
    const answer = service(({ body }, path) => {
      if (path === "/auth/code/verify") valid = ["new"];
      if (path !== "/auth/refresh" && path !== "/auth/logout") return undefined;
      const { refreshToken } = JSON.parse(body ?? "");
      if (!valid.includes(refreshToken)) return { status: 401 };
      if (path === "/auth/logout") {
        valid = [];
        return undefined;
      }
      count += 1;
      valid = [refreshToken, `r${count}`];
      return { json: { session: { accessToken: `a${count}`, expiresIn: 20, refreshToken: `r${count}` } } };
    });
    const items = new Map([["session.refresh", "r0"]]);
    const secureStore: SecureStore = {
      get: async (key) => items.get(key) ?? null,
      async set(key, value) {
        // Slower than the service responds.
        for (let turn = 0; turn < 50; turn += 1) await Promise.resolve();
        items.set(key, value);
      },
      remove: async (key) => void items.delete(key),
    };
    const setting = { answer, secureStore, inOneTab: createQueue() };
    const tabs = { first: start(setting), second: start(setting) };
    for (const { session } of Object.values(tabs)) await session.hasSession();
    return { items, ...tabs };
  }

  it.each<{ order: string; rounds: ("first" | "second")[][] }>([
    { order: "one after the other", rounds: [["first"], ["second"], ["first"], ["first"], ["second"]] },
    { order: "at the same time", rounds: Array(4).fill(["first", "second"]) },
  ])("renew it $order", async ({ rounds }) => {
    const tabs = await openTabs();
    for (const names of rounds) {
      await Promise.all(names.map((name) => tabs[name].call("/me")));
      for (const name of names) expect(tabs[name].requests.at(-1)?.headers).toHaveProperty("authorization");
    }
    expect(tabs.first.onEnded).not.toHaveBeenCalled();
  });

  it("both end it when one signs out, also with a token that the other has replaced", async () => {
    const { first, second, items } = await openTabs();
    await second.call("/me");
    for (let renewal = 0; renewal < 3; renewal += 1) await first.call("/me");
    await second.call("/auth/logout", { method: "POST" });
    await first.call("/me");
    expect(first.onEnded).toHaveBeenCalledOnce();
    expect(items.size).toBe(0);
  });

  it("both go over to the viewer who signs in on one of them", async () => {
    const { first, second } = await openTabs();
    await first.call("/me");
    await second.call("/me");
    await second.call("/auth/logout", { method: "POST" });
    await second.take({ ...signedIn, refreshToken: "new", activeProfile: "p9" });
    const write = first.call("/me/sync", { method: "POST", profileId: "p1" });
    await expect(write).rejects.toMatchObject({ code: "PROFILE_CHANGED" });
    expect(first.onEnded).toHaveBeenCalledOnce();
    await first.call("/me");
    expect(first.requests.at(-1)?.headers).toMatchObject({ "x-active-profile": "p9" });
  });
});

describe("a revoked access token", () => {
  const revoked = service(({ headers }, path) =>
    !path.startsWith("/auth/") && headers.authorization === "Bearer a1" ? { status: 401 } : undefined,
  );

  it("is renewed once for all, and every request repeated, writes too", async () => {
    const { take, call, paths } = start({ answer: revoked });
    await take(signedIn);
    const answers = await Promise.all([call("/a"), call("/b", { method: "PUT", body: "{}" })]);
    expect(answers.map(({ status }) => status)).toEqual([200, 200]);
    expect(paths().slice(1).toSorted()).toEqual(["/a", "/a", "/auth/refresh", "/b", "/b"]);
  });

  it("is renewed no second time for the same request, nor without a refresh token", async () => {
    const { take, call, paths } = start({
      answer: service((_, path) => (path === "/me" ? { status: 401 } : undefined)),
    });
    expect((await call("/me")).status).toBe(401);
    expect(paths()).toEqual(["/me"]);
    await take(signedIn);
    expect((await call("/me")).status).toBe(401);
    expect(paths().slice(2)).toEqual(["/me", "/auth/refresh", "/me"]);
  });

  it("is renewed also when the service repeats it with other answers, before and after it refuses it", async () => {
    const same = { json: { session: { accessToken: "a1", expiresIn: 600 } } };
    const refused = later<ScriptedAnswer>();
    const slow = later<ScriptedAnswer>();
    const answers = new Map<string, ScriptedAnswer | Promise<ScriptedAnswer>>([
      ["/refused", refused.value],
      ["/slow", slow.value],
      ["/same", same],
      ["/auth/refresh", { status: 503 }],
    ]);
    const { take, call, paths, requests } = start({ answer: service((_, path) => answers.get(path)) });
    await take(signedIn);
    const waiting = [call("/slow"), call("/refused").catch((error) => error)];
    await call("/same");
    refused.give({ status: 401 });
    expect(await waiting[1]).toBeInstanceOf(TypeError);
    slow.give(same);
    await waiting[0];

    answers.clear();
    await call("/me");
    expect(paths().slice(4)).toEqual(["/auth/refresh", "/auth/refresh", "/me"]);
    expect(requests.at(-1)?.headers.authorization).toBe("Bearer new1");
  });

  it.each<{ change: string; renewal: ScriptedAnswer }>([
    { change: "a renewal", renewal: { json: { session: signedIn } } },
    { change: "a sign-in", renewal: { status: 503 } },
  ])("is in use again once $change brings the same", async ({ change, renewal }) => {
    const answers = new Map<string, ScriptedAnswer>([["/me", { status: 401 }]]);
    const answer = service((_, path) => (path === "/auth/refresh" ? renewal : answers.get(path)));
    const { take, call, paths } = start({ answer });
    await take(signedIn);
    await call("/me").catch(() => {});
    if (change === "a sign-in") await take(signedIn);
    answers.clear();
    expect((await call("/me")).status).toBe(200);
    expect(paths().filter((path) => path === "/auth/refresh")).toHaveLength(1);
  });
});

describe("what an answer says of the session", () => {
  const renewed = { accessToken: "a2", refreshToken: "r2" };
  const inBody = (session: object): ScriptedAnswer => ({ json: { session } });
  const inHeader = (text: string, session = {}): ScriptedAnswer => ({
    json: { session },
    headers: { "x-session": text },
  });

  it.each<{ says: string; answer: ScriptedAnswer; profile: string | undefined }>([
    { says: "another profile", answer: inBody({ ...renewed, activeProfile: "p2" }), profile: "p2" },
    { says: "no profile", answer: inBody({ ...renewed, activeProfile: null }), profile: undefined },
    { says: "nothing", answer: inBody({}), profile: "p1" },
    {
      says: "a header",
      answer: inHeader(`${asHeader({ ...renewed, activeProfile: "ملف" })}==`),
      profile: "ملف",
    },
    {
      says: "a broken header",
      answer: inHeader("a+b/", { ...renewed, activeProfile: "p2" }),
      profile: "p1",
    },
    { says: "a list", answer: { json: [{ session: { ...renewed, activeProfile: "p2" } }] }, profile: "p1" },
  ])("$says", async ({ answer, profile }) => {
    const run = start({ answer: service((_, path) => (path === "/auth/password" ? answer : undefined)) });
    await run.take(signedIn);
    await run.call("/auth/password", { method: "POST" });
    await run.call("/next");
    expect(run.requests.at(-1)?.headers["x-active-profile"]).toBe(profile);
    expect(run.stored.get("session.profile")).toBe(profile);
  });

  it("ends it, unless a new token comes along", async () => {
    const run = start({ answer: service() });
    await run.take(signedIn);
    await run.take({ ended: true, accessToken: "a2" });
    expect(await run.session.hasSession()).toBe(true);
    await run.take({ ended: true });
    expect(await run.session.hasSession()).toBe(false);
    await vi.advanceTimersByTimeAsync(0);
    expect(run.stored.size).toBe(0);
    await run.take({ ended: true });
    expect(run.onEnded).toHaveBeenCalledOnce();
  });

  it("is left to the caller to read as well", async () => {
    const { call } = start({ answer: () => inBody({ activeProfile: "p2" }) });
    expect(await (await call("/me")).json()).toEqual({ session: { activeProfile: "p2" } });
  });
});

describe("signing out", () => {
  it.each<{ answer: ScriptedAnswer }>([
    { answer: { status: 204 } },
    { answer: { status: 500 } },
    { answer: "none" },
  ])("ends the session with the answer $answer", async ({ answer }) => {
    const run = start({
      stored: { "session.refresh": "r1", "session.profile": "p1" },
      answer: () => answer,
    });
    await run.call("/auth/logout", { method: "POST" }).catch(() => {});
    expect(run.requests[0]?.body).toBe('{"refreshToken":"r1"}');
    expect(run.stored.size).toBe(0);
    expect(run.onEnded).toHaveBeenCalledOnce();
  });

  it("ends it before the service has answered", async () => {
    const run = start({ stored: { "session.refresh": "r1" }, answer: () => "silence" });
    void run.call("/auth/logout", { method: "POST" });
    await vi.advanceTimersByTimeAsync(0);
    expect([run.stored.size, await run.session.hasSession()]).toEqual([0, false]);
    expect(run.requests[0]?.body).toBe('{"refreshToken":"r1"}');
  });

  it("ends it when the caller gives up waiting", async () => {
    const run = start({ stored: { "session.refresh": "r1" }, answer: () => "silence" });
    const controller = new AbortController();
    const call = run
      .call("/auth/logout", { method: "POST", signal: controller.signal })
      .catch((error) => error);
    await vi.advanceTimersByTimeAsync(0);
    controller.abort();
    expect(isAbortError(await call)).toBe(true);
    expect(run.stored.size).toBe(0);
  });

  it.each<{ storage: string; secureStore?: Partial<SecureStore> }>([
    { storage: "works" },
    { storage: "is slow", secureStore: { remove: () => new Promise(() => {}) } },
    { storage: "fails", secureStore: { remove: () => Promise.reject(new Error("locked")) } },
  ])("holds for the next request, as a caller's first call too, when storage $storage", async (setting) => {
    const stored = { "session.refresh": "r1", "session.profile": "p1" };
    const run = start({ stored, answer: service(), secureStore: setting.secureStore });
    void run.session.clear();
    await Promise.all([run.call("/me"), run.call("/you")]);
    expect(run.paths()).toEqual(["/me", "/you"]);
    expect(run.requests[0]?.headers).not.toHaveProperty("x-active-profile");
    expect([await run.session.hasSession(), run.session.isSignedOut()]).toEqual([false, true]);

    void run.take({ ...signedIn, refreshToken: "r2" });
    await vi.advanceTimersByTimeAsync(0);
    expect(await run.session.hasSession()).toBe(true);
  });

  it("outlasts a token that is still being written", async () => {
    const { written, secureStore, items } = slowStore();
    const run = start({ answer: service(), secureStore });
    void run.take(signedIn);
    await vi.advanceTimersByTimeAsync(0);
    const cleared = run.session.clear();
    written.give();
    await cleared;
    expect(items.size).toBe(0);
  });
});

describe("signing in", () => {
  it("is over once the next start would find the session", async () => {
    const { written, secureStore, items } = slowStore();
    const run = start({ answer: service(), secureStore });
    const stored = run.take(signedIn).then(() => items.get("session.refresh"));
    await vi.advanceTimersByTimeAsync(0);
    written.give();
    expect(await stored).toBe("r1");
  });

  it("holds although the service says meanwhile that a guest has no session", async () => {
    const late = later<ScriptedAnswer>();
    const run = start({
      answer: (_, path) => (path === "/me" ? { json: { session: { ended: true } } } : late.value),
    });
    const verified = run.call("/auth/code/verify", { method: "POST" });
    await run.call("/me");
    late.give({ json: { session: signedIn } });
    await verified;
    expect(await run.session.hasSession()).toBe(true);
  });
});

describe("an answer from an earlier session", () => {
  it("changes nothing in the present one", async () => {
    const late = later<ScriptedAnswer>();
    const run = start({ answer: service((_, path) => (path === "/old" ? late.value : undefined)) });
    await run.take(signedIn);
    const old = run.call("/old");
    await vi.advanceTimersByTimeAsync(0);
    await run.call("/auth/logout", { method: "POST" });
    await run.take({ accessToken: "a2", refreshToken: "r2", activeProfile: "p2" });
    late.give({ json: { session: { ended: true, activeProfile: "p1" } } });
    await old;
    expect(await run.session.hasSession()).toBe(true);
    expect(run.stored.get("session.profile")).toBe("p2");
  });

  it("that refuses is not asked again", async () => {
    const late = later<ScriptedAnswer>();
    const run = start({ answer: service((_, path) => (path === "/old" ? late.value : undefined)) });
    const old = run.call("/old", { method: "PUT" });
    await vi.advanceTimersByTimeAsync(0);
    await run.take(signedIn);
    late.give({ status: 401 });
    expect((await old).status).toBe(401);
    expect(run.paths()).toEqual(["/old", "/auth/code/verify"]);
  });

  it("doesn't bring it back when it renews", async () => {
    const late = later<ScriptedAnswer>();
    const run = start({
      stored: { "session.refresh": "r1" },
      answer: service((_, path) => (path === "/auth/refresh" ? late.value : undefined)),
    });
    const waiting = run.call("/me");
    await vi.advanceTimersByTimeAsync(0);
    await run.call("/auth/logout", { method: "POST" });
    late.give({ json: { session: { accessToken: "a2", refreshToken: "r2" } } });
    await waiting;
    expect(run.requests.at(-1)?.headers).not.toHaveProperty("authorization");
    expect(run.stored.size).toBe(0);
  });
});

it.each([
  { keepsProfile: false, profiles: ["p2", "p2"] },
  { keepsProfile: true, profiles: ["p1", "p2"] },
])(
  "takes a choice's tokens at once, and its profile unless the caller keeps it: $keepsProfile",
  async (setting) => {
    const { keepsProfile, profiles } = setting;
    const chosen = {
      headers: { "x-session": asHeader({ accessToken: "a2", activeProfile: "p2" }) },
      text: "{",
    };
    const answer = service((_, path) => (path === "/me/active-profile" ? chosen : undefined));
    const run = start({ answer, keepsProfile });
    await run.take(signedIn);
    await run.call("/me/active-profile", { method: "PUT" });
    await run.call("/next");
    expect(run.stored.get("session.profile")).toBe(profiles[0]);
    run.session.setActiveProfile("p2");
    await run.call("/next");
    const sent = run.requests
      .slice(2)
      .map(({ headers }) => [headers.authorization, headers["x-active-profile"]]);
    expect(sent).toEqual(profiles.map((profile) => ["Bearer a2", profile]));
    expect(run.stored.get("session.profile")).toBe("p2");
  },
);

describe("a request of one profile", () => {
  it("is held back while another is active", async () => {
    const { take, call, paths } = start({ answer: service() });
    await take(signedIn);
    await call("/me/sync", { method: "POST", profileId: "p1" });
    const refused = call("/me/sync", { method: "POST", profileId: "p2" });
    await expect(refused).rejects.toMatchObject({ status: 409, code: "PROFILE_CHANGED" });
    expect(paths()).toEqual(["/auth/code/verify", "/me/sync"]);
  });

  it("is held back when the profile changes while it waits to be repeated", async () => {
    const renewal = later<ScriptedAnswer>();
    const run = start({
      answer: service((_, path) => {
        if (path === "/auth/refresh") return renewal.value;
        return path === "/me/sync" ? { status: 401 } : undefined;
      }),
    });
    await run.take(signedIn);
    const refused = run.call("/me/sync", { method: "POST", profileId: "p1" }).catch((error) => error);
    await vi.advanceTimersByTimeAsync(0);
    run.session.setActiveProfile("p2");
    renewal.give({ json: { session: { accessToken: "a2" } } });
    expect(await refused).toMatchObject({ code: "PROFILE_CHANGED" });
    expect(run.paths().filter((path) => path === "/me/sync")).toHaveLength(1);
  });

  it.each([
    { next: "nobody", tokens: undefined, renewed: { json: { session: { accessToken: "a2" } } } },
    { next: "nobody", tokens: undefined, renewed: { status: 503 } },
    {
      next: "an account without a profile yet",
      tokens: { accessToken: "a9", refreshToken: "r9" },
      renewed: { json: { session: { accessToken: "a2" } } },
    },
  ])("is held back when the session it waits for gives way to $next", async ({ tokens, renewed }) => {
    const renewal = later<ScriptedAnswer>();
    const run = start({
      stored: { "session.refresh": "r1", "session.profile": "p1" },
      answer: service((_, path) => (path === "/auth/refresh" ? renewal.value : undefined)),
    });
    const refused = run.call("/me/sync/state", { profileId: "p1" }).catch((error) => error);
    await vi.advanceTimersByTimeAsync(0);
    await run.call("/auth/logout", { method: "POST" });
    if (tokens) await run.take(tokens);
    renewal.give(renewed);
    expect(await refused).toMatchObject({ code: "PROFILE_CHANGED" });
    expect(run.paths()).not.toContain("/me/sync/state");
  });

  it("names its profile itself when the session has none yet", async () => {
    const { call, requests } = start({ answer: service() });
    await call("/me/sync/state", { profileId: "p1" });
    expect(requests[0]?.headers["x-active-profile"]).toBe("p1");
    expect(requests[0]).not.toHaveProperty("profileId");
  });
});

it.each<{ device: string; setting: Setting; signedOut: boolean }>([
  { device: "that holds no session", setting: {}, signedOut: true },
  { device: "that holds one", setting: { stored: { "session.refresh": "r1" } }, signedOut: false },
  {
    device: "that can't be read",
    setting: { secureStore: { get: () => Promise.reject(new Error("locked")) } },
    signedOut: false,
  },
])("nobody is signed in on a device $device: $signedOut", async ({ setting, signedOut }) => {
  const { session } = start(setting);
  expect(session.isSignedOut()).toBe(false);
  await session.hasSession();
  expect(session.isSignedOut()).toBe(signedOut);
});

describe("a broken secure store", () => {
  it("stops no request", async () => {
    const fail = () => Promise.reject(new Error("locked"));
    const run = start({ answer: service(), secureStore: { get: fail, set: fail, remove: fail } });
    await run.take(signedIn);
    expect((await run.call("/me")).status).toBe(200);
    expect(run.requests[1]?.headers.authorization).toBe("Bearer a1");
  });
});

describe("decodeBase64Url", () => {
  it.each(["", "a", "{}", "ملف العائلة", "🎬"])("reads %j", (text) => {
    expect(decodeBase64Url(Buffer.from(text).toString("base64url"))).toBe(text);
    expect(decodeBase64Url(`${Buffer.from(text).toString("base64url")}=`)).toBe(text);
  });

  it("refuses other alphabets and bytes that are not UTF-8", () => {
    expect(() => decodeBase64Url("a+b/")).toThrow("not base64url");
    expect(() => decodeBase64Url(Buffer.from([0xc3, 0x28]).toString("base64url"))).toThrow();
  });
});
