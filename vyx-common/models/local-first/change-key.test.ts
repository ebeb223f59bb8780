/*
 * Checks the form of generated keys with and without a platform source.
 */
import { afterEach, expect, it, vi } from "vitest";
import { randomKey } from "./change-key";

const UUID = /^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/;

afterEach(() => vi.unstubAllGlobals());

it("makes random UUIDs, also where the platform has none", () => {
  expect(randomKey(Math.random)).toMatch(UUID);
  vi.stubGlobal("crypto", undefined);
  expect(randomKey(Math.random)).toMatch(UUID);
  // 0.999 gives the digit 15 everywhere: f for an x, and (15 & 3) | 8 = 11, so b, for the y.
  expect(randomKey(() => 0.999)).toBe("ffffffff-ffff-4fff-bfff-ffffffffffff");
});
