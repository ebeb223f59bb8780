import { expect, it, vi } from "vitest";
import { createFakeTimers, createMemoryArtworkCache } from "../memory-ports";
import { type ArtworkModelOptions, createArtworkModel } from "./artwork-model";
import { createContentHost } from "./content-host.fixture";
import { artVariant, emptyRelease } from "./release.fixture";

const FIRST = "11".repeat(32);
const SECOND = "2a".repeat(32);

const release = emptyRelease({
  art: {
    poster: { small: artVariant("https://a.test/1", FIRST), wide: artVariant("https://a.test/2", SECOND) },
    copy: { small: artVariant("https://a.test/3", FIRST) },
  },
});

/** Bytes whose digest is the text they spell. */
const bytesOf = (digest: string) => new TextEncoder().encode(digest) as Uint8Array<ArrayBuffer>;

function setUp(options: Partial<ArtworkModelOptions<string>> = {}) {
  const host = createContentHost();
  host.answers = () => ({ body: bytesOf(FIRST) });
  const cache = createMemoryArtworkCache();
  const model = createArtworkModel<string>({
    content: { active: () => release },
    cache,
    sha256: async (bytes) => new TextDecoder().decode(bytes),
    fetch: host.fetch,
    clock: createFakeTimers(),
    ...options,
  });
  const listener = vi.fn();
  model.subscribe(listener);
  const loaded = () => vi.waitFor(() => expect(listener).toHaveBeenCalled());
  return { host, cache, model, listener, loaded };
}

it("fetches an image once for all its slots, and keeps it", async () => {
  const { host, cache, model, listener, loaded } = setUp();
  for (const artId of ["poster", "poster", "copy"]) {
    expect(model.imageSource(artId, "small")).toEqual({ kind: "skeleton" });
  }
  await loaded();
  const file = { kind: "file", path: cache.path(FIRST) };
  expect([model.imageSource("poster", "small"), model.imageSource("copy", "small")]).toEqual([file, file]);
  model.noteTransition();
  expect(model.imageSource("poster", "small")).toEqual(file);
  expect(host.requests).toHaveLength(1);
  expect(listener).toHaveBeenCalledOnce();
});

it("draws the built-in picture when it is the very same file", () => {
  const { host, model } = setUp({
    bundled: { "poster/wide": { sha256: SECOND.toUpperCase(), asset: "packaged" } },
  });
  expect(model.imageSource("poster", "wide")).toEqual({ kind: "bundled", asset: "packaged" });
  expect(host.requests).toEqual([]);
});

it("keeps no file with other bytes, draws the slot's older picture, and tries again after a transition", async () => {
  const bundled = { "poster/wide": { sha256: "00", asset: "older" } };
  const { host, cache, model, loaded } = setUp({ bundled });
  model.imageSource("poster", "wide");
  await loaded();
  expect(model.imageSource("poster", "wide")).toEqual({ kind: "bundled", asset: "older" });
  expect(cache.files.size).toBe(0);
  model.noteTransition();
  host.answers = () => ({ body: bytesOf(SECOND) });
  expect(model.imageSource("poster", "wide")).toEqual({ kind: "skeleton" });
  await vi.waitFor(() => expect(model.imageSource("poster", "wide").kind).toBe("file"));
});

it.each([
  ["the device is offline", { network: { isConnected: () => false } }, 0],
  ["the answer is an error", {}, 1],
])("has no picture when %s", async (_, options, requests) => {
  const { host, model, loaded } = setUp(options);
  host.answers = () => ({ status: 500, body: bytesOf(FIRST) });
  model.imageSource("poster", "small");
  await loaded();
  expect(model.imageSource("poster", "small")).toEqual({ kind: "none" });
  expect(host.requests).toHaveLength(requests);
});

it("finds files of earlier runs, also without the network", async () => {
  const cache = createMemoryArtworkCache({ [FIRST]: bytesOf(FIRST) });
  const { model, loaded } = setUp({ cache, network: { isConnected: () => false } });
  model.imageSource("poster", "small");
  await loaded();
  expect(model.imageSource("poster", "small").kind).toBe("file");
});

it.each([404, 410])("looks for a newer release when an image is gone (%s)", async (status) => {
  let active = release;
  const recover = vi.fn(async () => {
    active = emptyRelease({ v: 8, art: release.art });
    return true;
  });
  const { host, model, listener } = setUp({ content: { active: () => active, recover } });
  host.answers = () => ({ status });
  model.imageSource("poster", "small");
  await vi.waitFor(() => expect(listener).toHaveBeenCalledTimes(2));
  expect(recover).toHaveBeenCalledOnce();
  expect(model.imageSource("poster", "small")).toEqual({ kind: "skeleton" });
});

it("knows only the images of the active release, and draws them by URL without a file cache", () => {
  const { model } = setUp({ cache: undefined });
  expect(model.imageSource("poster", "small")).toEqual({ kind: "url", url: "https://a.test/1" });
  expect(model.imageSource("poster", "toString")).toEqual({ kind: "none" });
  const without = setUp({ content: { active: () => undefined } });
  expect(without.model.imageSource("poster", "small")).toEqual({ kind: "none" });
});
