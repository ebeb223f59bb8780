import { expect, test } from "vitest";
import { colourToken, initialOf } from "./profile-tile";

test.each([
  ["  layla", "L"],
  ["𝒜li", "𝒜"],
  ["ليلى", "ل"],
  ["  ", "?"],
])("the initial of %j is %s", (name, initial) => {
  expect(initialOf(name)).toBe(initial);
});

test("a colour of the service is a key of the theme", () => {
  expect(["tile-lapis", "kids"].map(colourToken)).toEqual(["tileLapis", "kids"]);
});
