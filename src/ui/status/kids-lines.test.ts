import "vyx-common/brand/pandovira";
import { expect, test } from "vitest";
import { kidsLines } from "./kids-lines";

const key = (name: string) => name;
const bedtime = { start: "20:30", end: "07:00" };
const policy = { bedtime: null, dailyLimitMin: null, watchedTodaySec: 0 };
const limited = (leftMin: number) => ({ ...policy, dailyLimitMin: leftMin + 1, watchedTodaySec: 119 });

test.each([
  ["nothing known", null, false, "en", null],
  ["a failure", null, true, "en", [undefined, "kids.policyError"]],
  ["no rules", policy, false, "en", [undefined, "kids.noLimit"]],
  ["a bedtime alone", { ...policy, bedtime }, false, "en", ["kids.bedtime", undefined]],
  ["both", { ...limited(5), bedtime }, false, "en", ["kids.bedtime", "kids.left"]],
  ["all watched", { ...limited(5), watchedTodaySec: 9999 }, false, "en", [undefined, "kids.leftNone"]],
  ["a minute", limited(1), false, "en", [undefined, "kids.leftOne"]],
  ["two in Arabic", limited(2), false, "ar", [undefined, "kids.leftTwo"]],
  ["a hundred and three in Arabic", limited(103), false, "ar", [undefined, "kids.leftFew"]],
] as const)("the kids band with %s", (_, rules, failed, locale, lines) => {
  const told = kidsLines(rules, failed, locale, key);
  expect(told && [told.bedtime, told.watching]).toEqual(lines);
});
