import { describe, expect, it, vi } from "vitest";
import { createFakeTimers, createMemoryStorage } from "../memory-ports";
import { createContentHost } from "./content-host.fixture";
import { CONTENT_STORAGE_KEY, type ContentStoreOptions, createContentStore } from "./content-store";
import { emptyRelease } from "./release.fixture";
import { planStartup } from "./startup-plan";

const bundled = emptyRelease({ v: 5 });
const newer = emptyRelease({ v: 6 });
const older = emptyRelease({ v: 4 });

const record = (release: unknown, etag?: string) => JSON.stringify({ etag, release });

function setUp(options: Partial<ContentStoreOptions> = {}, stored?: string) {
  const clock = createFakeTimers();
  const host = createContentHost();
  const storage = createMemoryStorage(stored ? { [CONTENT_STORAGE_KEY]: stored } : {});
  const held = createContentStore({
    storage,
    clock,
    fetch: host.fetch,
    bundled,
    baseUrl: " https://c.test/ ",
    ...options,
  });
  const listener = vi.fn();
  held.subscribe(listener);
  const kept = async () => JSON.parse((await storage.get(CONTENT_STORAGE_KEY)) ?? "null");
  return { clock, host, storage, held, listener, kept };
}

describe("restore", () => {
  it.each([
    { name: "a newer release", stored: record(newer, "t6"), v: 6, etag: "t6" },
    { name: "one of the same number", stored: record(emptyRelease({ v: 5 }), ""), v: 5, etag: undefined },
  ])("takes up $name", async ({ stored, v, etag }) => {
    const { held, listener } = setUp({}, stored);
    await held.restore();
    expect([held.active()?.v, held.activeSource(), held.etag()]).toEqual([v, "stored", etag]);
    expect(listener).toHaveBeenCalledOnce();
    expect(held.freshness()).toBe("unknown");
  });

  it.each([
    ["an older release", record(older)],
    ["one that doesn't validate", record({ ...newer, env: "moon" })],
    ["half a text", record(newer).slice(0, 90)],
    ["another value", "null"],
  ])("leaves %s where it is", async (_, stored) => {
    const { held, storage, listener } = setUp({}, stored);
    await held.restore();
    expect([held.active()?.v, held.activeSource()]).toEqual([5, "bundle"]);
    expect(listener).not.toHaveBeenCalled();
    expect(await storage.get(CONTENT_STORAGE_KEY)).toBe(stored);
  });
});

describe("check", () => {
  it("asks for nothing without an address", async () => {
    const { held, host } = setUp({ baseUrl: " // " });
    expect(await held.check()).toMatchObject({ outcome: "no-endpoint" });
    expect(host.requests).toEqual([]);
  });

  it("keeps a new release for the next transition", async () => {
    const { held, host, listener, kept } = setUp({ checkOnTransition: false });
    host.answers = () => ({ body: newer, etag: "t6" });
    const [one, other] = await Promise.all([held.check(), held.check()]);
    expect(one).toBe(other);
    expect(one).toMatchObject({ outcome: "downloaded", status: 200 });
    expect(host.requests).toMatchObject([
      { url: "https://c.test/v1/content/current.json", headers: { Accept: "application/json" } },
    ]);
    expect(host.requests[0]?.headers).not.toHaveProperty("If-None-Match");
    expect([held.active()?.v, held.pending()?.v, held.freshness()]).toEqual([5, 6, "stale"]);
    expect(await kept()).toEqual({ etag: "t6", release: newer });
    expect(listener).not.toHaveBeenCalled();

    host.answers = () => ({ status: 304 });
    expect(await held.check()).toMatchObject({ outcome: "not-modified", status: 304 });
    expect(host.requests[1]?.headers).toMatchObject({ "If-None-Match": "t6" });
    expect(held.freshness()).toBe("stale");

    expect(held.noteTransition()).toBe(true);
    expect([held.active()?.v, held.activeSource(), held.pending(), held.freshness()]).toEqual([
      6,
      "download",
      undefined,
      "fresh",
    ]);
    expect(listener).toHaveBeenCalledOnce();
    expect(held.noteTransition()).toBe(false);
    expect(host.requests).toHaveLength(2);
  });

  it("goes back to an older release when the host does", async () => {
    const { held, host } = setUp();
    host.answers = () => ({ body: older });
    await held.check();
    held.promote();
    expect(held.active()?.v).toBe(4);
  });

  it("shows a first release at once", async () => {
    const { held, host, listener } = setUp({ bundled: undefined });
    host.answers = () => ({ status: 304 });
    await held.check();
    expect(held.freshness()).toBe("unknown");
    host.answers = () => ({ body: newer });
    await held.check();
    expect([held.active()?.v, held.freshness()]).toEqual([6, "fresh"]);
    expect(listener).toHaveBeenCalledOnce();
  });

  it("keeps the release it holds when the host sends the same one", async () => {
    const { held, host, listener, kept } = setUp();
    host.answers = () => ({ body: emptyRelease({ v: 5 }), etag: "t5" });
    expect(await held.check()).toMatchObject({ outcome: "unchanged" });
    expect(held.active()).toBe(bundled);
    expect([held.etag(), held.freshness()]).toEqual(["t5", "fresh"]);
    expect((await kept()).etag).toBe("t5");
    host.answers = () => ({ body: emptyRelease({ v: 5 }) });
    await held.check();
    expect(held.etag()).toBe("t5");
    expect(listener).not.toHaveBeenCalled();
  });

  it.each([
    [{ status: 500 }, { outcome: "failed", status: 500 }],
    [{}, { outcome: "invalid", status: 200, errors: ["body: not JSON"] }],
    [{ body: { schema: 2 } }, { outcome: "invalid", errors: ["schema: expected version 1"] }],
  ])("takes nothing from the answer %j", async (answer, result) => {
    const { held, host, kept } = setUp();
    host.answers = () => answer;
    expect(await held.check()).toMatchObject(result);
    expect(held.pending()).toBeUndefined();
    expect(await kept()).toBeNull();
  });

  it("gives up a download after 15 s", async () => {
    const { held, host, clock } = setUp();
    const check = held.check();
    clock.advance(14_999);
    expect(host.requests[0]?.signal.aborted).toBe(false);
    clock.advance(1);
    expect(await check).toEqual({ outcome: "failed", ms: 15_000 });
    expect(host.requests[0]?.signal.aborted).toBe(true);
    expect(clock.pending()).toBe(0);
  });

  it("shows a release that can't be stored, and the earlier one after the next start", async () => {
    const storage = createMemoryStorage({ [CONTENT_STORAGE_KEY]: record(newer) });
    const full = { ...storage, set: () => Promise.reject(new Error("full")) };
    const { held, host } = setUp({ storage: full });
    await held.restore();
    host.answers = () => ({ body: emptyRelease({ v: 8 }) });
    expect(await held.check()).toMatchObject({ outcome: "downloaded" });
    held.promote();
    expect(held.active()?.v).toBe(8);
    const next = setUp({ storage });
    await next.held.restore();
    expect(next.held.active()?.v).toBe(6);
  });
});

