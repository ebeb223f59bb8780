import { expect, test } from "vitest";
import { createMemoryToggles } from "./memory-toggles";

test.each([
  [undefined, true, false],
  [" Off ", false, false],
  ["maybe", true, false],
  ["on", true, true],
  ["yes", true, false],
  [false, false, false],
])("%j makes guest mode %j and another toggle %j", (value, guestMode, other) => {
  const toggles = createMemoryToggles({ guestModeEnabled: value, shorts: value });
  expect([toggles.guestModeEnabled(), toggles.isEnabled("shorts")]).toEqual([guestMode, other]);
});
