import "vyx-common/brand/pandovira";
import { beforeEach, describe, expect, it, vi } from "vitest";
import type { AudienceScreen } from "vyx-common/models/content";
import { artSource, resetArtwork } from "./artwork-sources";
import type { ContentBundle } from "./content-bundle";
import {
  CHECK_MIN_MS,
  type ContentUpdateOptions,
  checkContent,
  heldVersion,
  loadHeldContent,
  MANIFEST_KEY,
  openContentChecks,
  promoteContent,
  readManifest,
  resetContentUpdate,
  runContentUpdate,
  storedName,
} from "./content-update";
import { heldUpdate, setUpdatedContent } from "./held-content";

/** Storage of a device that loses power in the middle of a write, and then doesn't respond until it restarts. */
const disk = vi.hoisted(() => {
  const values = new Map<string, string>();
  const files = new Map<string, string>();
  const power = { writesLeft: Number.POSITIVE_INFINITY, writes: 0 };
  const powered = <T>(read: () => T) => {
    if (power.writesLeft < 0) throw new Error("no power");
    return read();
  };
  const write = (change: () => void, broken = () => {}) =>
    powered(() => {
      power.writes += 1;
      power.writesLeft -= 1;
      if (power.writesLeft >= 0) return change();
      broken();
      throw new Error("no power");
    });
  const storage = {
    get: async (key: string) => powered(() => values.get(key) ?? null),
    set: async (key: string, value: string) => write(() => void values.set(key, value)),
  };
  const folder = {
    names: async () => powered(() => [...files.keys()]),
    size: async (name: string) => powered(() => files.get(name)?.length ?? 0),
    download: async (url: string, name: string) =>
      write(
        () => void files.set(name, url.includes("missing") ? "" : `whole ${url}`),
        () => void files.set(name, "who"),
      ),
    rename: async (from: string, to: string) =>
      write(() => {
        files.set(to, files.get(from) ?? "");
        files.delete(from);
      }),
    remove: async (name: string) => write(() => void files.delete(name)),
    uri: (name: string) => `file:///${name}`,
  };
  return { values, files, power, storage, folder };
});

vi.mock("./content-bundle", () => ({ contentBundle: undefined }));
vi.mock("../../platform/storage/storage", () => ({ createStorage: () => disk.storage }));
vi.mock("../../platform/storage/files", () => ({ openFolder: () => disk.folder }));
vi.mock("../../api/client", () => ({ getConfig: vi.fn(), getScreen: vi.fn() }));

const picture = (name: string) => `https://m.test/media/assets/${name}/2x3-480.webp`;

const homeOf = (contentVersion: number, pictures: readonly string[]): AudienceScreen => ({
  key: "home",
  audience: "signed-out",
  platform: "androidtv",
  lang: "en",
  dir: "ltr",
  contentVersion,
  generatedAt: "2026-03-01T00:00:00.000Z",
  sections: [
    {
      id: "sec_1",
      type: "rail",
      title: "Rail",
      personal: false,
      items: pictures.map((name) => ({
        kind: "title",
        id: name,
        titleKind: "film",
        name,
        rating: "12",
        maturityRank: 1,
        kidsSafe: false,
        genres: [],
        artwork: { poster2x3: { url: picture(name) } },
      })),
    },
  ],
});

const noBundle = { manifest: { fixture: true } } as unknown as ContentBundle;

const target = { lang: "en", platform: "androidtv" } as const;

const serving = (version: number, pictures: readonly string[], more: Partial<ContentUpdateOptions> = {}) => {
  const fetchHome = vi.fn(async () => homeOf(version, pictures));
  const fetchConfig = async () => ({ contentVersion: version });
  const options: ContentUpdateOptions = { ...target, bundle: noBundle, fetchConfig, fetchHome, ...more };
  return { fetchHome, run: () => runContentUpdate(options) };
};

function restart() {
  disk.power.writesLeft = Number.POSITIVE_INFINITY;
  disk.power.writes = 0;
  resetContentUpdate();
  resetArtwork();
  setUpdatedContent({});
}

beforeEach(() => {
  disk.values.clear();
  disk.files.clear();
  restart();
});

