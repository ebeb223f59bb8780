import "vyx-common/brand/pandovira";
import { afterEach, expect, it, vi } from "vitest";
import type { ContentRelease } from "vyx-common/models/content";
import {
  createFakeTimers,
  createMemoryArtworkCache,
  createMemoryStorage,
} from "vyx-common/models/memory-ports";
import { createContentHost } from "../../../vyx-common/models/content/content-host.fixture";
import { emptyRelease } from "../../../vyx-common/models/content/release.fixture";
import type { ContentBundle } from "./content-bundle";
import {
  type ContentStartOptions,
  contentImageSource,
  contentRuntime,
  contentTransition,
  resetContent,
  startContent,
} from "./content-runtime";

const application = vi.hoisted(() => ({
  contentBundle: undefined as ContentBundle | undefined,
  loadContentBundle: async () => {},
}));
vi.mock("./content-bundle", () => application);

const bundle = {
  manifest: { fixture: false, release: { etag: 'W/"built-in"' } },
  content: {},
  artwork: {},
  release: { release: emptyRelease({ v: 3 }), artwork: {} },
} as unknown as ContentBundle;

function setUp(options: Partial<ContentStartOptions> = {}) {
  const host = createContentHost();
  const report = vi.fn();
  const clock = createFakeTimers(5000);
  const start = () =>
    startContent({
      storage: createMemoryStorage(),
      clock,
      fetch: host.fetch,
      baseUrl: "https://c.test",
      cache: createMemoryArtworkCache(),
      sha256: async () => "",
      watchConnectivity: (listener) => listener(true),
      bundle,
      report,
      startedAt: 4900,
      ...options,
    });
  return { host, clock, report, start };
}

afterEach(() => {
  resetContent();
  application.contentBundle = undefined;
});

it("asks first about the built-in release, and then about the one it got", async () => {
  const { host, report, start } = setUp();
  host.answers = () => ({ status: 304 });
  expect(await start()).toMatchObject({ outcome: "up-to-date" });
  expect(host.requests[0]?.headers).toMatchObject({ "If-None-Match": 'W/"built-in"' });
  expect(report).toHaveBeenCalledExactlyOnceWith(
    "content_startup",
    expect.objectContaining({ outcome: "up-to-date", waitedMs: 0, doneAfterMs: 100, source: "bundle", v: 3 }),
  );

  host.answers = () => ({ body: emptyRelease({ v: 4 }) });
  expect(contentTransition()).toBe(false);
  await vi.waitFor(() => expect(contentRuntime()?.store.pending()?.v).toBe(4));
  expect(contentTransition()).toBe(true);
  await vi.waitFor(() => expect(host.requests).toHaveLength(3));
  expect(host.requests[2]?.headers).not.toHaveProperty("If-None-Match");
});

it.each([
  { connected: true, outcome: "check-failed" },
  { connected: undefined, outcome: "offline" },
])("tells a failing host from a missing connection ($connected)", async ({ connected, outcome }) => {
  const { host, start } = setUp({ watchConnectivity: (listener) => listener(connected) });
  host.answers = () => ({ status: 500 });
  expect(await start()).toMatchObject({ outcome });
});

it("leaves the check of the release that it carries to the build, and checks every other one", async () => {
  const unchecked = { ...emptyRelease({ v: 3 }), titles: [] } as unknown as ContentRelease;
  const carrying = { ...bundle, release: { release: unchecked, artwork: {} } };
  const { host, start } = setUp({ bundle: carrying });
  host.answers = () => ({ body: unchecked });
  expect(await (await start())?.check).toMatchObject({ outcome: "invalid" });
  expect(contentRuntime()?.store.active()).toBeUndefined();

  application.contentBundle = carrying;
  host.answers = () => ({ body: structuredClone(unchecked) });
  expect(await (await start())?.check).toMatchObject({ outcome: "invalid" });
  expect(contentRuntime()?.store.active()).toBe(unchecked);
});

it("survives a platform that fails", async () => {
  const { report, start } = setUp({
    watchConnectivity() {
      throw new Error("no network service");
    },
  });
  expect(await start()).toBeUndefined();
  expect(report).not.toHaveBeenCalled();
  expect([contentTransition(), contentImageSource("https://c.test/a")]).toEqual([false, undefined]);
});
