import { describe, expect, it } from "vitest";
import type { AudienceScreen } from "../content";
import { ApiError } from "../service";
import { homeModel, screenCacheKey, screenRequest } from "./screen-model";
import { readyToFetch, screenQueryFor } from "./screen-query";
import { isAudienceScreen, personalRowKeys, screenEndsAt, screenFitsProfile } from "./shown-screen";

const adult = { id: "layla", kind: "adult" } as const;
const child = { id: "noor", kind: "kids" } as const;
const policy = { ageBand: "5-8", maxMaturityRank: 1 } as const;

describe("the screen of", () => {
  it.each([
    ["a guest", null, null, { audience: "signed-out", maxMaturityRank: 5 }],
    ["an adult", adult, null, { audience: "adult", maxMaturityRank: 5 }],
    ["a child", child, policy, { audience: "kids-5-8", maxMaturityRank: 1 }],
    ["a child whose rules aren't known", child, null, {}],
  ])("%s", (_, profile, rules, query) => {
    expect(screenQueryFor(profile, rules, "android", 0)).toEqual({ platform: "android", ...query });
    expect(screenQueryFor(profile, rules, "android", 7).v).toBe(7);
  });
});

it("waits for a child's rules only", () => {
  expect([readyToFetch(null, true), readyToFetch(adult, true), readyToFetch(child, true)]).toEqual([
    true,
    true,
    false,
  ]);
  expect(readyToFetch(child, false)).toBe(true);
});

it.each([
  ["signed-out", null, null, undefined, true],
  ["adult", null, null, undefined, false],
  ["adult", adult, null, undefined, true],
  ["kids-5-8", adult, null, "layla", false],
  ["kids-5-8", child, policy, undefined, true],
  ["kids-9-12", child, policy, "noor", false],
  ["kids-9-12", child, null, "noor", true],
  ["kids-9-12", child, null, "other", false],
  ["adult", child, null, "noor", false],
])(
  "a screen for %s, viewer %o with %o, fetched for %s: fits %s",
  (audience, profile, rules, fetchedFor, fits) => {
    expect(screenFitsProfile({ audience }, profile, rules, fetchedFor)).toBe(fits);
  },
);

it("asks for each personal row once, and for none of a guest's", () => {
  const sections = [
    { personal: true, rowKey: "continue" },
    { personal: false, rowKey: "other" },
    { personal: true },
    { personal: true, rowKey: "my-list" },
    { personal: true, rowKey: "continue" },
  ];
  const screen = { audience: "adult", sections } as unknown as AudienceScreen;
  expect(personalRowKeys(screen)).toEqual(["continue", "my-list"]);
  expect(personalRowKeys({ ...screen, audience: "signed-out" })).toEqual([]);
});

it("knows a screen by its outline", () => {
  const screen = { key: "home", audience: "adult", sections: [] };
  expect(isAudienceScreen(screen)).toBe(true);
  for (const other of [null, "home", {}, { ...screen, sections: {} }, { ...screen, audience: 1 }]) {
    expect(isAudienceScreen(other)).toBe(false);
  }
});

describe("a screen's requests", () => {
  it("wait for the audience, and are kept apart by viewer", () => {
    expect(screenRequest("home", child, null, "android")).toBeNull();
    const request = screenRequest("home", adult, null, "androidtv", 3);
    expect(request && screenCacheKey(request)).toBe("home|adult|androidtv|5");
    expect(screenCacheKey({ key: "live", query: {} })).toBe("live|||");
  });

  it("take up a stored copy, and run on its own clock", () => {
    const clock = { now: () => 5000 };
    const stored = { key: "home", audience: "adult", sections: [], generatedAt: "1970-01-01T01:00:00Z" };
    const shown = homeModel.fromCache({ ...stored, cachedFor: "layla" }, clock);
    expect(shown).toMatchObject({ receivedAt: 5000, fetchedFor: "layla" });
    expect(shown && homeModel.nowMs(shown, { now: () => 8000 })).toBe(3_603_000);
    expect(homeModel.fromCache({ ...stored, key: "live" }, clock)).toBeUndefined();
  });

  it("tell a failed row from a cancelled one", async () => {
    const failing = (error: unknown) => ({ getPersonalRow: () => Promise.reject(error) });
    expect(await homeModel.fetchRow(failing(new ApiError(500, "X")), "continue")).toEqual({
      status: "error",
    });
    const cancel = Object.assign(new Error(), { name: "AbortError" });
    await expect(homeModel.fetchRow(failing(cancel), "continue")).rejects.toBe(cancel);
  });
});

it.each([
  [["20:30", "20:10", "19:50"], 10 * 60_000],
  [["19:50"], undefined],
  [[], undefined],
])("with programmes until %j, ends after %s ms on the device's clock", (ends, leftMs) => {
  const receivedAt = 5000;
  const items = ends.map((end) => ({ kind: "channel", onNow: { end: `2026-03-09T${end}:00Z` } }));
  const screen = {
    generatedAt: "2026-03-09T20:00:00Z",
    sections: [{ items: [{ kind: "title" }, { kind: "channel" }, ...items] }],
  } as unknown as AudienceScreen;
  expect(screenEndsAt({ screen, receivedAt })).toBe(leftMs && receivedAt + leftMs);
});
