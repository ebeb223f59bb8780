import "vyx-common/brand/pandovira";
import { beforeEach, expect, it, vi } from "vitest";
import type { ContentRelease } from "vyx-common/models/content";
import { ApiError } from "vyx-common/models/service";
import { setDevice } from "../../../toolkit-web/device";
import { both, emptyRelease, film } from "../../../vyx-common/models/content/release.fixture";
import { noteReadPolicy, noteReadProfile, resetReads } from "../../app/content/reads";
import { engineKindFor, playbackAdsQuery } from "./playback-ads";
import { fromRelease, startLive, startTitle } from "./start-title";

const world = vi.hoisted(() => ({
  release: undefined as unknown,
  outbox: [] as object[],
  loaded: Promise.resolve(),
  owner: "p1",
  progress: { positionSec: 42 } as object | undefined,
  startPlayback: vi.fn(),
  startLivePlayback: vi.fn(),
  kidsStop: null as string | null,
  activeProfile: null as object | null,
}));
vi.mock("../../api/client", () => ({
  apiClient: { startPlayback: world.startPlayback, startLivePlayback: world.startLivePlayback },
  serviceNow: Date.now,
}));
vi.mock("../../app/content/content-runtime", () => ({
  contentRuntime: () => ({ store: { active: () => world.release } }),
}));
vi.mock("../../app/online-reporting", () => ({
  availability: {
    connection: () => "online",
    capability: () => "up",
    featureState: () => ({ state: "available" }),
  },
}));
vi.mock("../../app/online-reporting/online-reporting", () => ({ availability: {} }));
vi.mock("../../app/local-first/local-first", () => ({
  localFirst: () => ({
    progress: (id: string) => (id === "film" ? world.progress : undefined),
    outbox: () => world.outbox,
    loaded: () => world.loaded,
    owner: () => world.owner,
  }),
}));
vi.mock("../../app/session/profile-policies", () => ({
  profilePolicies: { stopNow: () => world.kidsStop },
}));
vi.mock("../../app/session/session-provider", () => ({ sessionNow: () => world }));
vi.mock("../session/sessions", () => ({ endLate() {} }));
vi.mock("../../app/consent/consent", () => ({ consentStore: () => ({ adConsent: () => "granted" }) }));

const stream = { hls: "held.m3u8" };
const NO_ANSWER = new ApiError(503, "DOWN");

beforeEach(() => {
  setDevice("tv");
  resetReads();
  Object.assign(world, {
    kidsStop: null,
    outbox: [],
    owner: "p1",
    progress: { positionSec: 42 },
    loaded: Promise.resolve(),
  });
  world.release = emptyRelease({
    titles: { film: film("Film", { stream }) },
    channels: {
      news: { num: 1, name: both("News"), kids: true, art: {}, restricted: false, stream },
    } as ContentRelease["channels"],
  });
  world.startPlayback.mockReset().mockResolvedValue({ sessionId: "s1" });
  world.startLivePlayback.mockReset().mockRejectedValue(NO_ANSWER);
});

it("starts a viewer at the service, with what it must know for ads", async () => {
  const answer = await startTitle("film", true);
  expect([answer.sessionId, fromRelease(answer)]).toEqual(["s1", false]);
  const query = { platform: "android_tv", ads: "off", adConsent: "granted" };
  expect(world.startPlayback).toHaveBeenCalledWith("film", query);
});

it("starts a guest out of the release, where they left off", async () => {
  const answer = await startTitle("film", false);
  expect(answer).toMatchObject({ streamUrl: "held.m3u8", resumeSec: 42, sessionId: "" });
  expect([fromRelease(answer), fromRelease({ ...answer })]).toEqual([true, false]);
  expect(world.startPlayback).not.toHaveBeenCalled();
});

it("gives a child nothing out of the release that their rules forbid", async () => {
  world.startPlayback.mockRejectedValue(NO_ANSWER);
  noteReadProfile({ id: "k1", kind: "kids" });
  noteReadPolicy("k1", { ageBand: "9-12", maxMaturityRank: 5, blockedTitleIds: [] });
  await expect(startTitle("film", true)).rejects.toMatchObject({ status: 0, code: "NETWORK" });
});

it("leaves it to the service what a child may play, unless it knows them as something else", async () => {
  const profile = { id: "k1", kind: "kids" };
  noteReadProfile(profile);
  noteReadPolicy("k1", { maxMaturityRank: 0, blockedTitleIds: ["film"] });
  world.activeProfile = { ...profile, isOfNewerKind: true };
  await expect(startTitle("film", true)).rejects.toMatchObject({ status: 404 });
  expect(world.startPlayback).not.toHaveBeenCalled();
  // A parent may have allowed it meanwhile.
  world.activeProfile = profile;
  expect(await startTitle("film", true)).toMatchObject({ sessionId: "s1" });
});

it("gives a child nothing out of the release while they may not watch", async () => {
  world.kidsStop = "KIDS_LIMIT";
  await expect(startLive("news", undefined, true)).rejects.toMatchObject({ code: "KIDS_LIMIT" });
});

it("passes a refusal on as it came", async () => {
  const refusal = new ApiError(409, "STREAM_LIMIT");
  world.startPlayback.mockRejectedValue(refusal);
  await expect(startTitle("film", true)).rejects.toBe(refusal);
});

it("plays a channel out of the release, but none of its programmes", async () => {
  expect(await startLive("news", "", true)).toMatchObject({ hlsUrl: "held.m3u8" });
  await expect(startLive("news", "slot", true)).rejects.toMatchObject({ status: 0, code: "NETWORK" });
});

it("asks for ads only where the player module can show them", () => {
  const values = Object.fromEntries(
    ["native_player_enabled", "ads_enabled"].flatMap((key) => [
      [key, true],
      [`${key}_android_tv`, true],
    ]),
  );
  const kinds = [true, false].map((hasModule) => engineKindFor(values, "android_tv", hasModule));
  expect(kinds).toEqual(["native", "standard"]);
  expect(engineKindFor(values, null, true)).toBe("standard");
  const queries = kinds.map((engine) =>
    playbackAdsQuery({ values, platform: "android_tv", engine, adConsent: "granted" }),
  );
  expect(queries.map(({ ads }) => ads)).toEqual(["on", "off"]);
});
