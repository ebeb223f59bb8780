import { expect, test } from "vitest";
import { devicesCountKey, pluralKey } from "./plural";

test.each([
  [0, "", ""],
  [1, "One", "One"],
  [2, "", "Two"],
  [3, "", "Few"],
  [10, "", "Few"],
  [11, "", ""],
  [102, "", ""],
  [103, "", "Few"],
])("the form for %i", (count, english, arabic) => {
  expect(pluralKey("title.seasons", count, "en")).toBe(`title.seasons${english}`);
  expect(pluralKey("title.seasons", count, "ar")).toBe(`title.seasons${arabic}`);
});

test("a count of devices never reads the heading", () => {
  expect([0, 1, 2, 3].map((count) => devicesCountKey(count, "ar"))).toEqual([
    "account.devicesMany",
    "account.devicesOne",
    "account.devicesTwo",
    "account.devicesMany",
  ]);
  expect(devicesCountKey(2, "en")).toBe("account.devicesMany");
});