describe("an update", () => {
  it("arrives with its pictures, and shows from the next transition on", async () => {
    const { fetchHome, run } = serving(7, ["a", "b"]);
    expect(await run()).toMatchObject({ status: "updated", downloaded: [picture("a"), picture("b")] });
    expect(fetchHome).toHaveBeenCalledWith({
      platform: "androidtv",
      audience: "signed-out",
      maxMaturityRank: 5,
      v: 7,
    });
    expect(heldUpdate()?.en).toBeUndefined();
    expect([promoteContent(), promoteContent()]).toEqual([true, false]);
    expect(heldUpdate()?.en?.home.contentVersion).toBe(7);
    expect(artSource(picture("a")).uri).toBe(`file:///${storedName(picture("a"))}`);
    expect(await run()).toEqual({ status: "current", contentVersion: 7 });
    expect(fetchHome).toHaveBeenCalledOnce();
  });

  it("fetches only what is neither built in nor held, and sweeps what no home draws", async () => {
    await serving(7, ["a", "b"]).run();
    restart();
    await loadHeldContent(target);
    const bundle = {
      manifest: { fixture: false, contentVersion: 1 },
      content: {},
      artwork: { [picture("c")]: "packaged" },
    } as unknown as ContentBundle;
    const { run } = serving(8, ["b", "c", "d"], { bundle });
    expect(await run()).toMatchObject({ downloaded: [picture("d")], removed: [] });
    restart();
    await loadHeldContent(target);
    await run();
    expect([...disk.files.keys()].sort()).toEqual(
      [storedName(picture("b")), storedName(picture("d"))].sort(),
    );
  });

  it.each([
    ["config has no contentVersion", { fetchConfig: async () => ({}) }],
    ["config: 0 NETWORK", { fetchConfig: () => Promise.reject(new Error("0 NETWORK")) }],
    ["home is not a screen", { fetchHome: async () => ({}) }],
    ["contentVersion moved during the update (7 to 8)", { fetchHome: async () => homeOf(8, ["a"]) }],
    [
      `artwork: download is empty: ${picture("missing")}`,
      { fetchHome: async () => homeOf(7, ["a", "missing"]) },
    ],
  ])("fails whole: %s", async (reason, more) => {
    expect(await serving(7, [], more).run()).toEqual({ status: "failed", reason });
    expect([...disk.files.keys(), ...disk.values.keys()]).toEqual([]);
    expect(promoteContent()).toBe(false);
  });

  it("keeps the homes of all languages with their pictures", async () => {
    await serving(7, ["a"]).run();
    await serving(7, ["b"], { lang: "ar" }).run();
    const manifest = await readManifest("androidtv");
    expect(Object.keys(manifest?.content ?? {})).toEqual(["en", "ar"]);
    expect(Object.keys(manifest?.artwork ?? {})).toEqual([picture("a"), picture("b")]);
    expect(await readManifest("android")).toBeUndefined();
  });
});

it("follows a service that goes back to a version below the built-in one, once", async () => {
  const bundle = {
    manifest: { fixture: false, contentVersion: 2921 },
    content: { en: {} },
    artwork: {},
  } as unknown as ContentBundle;
  expect(heldVersion("en", undefined, bundle)).toBe(2921);
  expect(heldVersion("ar", undefined, bundle)).toBe(-1);
  const { fetchHome, run } = serving(2920, ["a"], { bundle });
  expect((await run()).status).toBe("updated");
  expect((await run()).status).toBe("current");
  expect(fetchHome).toHaveBeenCalledOnce();
});

it("is whole after a loss of power at any moment", async () => {
  await serving(1, ["a", "b"]).run();
  const before = { values: new Map(disk.values), files: new Map(disk.files) };
  const versions = new Set<number | undefined>();

  for (let writes = 0, done = false; !done; writes++) {
    disk.values.clear();
    disk.files.clear();
    for (const [key, value] of before.values) disk.values.set(key, value);
    for (const [name, bytes] of before.files) disk.files.set(name, bytes);
    restart();
    await loadHeldContent(target);
    disk.power.writesLeft = writes;
    await serving(2, ["b", "c", "d"]).run();
    promoteContent();
    done = disk.power.writes <= writes;

    restart();
    const manifest = await loadHeldContent(target);
    const version = heldUpdate()?.en?.contentVersion;
    versions.add(version);
    for (const name of version === 1 ? ["a", "b"] : ["b", "c", "d"]) {
      const held = artSource(picture(name)).uri.replace("file:///", "");
      expect(disk.files.get(held), `${name} after ${writes} writes`).toBe(`whole ${picture(name)}`);
    }
    expect(manifest?.content.en?.home.contentVersion).toBe(version);

    await serving(2, ["b", "c", "d"]).run();
    restart();
    await loadHeldContent(target);
    await serving(2, ["b", "c", "d"]).run();
    const names = ["b", "c", "d"].map((name) => storedName(picture(name)));
    expect([...disk.files.keys()].sort(), `files after ${writes} writes`).toEqual(names.sort());
  }
  expect([...versions]).toEqual([1, 2]);
});

it("takes up nothing from a manifest that can't be read", async () => {
  for (const text of ["{", "null", '{"schema":2}', '{"schema":1,"platform":"androidtv","content":[]}']) {
    disk.values.set(MANIFEST_KEY, text);
    expect(await loadHeldContent(target)).toBeUndefined();
  }
});

it("checks at most every 15 s, one check at a time", async () => {
  vi.useFakeTimers();
  const results = vi.fn();
  expect(checkContent()).toBe(false);
  openContentChecks(target, results);
  expect(checkContent()).toBe(false);
  await vi.waitFor(() => expect(results).toHaveBeenCalledOnce());
  vi.advanceTimersByTime(CHECK_MIN_MS - 1000);
  expect(checkContent()).toBe(false);
  vi.advanceTimersByTime(1000);
  expect(checkContent()).toBe(true);
  await vi.waitFor(() => expect(results).toHaveBeenCalledTimes(2));
  vi.setSystemTime(0);
  expect(checkContent()).toBe(true);
  vi.useRealTimers();
});

it.each([
  [
    "https://m.test/media/assets/med_uploads_a/16x9-1280.webp?v=1#x",
    /^med_uploads_a-[0-9a-f]{8}-16x9-1280\.webp$/,
  ],
  ["HTTPS://m.test/a b/ü.png", /^a_b-[0-9a-f]{8}-_\.png$/],
  ["https://m.test", /^art-[0-9a-f]{8}-image$/],
  ["abc", /^art-1a47e90b-abc$/],
])("names the file of %s", (url, name) => {
  expect(storedName(url)).toMatch(name);
});
