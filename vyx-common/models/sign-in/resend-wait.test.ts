import { expect, test } from "vitest";
import { mmss, resendRemaining } from "./resend-wait";

test("a wait is counted in whole seconds, and ends at none", () => {
  expect(resendRemaining(1000, 30, 1000)).toBe(30);
  expect(resendRemaining(1000, 30, 1001)).toBe(30);
  expect(resendRemaining(1000, 30, 2000)).toBe(29);
  expect(resendRemaining(1000, 30, 99_000)).toBe(0);
  expect([9, 65, 600].map(mmss)).toEqual(["0:09", "1:05", "10:00"]);
});
