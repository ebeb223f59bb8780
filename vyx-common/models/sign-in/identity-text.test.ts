import { expect, test } from "vitest";
import { emphasisParts, identityInitial } from "./identity-text";

test("a part is split off where it first occurs", () => {
  expect(emphasisParts("to a@b.c, a@b.c", "a@b.c")).toEqual(["to ", "a@b.c", ", a@b.c"]);
  expect(emphasisParts("to you", "a@b.c")).toBeUndefined();
  expect(emphasisParts("to you", "")).toBeUndefined();
});

test.each([
  [" name@example.com", "N"],
  ["سارة@example.com", "س"],
  ["+971 50 123 4567", "?"],
  ["", "?"],
])("the initial of %s is %s", (shown, initial) => {
  expect(identityInitial(shown)).toBe(initial);
});