it("looks once between two transitions for a release that replaces a broken one", async () => {
  const { held, host } = setUp({ checkOnTransition: false });
  host.answers = () => ({ status: 500 });
  expect(await Promise.all([held.recover(), held.recover()])).toEqual([false, false]);
  expect(await held.recover()).toBe(false);
  expect(host.requests).toHaveLength(1);
  held.noteTransition();
  host.answers = () => ({ body: newer });
  expect(await held.recover()).toBe(true);
  expect(held.active()?.v).toBe(6);
});

describe("the start", () => {
  it("shows a release that arrives within the budget", async () => {
    const { held, host, clock } = setUp();
    host.answers = () => ({ body: newer });
    expect(await planStartup({ held, clock, connectivity: true })).toMatchObject({ outcome: "fetched" });
    expect(held.active()?.v).toBe(6);
    expect(await planStartup({ held, clock, connectivity: true })).toEqual({ outcome: "fresh", waitedMs: 0 });
  });

  it("waits no longer than the budget, which runs from the start of the process", async () => {
    const { held, host, clock } = setUp();
    clock.advance(500);
    const plan = planStartup({ held, clock, connectivity: true, startedAt: 0 });
    clock.advance(1500);
    const { outcome, waitedMs, check } = await plan;
    expect([outcome, waitedMs]).toEqual(["budget-missed", 1500]);
    clock.advance(13_500);
    expect(await check).toMatchObject({ outcome: "failed" });
    expect(await planStartup({ held, clock, connectivity: true, startedAt: 0 })).toMatchObject({
      outcome: "no-budget",
    });
    expect(host.requests).toHaveLength(2);
  });

  it("waits no longer than the budget when the clock is set back", async () => {
    const { held, clock } = setUp();
    const plan = planStartup({ held, clock, connectivity: true, startedAt: 3_600_000 });
    clock.advance(2000);
    expect(await plan).toMatchObject({ outcome: "budget-missed", waitedMs: 2000 });
  });

  it.each([
    { connectivity: true, status: 304, outcome: "up-to-date", requests: 1 },
    { connectivity: true, status: 503, outcome: "check-failed", requests: 1 },
    { connectivity: undefined, status: 304, outcome: "offline", requests: 1 },
    { connectivity: false, status: 304, outcome: "offline", requests: 0 },
  ])("ends as $outcome with connectivity $connectivity and the answer $status", async (expected) => {
    const { held, host, clock } = setUp();
    host.answers = () => ({ status: expected.status });
    const { outcome } = await planStartup({ held, clock, connectivity: expected.connectivity });
    expect([outcome, host.requests.length]).toEqual([expected.outcome, expected.requests]);
  });
});
