import "vyx-common/brand/pandovira";
import { expect, it, vi } from "vitest";
import type { Profile } from "vyx-common/models/service";
import { profilePolicies } from "./profile-policies";

const world = vi.hoisted(() => ({ now: 0 }));
vi.mock("../../api/client", () => ({
  apiClient: {
    getProfilePolicy: async () => ({
      maxMaturityRank: 1,
      bedtime: { start: "20:00", end: "07:00" },
      dailyLimitMin: null,
      watchedTodaySec: 0,
    }),
  },
  serviceNow: () => world.now,
}));
vi.mock("../content/reads", () => ({}));
vi.mock("../freshness", () => ({}));
vi.mock("./session-provider", () => ({}));

it("keeps a child's bedtime by the service's clock, though the device's is wrong", async () => {
  profilePolicies.follow({ activeProfile: { id: "noor", kind: "kids" } as Profile });
  await vi.waitFor(() => expect(profilePolicies.state().loading).toBe(false));
  const stops = ["2026-03-03T15:00:00Z", "2026-03-03T17:00:00Z"].map((time) => {
    world.now = Date.parse(time);
    return profilePolicies.stopNow();
  });
  expect(stops).toEqual([null, "KIDS_BEDTIME"]);
});
