import { expect, test } from "vitest";
import { meterLabelKey, passwordScore } from "./password-strength";

test.each([
  ["", 0],
  ["abc", 0],
  ["aB1!x", 1],
  ["abcdefgh", 1],
  ["abcdefg1", 2],
  ["ABCDefgh", 2],
  ["abcdef1!", 3],
  ["aBcdefg1!", 4],
  // Eight letters outside the basic plane, though sixteen units of text.
  ["𝐚𝐛𝐜𝐝𝐞𝐟𝐠", 0],
  ["سلام عليكم٣", 2],
])("%s scores %i", (password, score) => {
  expect(passwordScore(password)).toBe(score);
});

test("the meter explains itself until something is typed", () => {
  expect([meterLabelKey(""), meterLabelKey("abc")]).toEqual(["password.meterEmpty", "password.meter0"]);
});
