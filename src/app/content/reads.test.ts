import "vyx-common/brand/pandovira";
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { type ContentRelease, PATIENCE_MS } from "vyx-common/models/content";
import { ApiError } from "vyx-common/models/service";
import { setDevice } from "../../../toolkit-web/device";
import { both, emptyRelease, film } from "../../../vyx-common/models/content/release.fixture";
import {
  contentScreenNow,
  getGuide,
  getOwnTitle,
  getSeasonEpisodes,
  getTitle,
  heroSlidesNow,
  isKeptBack,
  noteReadPolicy,
  noteReadProfile,
  readViewer,
  resetReads,
  titleSynopsisNow,
} from "./reads";

const world = vi.hoisted(() => ({
  release: undefined as unknown,
  connection: "online",
  content: "up",
  getTitle: vi.fn(),
  getGuide: vi.fn(),
  getSeasonEpisodes: vi.fn(),
  listeners: new Set<() => void>(),
  now: Date.now,
}));

vi.mock("../../api/client", () => ({
  apiClient: {
    getTitle: world.getTitle,
    getGuide: world.getGuide,
    getSeasonEpisodes: world.getSeasonEpisodes,
  },
  serviceNow: () => world.now(),
}));
vi.mock("./content-runtime", () => ({
  contentRuntime: () => world.release && { store: { active: () => world.release } },
}));
vi.mock("../online-reporting/online-reporting", () => ({
  availability: {
    connection: () => world.connection,
    capability: () => world.content,
    subscribe(listener: () => void) {
      world.listeners.add(listener);
      return () => world.listeners.delete(listener);
    },
  },
}));

const release: ContentRelease = emptyRelease({
  titles: {
    one: film("Held", { syn: both(" Once. ", " ") }),
    cartoon: film("Cartoon", { kids: true, mat: 1 }),
    series: film("Series", { kind: "series" }),
  },
  series: { series: { seasons: [{ id: "s1", num: 1, name: both("Held"), eps: [] }] } },
  screens: { "home|adult|tv": [], "home|signed-out|tv": [] },
});

const adult = { id: "p1", kind: "adult" };
const kid = { id: "p2", kind: "kids" };
const served = { name: "Served" };

beforeEach(() => {
  setDevice("tv");
  Object.assign(world, { release, connection: "online", content: "up", now: Date.now });
  world.getTitle.mockReset().mockResolvedValue(served);
});
afterEach(() => {
  vi.useRealTimers();
  resetReads();
});

describe("where a read is answered", () => {
  it.each([
    { name: "a guest", profile: null, from: "Held" },
    { name: "an adult", profile: adult, from: "Served" },
    { name: "an adult without internet", profile: adult, world: { connection: "no-internet" }, from: "Held" },
    { name: "an adult while content is down", profile: adult, world: { content: "down" }, from: "Held" },
    { name: "a guest without a release", profile: null, world: { release: undefined }, from: "Served" },
  ])("$name: $from", async ({ profile, from, ...changed }) => {
    Object.assign(world, changed.world);
    noteReadProfile(profile);
    expect((await getTitle("one")).name).toBe(from);
    expect(world.getTitle).toHaveBeenCalledTimes(from === "Served" ? 1 : 0);
  });

  it("is the service for a season too, while it can be reached", async () => {
    noteReadProfile(adult);
    const { signal } = new AbortController();
    world.getSeasonEpisodes.mockResolvedValueOnce(served).mockRejectedValueOnce(new ApiError(503, "DOWN"));
    expect(await getSeasonEpisodes("series", 1, signal)).toBe(served);
    expect(world.getSeasonEpisodes).toHaveBeenCalledWith("series", 1, signal);
    expect(await getSeasonEpisodes("series", 1)).toMatchObject({ season: { name: "Held" } });
  });

  it.each([
    [new ApiError(503, "DOWN"), true],
    [new ApiError(0, "NETWORK"), true],
    [new TypeError("Failed to fetch"), true],
    [new ApiError(404, "NOT_FOUND"), false],
    [new ApiError(401, "AUTH_REQUIRED"), false],
    [new DOMException("cancelled", "AbortError"), false],
  ])("falls back after %s: %s", async (failure, fallsBack) => {
    world.getTitle.mockRejectedValue(failure);
    noteReadProfile(adult);
    const read = getTitle("one");
    if (fallsBack) await expect(read).resolves.toMatchObject({ name: "Held" });
    else await expect(read).rejects.toBe(failure);
  });

  it("passes a failure on where the device has nothing either", async () => {
    const failure = new ApiError(503, "DOWN");
    world.getTitle.mockRejectedValue(failure);
    noteReadProfile(adult);
    await expect(getTitle("new")).rejects.toBe(failure);
  });

  it("waits no longer than until the outage is known, except for what the device hasn't", async () => {
    noteReadProfile(adult);
    const respond: ((title: object) => void)[] = [];
    world.getTitle.mockImplementation(() => new Promise((resolve) => respond.push(resolve)));
    const held = getTitle("one");
    const missing = getTitle("new");
    world.connection = "service-unavailable";
    for (const listener of world.listeners) listener();
    expect((await held).name).toBe("Held");
    for (const arrive of respond) arrive(served);
    expect((await missing).name).toBe("Served");
    expect(world.listeners.size).toBe(0);
  });

  it.each(["late", "out of reach"])(
    "stands in for a service that is %s until it responds",
    async (reason) => {
      vi.useFakeTimers();
      noteReadProfile(adult);
      let respond = (_: object) => {};
      world.getTitle.mockReturnValue(new Promise((resolve) => (respond = resolve)));
      const standIn = vi.fn();
      const read = getOwnTitle(standIn, "one");
      if (reason === "out of reach") {
        world.connection = "service-unavailable";
        for (const listener of world.listeners) listener();
      }
      await vi.advanceTimersByTimeAsync(reason === "late" ? PATIENCE_MS : 0);
      expect(standIn).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ name: "Held" }));
      respond(served);
      expect((await read).name).toBe("Served");
    },
  );

  it("stands in for a service that was out of reach before", async () => {
    world.connection = "no-internet";
    noteReadProfile(adult);
    const standIn = vi.fn();
    await expect(getOwnTitle(standIn, "one")).rejects.toMatchObject({ status: 0 });
    expect(standIn).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ name: "Held" }));
    resetReads();
    expect((await getOwnTitle(standIn, "one")).name).toBe("Held");
  });

  it("stands in for a service that fails, and passes the failure on", async () => {
    noteReadProfile(adult);
    world.getTitle.mockRejectedValue(new ApiError(503, "DOWN"));
    const standIn = vi.fn();
    await expect(getOwnTitle(standIn, "one")).rejects.toMatchObject({ status: 503 });
    expect(standIn).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ name: "Held" }));
  });

  it("says that a child may not have a title as soon as the outage is known, if it knows their rules", async () => {
    noteReadProfile(kid);
    world.getTitle.mockImplementation(() => new Promise(() => {}));
    const settled = vi.fn();
    void getTitle("one")
      .finally(settled)
      .catch(() => {});
    world.connection = "service-unavailable";
    for (const listener of world.listeners) listener();
    await new Promise((resolve) => setTimeout(resolve));
    expect(settled).not.toHaveBeenCalled();

    noteReadPolicy("p2", { ageBand: "9-12", maxMaturityRank: 1 });
    for (const listener of world.listeners) listener();
    await vi.waitFor(() => expect(settled).toHaveBeenCalled());
  });

  it.each([
    { what: "a guide that the release has whole", from: "2026-03-03", isAnswered: true },
    { what: "a guide that goes on after the release's", from: "2026-03-06", isAnswered: false },
    { what: "a title, which has the viewer's marks", isAnswered: false },
  ])("answers for a late service with $what: $isAnswered", async ({ from, isAnswered }) => {
    vi.useFakeTimers();
    noteReadProfile(adult);
    for (const read of [world.getTitle, world.getGuide]) read.mockReturnValue(new Promise(() => {}));
    const answered = vi.fn();
    void (from ? getGuide({ from }) : getTitle("one")).then(answered);
    await vi.advanceTimersByTimeAsync(PATIENCE_MS);
    expect(answered).toHaveBeenCalledTimes(isAnswered ? 1 : 0);
  });

  it("shows what is on by the service's clock, though the device's is wrong", async () => {
    world.connection = "no-internet";
    const now = "2026-03-03T16:00:00.000Z";
    world.now = () => Date.parse(now);
    expect((await getGuide({})).now).toBe(now);
  });

  it("passes a guest's failures on", async () => {
    world.release = undefined;
    world.getTitle.mockRejectedValue(new ApiError(503, "DOWN"));
    await expect(getTitle("one")).rejects.toMatchObject({ status: 503 });
  });
});

