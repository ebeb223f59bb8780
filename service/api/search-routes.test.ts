/*
 * Runs searches, suggestions and trending titles through a device client against a test service.
 * The first test moves one device from signed out to an adult and then to a kids profile, so the
 * order of its steps matters.
 */
import { describe, expect, it } from "vitest";
import { testService } from "../testing/test-service";

const service = testService();

describe("search", () => {
  it("finds what the profile may see, and remembers the query but not the way to it", async () => {
    const device = service.device();
    // Nobody is signed in yet, so this query isn't remembered and is missing from the recent list
    // below.
    expect(await device.search({ q: "night" })).toMatchObject({
      query: "night",
      total: 1,
      groups: [{ kind: "film", items: [{ id: "ttl_night" }] }],
    });
    await device.signIn();
    // "night f" begins with "nig" and replaces it; "kite" shares no beginning with it and goes in
    // front, which leaves two entries.
    for (const q of ["nig", "night f", "kite"]) await device.search({ q });
    expect((await device.getRecentSearches()).items.map(({ query }) => query)).toEqual(["kite", "night f"]);
    await device.clearRecentSearches("kite");
    expect((await device.getRecentSearches()).items).toMatchObject([{ query: "night f" }]);
    await device.clearRecentSearches();
    expect((await device.getRecentSearches()).items).toEqual([]);
    // The same query found one film before; for this profile it finds none.
    await device.setActiveProfile("prf_noor");
    expect(await device.search({ q: "night" })).toMatchObject({ total: 0, groups: [] });
  });

  it("suggests names and lists what is watched most", async () => {
    const device = service.device();
    expect((await device.searchSuggest("ha")).items).toMatchObject([{ kind: "title", id: "ttl_harbour" }]);
    const trending = await device.getTrending();
    expect(trending).toMatchObject({ market: "AE", marketName: "United Arab Emirates" });
    expect(trending.items.map(({ rank }) => rank)).toEqual([1, 2, 3, 4]);
  });
});
