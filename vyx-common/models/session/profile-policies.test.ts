import "../../brand/pandovira";
import { expect, it, vi } from "vitest";
import { createFakeTimers, createMemoryStorage } from "../memory-ports";
import type { KidsPolicy } from "../profiles";
import { ApiError, INVALID_RESPONSE, type Profile } from "../service";
import { createProfilePolicies, PROFILE_POLICIES_KEY } from "./profile-policies";

const policy: KidsPolicy = {
  ageBand: "5-8",
  maxMaturityRank: 1,
  bedtime: null,
  dailyLimitMin: null,
  blockedTitleIds: ["ttl_kite"],
  watchedTodaySec: 0,
};
const of = (id: string, kind = "kids") => ({ activeProfile: { id, kind } as Profile });
const down = () => Promise.reject(new TypeError("Network request failed"));

function setUp(storage = createMemoryStorage()) {
  const timers = createFakeTimers();
  const getProfilePolicy = vi.fn(async (_: string) => policy);
  const policies = createProfilePolicies({ api: { getProfilePolicy }, storage, timers });
  return { policies, storage, timers, getProfilePolicy };
}

const settled = () => new Promise((resolve) => setTimeout(resolve));

it("keeps a child's rules for starts without the service, until the profile has left", async () => {
  const { policies, storage } = setUp();
  policies.follow(of("noor"));
  expect(policies.state()).toEqual({ profileId: "noor", policy: null, loading: true });
  await settled();
  expect(policies.state()).toEqual({ profileId: "noor", policy, loading: false });

  const next = setUp(storage);
  next.getProfilePolicy.mockImplementation(down);
  await next.policies.restore();
  next.policies.follow(of("noor"));
  expect(next.policies.state().policy).toEqual(policy);
  await settled();
  expect(next.policies.state()).toMatchObject({ policy, loading: false, error: expect.anything() });
  next.policies.follow(of("omar", "adult"));
  expect(next.policies.state()).toEqual({ profileId: null, policy: null, loading: false });
  next.policies.follow(of("noor"));
  expect(next.policies.state().policy).toEqual(policy);

  next.policies.follow({ activeProfile: null });
  next.policies.forget(["noor"]);
  expect(await storage.get(PROFILE_POLICIES_KEY)).toBe("{}");
});

it("holds a child to the daily limit by what the service said and the device has counted", async () => {
  const limited = { ...policy, dailyLimitMin: 30, watchedTodaySec: 1500 };
  const { policies, storage, timers, getProfilePolicy } = setUp();
  getProfilePolicy.mockResolvedValue(limited);
  policies.follow(of("noor"));
  await settled();
  policies.watched("noor", 299);
  policies.watched("omar", 600);
  policies.watched(null, 600);
  expect(policies.stopNow()).toBeNull();
  policies.watched("noor", 1);
  expect(policies.stopNow()).toBe("KIDS_LIMIT");

  // The service hasn't heard of it yet.
  policies.reload();
  await settled();
  expect(policies.stopNow()).toBe("KIDS_LIMIT");
  policies.follow(of("omar", "adult"));
  expect(policies.stopNow()).toBeNull();

  const next = setUp(storage);
  next.getProfilePolicy.mockImplementation(down);
  await next.policies.restore();
  next.policies.follow(of("noor"));
  expect(next.policies.stopNow()).toBe("KIDS_LIMIT");
  expect(next.policies.state().policy?.watchedTodaySec).toBe(1800);
  // Midnight in the market's zone, four hours before that in UTC.
  next.timers.advance(20 * 3_600_000 - 1);
  expect(next.policies.stopNow()).toBe("KIDS_LIMIT");
  next.timers.advance(1);
  expect(next.policies.stopNow()).toBeNull();
  expect(timers.pending()).toBe(0);
});

it("asks again until the service answers, and for nobody who is gone", async () => {
  const { policies, timers, getProfilePolicy } = setUp();
  getProfilePolicy.mockImplementationOnce(down);
  policies.follow(of("noor"));
  await settled();
  expect(policies.state().loading).toBe(false);
  timers.advance(2000);
  await settled();
  expect(policies.state()).toEqual({ profileId: "noor", policy, loading: false });

  getProfilePolicy.mockClear().mockImplementationOnce(down);
  policies.reload();
  await settled();
  policies.follow(of("omar", "adult"));
  timers.advance(60_000);
  expect(getProfilePolicy).toHaveBeenCalledOnce();
});

const newer = { activeProfile: { id: "noor", kind: "kids", isOfNewerKind: true } as Profile };

it.each([
  { answer: "no rules", error: new ApiError(404, "NOT_FOUND") },
  { answer: "rules of a newer kind", error: new ApiError(502, INVALID_RESPONSE) },
  { answer: "nothing", error: new ApiError(503, "DOWN") },
])("holds only a profile of a newer kind to the strictest rules when told $answer", async ({ error }) => {
  const { policies, getProfilePolicy, storage } = setUp();
  getProfilePolicy.mockRejectedValue(error);
  const rank = () => policies.state().policy?.maxMaturityRank;
  policies.follow(of("noor"));
  await settled();
  expect([rank(), policies.state().error]).toEqual([undefined, error]);

  // The account of an earlier version didn't tell them apart.
  policies.follow(newer);
  // A link may open a film before the service has responded.
  expect(rank()).toBe(0);
  await settled();
  expect([rank(), policies.stopNow()]).toEqual([0, null]);
  policies.follow(of("noor"));
  expect(rank()).toBeUndefined();
  expect(await storage.get(PROFILE_POLICIES_KEY)).toBeNull();
});

it.each([
  ["that can't be used", { ageBand: "5-8", dailyLimitMin: "60" }],
  [
    "of an earlier version that the service never told",
    { maxMaturityRank: 0, bedtime: null, dailyLimitMin: null, blockedTitleIds: [], watchedTodaySec: 0 },
  ],
])("counts kept rules %s as none", async (_, noor) => {
  const { policies } = setUp(createMemoryStorage({ [PROFILE_POLICIES_KEY]: JSON.stringify({ noor }) }));
  await policies.restore();
  policies.follow(of("noor"));
  expect(policies.state().policy).toBeNull();
});

it("keeps the rules in force while they are read again", async () => {
  const { policies, getProfilePolicy } = setUp();
  policies.reload();
  policies.follow(of("noor"));
  policies.reload();
  expect(getProfilePolicy).toHaveBeenCalledOnce();
  await settled();
  const changes = vi.fn();
  policies.subscribe(changes);
  const stricter = { ...policy, bedtime: { start: "19:30", end: "07:00" } };
  getProfilePolicy.mockResolvedValueOnce(stricter);
  policies.reload();
  expect(changes).not.toHaveBeenCalled();
  await settled();
  expect(policies.state()).toEqual({ profileId: "noor", policy: stricter, loading: false });
});