it("reads for a kids profile by the strictest rules until its own are known", async () => {
  noteReadProfile(kid);
  expect(readViewer()).toMatchObject({ audience: "kids-0-4", deviceClass: "tv", platform: "androidtv" });
  noteReadPolicy("p1", { ageBand: "9-12" });
  expect(readViewer().audience).toBe("kids-0-4");

  noteReadPolicy("p2", { ageBand: "9-12", maxMaturityRank: 1, blockedTitleIds: ["cartoon"] });
  noteReadProfile({ ...kid });
  expect(readViewer()).toMatchObject({ audience: "kids-9-12", maxMaturityRank: 1, blocked: ["cartoon"] });
  world.connection = "no-internet";
  await expect(getTitle("cartoon")).rejects.toMatchObject({ status: 404 });

  noteReadProfile(adult);
  noteReadProfile(kid);
  expect(readViewer().audience).toBe("kids-0-4");
});

it("keeps a title back by a child's rules alone, not because of an older release", () => {
  const expired = film("Expired", { kids: true, mat: 1, until: "2020-01-01T00:00:00Z" });
  const grown = film("Only lately for children", { mat: 1 });
  world.release = { ...release, titles: { ...release.titles, expired, grown } };
  const titles = ["cartoon", "expired", "grown", "new", "newer"];
  const keptBack = () => titles.filter(isKeptBack);
  noteReadProfile(kid);
  expect(keptBack()).toEqual([]);
  noteReadPolicy("p2", { ageBand: "9-12", maxMaturityRank: 1, blockedTitleIds: ["new"] });
  expect(keptBack()).toEqual(["new"]);
  noteReadPolicy("p2", { ageBand: "0-4", maxMaturityRank: 0, blockedTitleIds: [] });
  expect(keptBack()).toEqual(["cartoon", "expired", "grown"]);
  noteReadProfile(adult);
  expect(keptBack()).toEqual([]);
});

it("answers the first frame from the release, where the release would answer anyway", () => {
  expect(contentScreenNow("home", { platform: "androidtv" })?.contentVersion).toBe(7);
  expect(heroSlidesNow()).toEqual([]);
  expect([titleSynopsisNow("one"), titleSynopsisNow("cartoon"), titleSynopsisNow("toString")]).toEqual([
    "Once.",
    undefined,
    undefined,
  ]);
  noteReadProfile(adult);
  expect(contentScreenNow("home", {})).toBeUndefined();
  world.connection = "no-internet";
  expect(contentScreenNow("home", {})?.audience).toBe("adult");
  world.release = undefined;
  expect([contentScreenNow("home", {}), heroSlidesNow()]).toEqual([undefined, []]);
});
