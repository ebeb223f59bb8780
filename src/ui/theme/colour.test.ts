import { expect, test } from "vitest";
import { withAlpha } from "./colour";
import { tokens } from "./tokens";

test.each([
  ["#abc", 2, "rgba(170, 187, 204, 1)"],
  [" #ECE7DF ", -1, "rgba(236, 231, 223, 0)"],
  ["#151311", 0.4, "rgba(21, 19, 17, 0.4)"],
])("%s at %d", (colour, alpha, text) => {
  expect(withAlpha(colour, alpha)).toBe(text);
});

test.each([tokens.color.scrim, "#abcd", "#12345678", "red"])("%s is no opaque hex colour", (colour) => {
  expect(() => withAlpha(colour, 1)).toThrow(`Not an opaque hex colour: ${colour}`);
});
