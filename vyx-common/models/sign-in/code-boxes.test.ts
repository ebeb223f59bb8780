import { expect, test } from "vitest";
import { applyBoxInput, CODE_LENGTH, completesCode } from "./code-boxes";

/** "12____" as six boxes. */
const boxes = (text: string) => [...text].map((digit) => (digit === "_" ? "" : digit));

test.each([
  { what: "a digit in an empty box", at: 0, before: "______", text: "7", after: "7_____", focus: 1, last: 0 },
  { what: "a digit behind another", at: 2, before: "123___", text: "34", after: "1234__", focus: 4, last: 3 },
  {
    what: "a digit over a selected one",
    at: 2,
    before: "123___",
    text: "9",
    after: "129___",
    focus: 3,
    last: 2,
  },
  { what: "a pasted code", at: 0, before: "______", text: "١٢٣ 456", after: "123456", focus: 5, last: 5 },
  { what: "a code pasted late", at: 3, before: "987___", text: "123456", after: "987123", focus: 5, last: 5 },
  { what: "a letter over a digit", at: 1, before: "12____", text: "x", after: "1_____", focus: 1, last: -1 },
])("$what", ({ at, before, text, after, focus, last }) => {
  expect(applyBoxInput(boxes(before), at, text, CODE_LENGTH)).toEqual({
    digits: boxes(after),
    focusIdx: focus,
    lastFilled: last,
  });
});

test.each([
  { what: "the last digit", at: 5, before: "12345_", text: "6", sends: true },
  { what: "another last digit", at: 5, before: "123456", text: "67", sends: false },
  { what: "a last digit in place of the old one", at: 5, before: "123456", text: "7", sends: true },
  { what: "the same last digit again", at: 5, before: "123456", text: "6", sends: false },
  { what: "a letter beside the last digit", at: 5, before: "123456", text: "6x", sends: false },
  { what: "a pasted code", at: 0, before: "______", text: "123456", sends: true },
  { what: "a digit that leaves a gap", at: 5, before: "1234__", text: "6", sends: false },
  { what: "a digit in the middle", at: 2, before: "12_456", text: "3", sends: false },
])("$what sends the code: $sends", ({ at, before, text, sends }) => {
  const held = boxes(before);
  expect(completesCode(held, applyBoxInput(held, at, text, CODE_LENGTH))).toBe(sends);
});
