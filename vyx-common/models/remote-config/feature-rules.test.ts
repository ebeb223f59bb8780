import { expect, it } from "vitest";
import {
  adsInEffect,
  consentPromptInEffect,
  csaiTimeoutMs,
  homeScreenInEffect,
  nativePlayerInEffect,
  skipInEffect,
} from "./feature-rules";

const on = (key: string, ...platforms: string[]) =>
  Object.fromEntries([key, ...platforms.map((platform) => `${key}_${platform}`)].map((name) => [name, true]));

it("needs a feature's own switch and the platform's", () => {
  const rules = [
    [skipInEffect, "ads_skip_enabled"],
    [consentPromptInEffect, "consent_prompt_enabled"],
    [nativePlayerInEffect, "native_player_enabled"],
  ] as const;
  for (const [inEffect, key] of rules) {
    expect(inEffect(on(key, "android_tv"), "android_tv")).toBe(true);
    expect(inEffect(on(key, "android"), "android_tv")).toBe(false);
    expect(inEffect({ ...on(key, "android_tv"), [key]: false }, "android_tv")).toBe(false);
    expect(inEffect({ [key]: "on", [`${key}_android_tv`]: 1 }, "android_tv")).toBe(false);
  }
});

it("never uses the native player where there is none", () => {
  expect(nativePlayerInEffect(on("native_player_enabled", "web"), "web")).toBe(false);
});

it("plays ads on televisions with the native engine only", () => {
  const values = on("ads_enabled", "android_tv", "web");
  expect(adsInEffect(values, "android_tv", "native")).toBe(true);
  expect(adsInEffect(values, "android_tv", "standard")).toBe(false);
  expect(adsInEffect(values, "android_tv", "other")).toBe(false);
  expect(adsInEffect(values, "web", "other")).toBe(true);
  expect(adsInEffect(values, "android", "native")).toBe(false);
});

it("shows the classic home screen unless both switches are on", () => {
  expect(homeScreenInEffect({}, "android_tv")).toBe("classicHomeScreen");
  expect(homeScreenInEffect(on("modern_home_screen_enabled", "android_tv"), "android_tv")).toBe(
    "modernHomeScreen",
  );
});

it.each([
  [750, 3000, 750],
  [0, 3000, 3000],
  [0, 20_000, 2000],
])("with a platform time-out of %i and a global one of %i, a break has %i ms", (own, global, expected) => {
  const values = { ads_csai_timeout_ms: global, ads_csai_timeout_ms_android_tv: own };
  expect(csaiTimeoutMs(values, "android_tv")).toBe(expected);
});
