/*
 * Tests the artwork cache and the download store on the browser's file storage, replaced by a map
 * from file names to bytes. The fake can break off a write halfway, and each test starts with an
 * empty one. Downloads go through a stubbed `fetch`, so failures and timeouts are produced without
 * a network.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { createFakeTimers } from "vyx-common/models/memory-ports";
import { openFolder } from "../../platform/storage/files";
import { createArtworkCache } from "./artwork-cache";
import { DOWNLOAD_TIMEOUT_MS, fileArtStore } from "./artwork-store";

/**
 * 64 hexadecimal digits, the length of a SHA-256.
 */
const DIGEST = "ab".repeat(32);
const BYTES = new Uint8Array([1, 2, 3]);

/** The browser's private files, of which a write can break off. */
function fakeFileSystem() {
  const files = new Map<string, Uint8Array>();
  const state = { breaks: false };
  const missing = () => new DOMException("no such file", "NotFoundError");
  const fileHandle = (name: string) => {
    // The handle follows its file: after `move`, reading and writing go to the new name.
    let current = name;
    return {
      getFile: async () => new File([(files.get(current) ?? BYTES).slice()], current, { lastModified: 1 }),
      createWritable: async () => ({
        async write(bytes: Uint8Array) {
          // A broken write leaves one byte behind before it throws, so a check of the size alone
          // would take the remnant for a picture.
          files.set(current, state.breaks ? bytes.slice(0, 1) : bytes);
          if (state.breaks) throw new Error("no power");
        },
        close: async () => {},
      }),
      async move(to: string) {
        files.set(to, files.get(current) ?? BYTES);
        files.delete(current);
        current = to;
      },
    };
  };
  const directory = {
    // Every folder is the same one, so the map shows bare file names whatever folder was opened.
    getDirectoryHandle: async () => directory,
    async getFileHandle(name: string, options?: { create?: boolean }) {
      // Creating a handle makes an empty file at once, before anything is written.
      if (options?.create && !files.has(name)) files.set(name, new Uint8Array());
      if (!files.has(name)) throw missing();
      return fileHandle(name);
    },
    async removeEntry(name: string) {
      if (!files.delete(name)) throw missing();
    },
  };
  vi.stubGlobal("navigator", { storage: { getDirectory: async () => directory } });
  return { files, state };
}

let disk: ReturnType<typeof fakeFileSystem>;
beforeEach(() => {
  disk = fakeFileSystem();
});

it("takes no file of the release that was broken off while it was written", async () => {
  const cache = createArtworkCache(openFolder("cache", "test"));
  disk.state.breaks = true;
  await expect(cache.put(DIGEST, BYTES)).rejects.toThrow();
  // The single byte is still on the disk, yet `has` answers false: the remnant can't be lying
  // under the digest's own name.
  expect([...disk.files.values()].map(({ length }) => length)).toEqual([1]);
  expect(await cache.has(DIGEST)).toBe(false);

  disk.state.breaks = false;
  // Stored under the upper-case digest and found under the lower-case one. The list below proves
  // that this is one file and that the remnant is gone.
  await cache.put(DIGEST.toUpperCase(), BYTES);
  expect(await cache.has(DIGEST)).toBe(true);
  expect([...disk.files]).toEqual([[DIGEST, BYTES]]);
  expect(cache.path(DIGEST)).toMatch(/^blob:/);
});

it("names files by nothing but a digest, and counts an empty one as none", async () => {
  const cache = createArtworkCache(openFolder("cache", "test"));
  // 63 digits, one too few. `has` answers false, while `put` rejects and `path` throws.
  const short = DIGEST.slice(1);
  expect(await cache.has(short)).toBe(false);
  await expect(cache.put(short, BYTES)).rejects.toThrow(`not a sha256: ${short}`);
  expect(() => cache.path("../secret")).toThrow("not a sha256: ../secret");
  // The name is valid and the file exists, so only its length of 0 makes it count as none.
  disk.files.set(DIGEST, new Uint8Array());
  expect(await cache.has(DIGEST)).toBe(false);
});

it.each([
  ["an error with a body", new Response("Not found", { status: 404 }), "404"],
  ["an empty file", new Response(""), "download is empty: https://a.test/1"],
])("fails a download that brings %s", async (_, answer, message) => {
  vi.stubGlobal("fetch", async () => answer);
  const store = fileArtStore(openFolder("cache", "test"));
  await expect(store.download("https://a.test/1", "tmp-1")).rejects.toThrow(message);
  // A failed download must leave nothing under the name that later passes for a picture.
  expect(await store.has("tmp-1")).toBe(false);
});

it("gives up a download that takes too long", async () => {
  // This request stays open for good, so only the timeout can end the download.
  vi.stubGlobal("fetch", () => new Promise(() => {}));
  const clock = createFakeTimers();
  const download = fileArtStore(openFolder("cache", "test"), clock).download("https://a.test/1", "tmp-1");
  // The download is already under way here, so its timer is set and moving the fake clock makes it
  // expire without a real wait.
  clock.advance(DOWNLOAD_TIMEOUT_MS);
  await expect(download).rejects.toThrow("download timed out: https://a.test/1");
});
