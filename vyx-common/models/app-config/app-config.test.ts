import "../../brand/pandovira";
import { expect, test } from "vitest";
import {
  ALL_TOGGLES_OFF,
  contentVersionMoved,
  defaultConfig,
  normaliseConfig,
  togglesFrom,
} from "./app-config";

const fallback = { ...defaultConfig({ downloads: true, unknown: true, payments: "yes" }), contentVersion: 7 };

test("the defaults take the brand's own toggles and nothing else of it", () => {
  expect(fallback.toggles).toEqual({ ...ALL_TOGGLES_OFF, downloads: true });
});

test.each([null, undefined, [], "config", 7])("%j is no document", (input) => {
  expect(normaliseConfig(input, fallback)).toBe(fallback);
});

test.each([
  { input: {}, field: "toggles", value: fallback.toggles },
  {
    input: { toggles: { shorts: true, more: true } },
    field: "toggles",
    value: { ...ALL_TOGGLES_OFF, shorts: true },
  },
  { input: { toggles: { shorts: "yes" } }, field: "toggles", value: ALL_TOGGLES_OFF },
  { input: { toggles: [] }, field: "toggles", value: fallback.toggles },
  { input: {}, field: "switches", value: fallback.switches },
  { input: { switches: { "watch.guest": "true", any: false } }, field: "switches", value: { any: false } },
  { input: { contentVersion: 12 }, field: "contentVersion", value: 12 },
  { input: { contentVersion: 12.5 }, field: "contentVersion", value: 0 },
  { input: { contentVersion: -3 }, field: "contentVersion", value: 0 },
  { input: { contentVersion: "12" }, field: "contentVersion", value: 0 },
  { input: {}, field: "contentVersion", value: 0 },
  { input: { supportedLanguages: ["ar"] }, field: "supportedLanguages", value: ["ar"] },
  { input: { supportedLanguages: [] }, field: "supportedLanguages", value: ["en", "ar"] },
  { input: { supportedLanguages: ["en", 1] }, field: "supportedLanguages", value: ["en", "ar"] },
  { input: { maintenance: { on: true, until: 5 } }, field: "maintenance", value: { on: true, until: 5 } },
  { input: { maintenance: [] }, field: "maintenance", value: { on: false } },
  { input: { resendSeconds: "5" }, field: "resendSeconds", value: 60 },
])("$input gives $field $value", ({ input, field, value }) => {
  expect(normaliseConfig(input, fallback)).toHaveProperty(field, value);
});

test("unknown fields are dropped", () => {
  expect(normaliseConfig({ surprise: 1 }, fallback)).not.toHaveProperty("surprise");
});

test("social sign-in follows its switch", () => {
  const withSwitch = (on: unknown) =>
    normaliseConfig({ switches: { "social_signin.enabled": on } }, fallback);
  expect(togglesFrom(withSwitch(true)).socialSignIn).toBe(true);
  expect(togglesFrom(withSwitch("true")).socialSignIn).toBe(false);
});

test("the content version moves only from a known one", () => {
  expect([contentVersionMoved(undefined, 5), contentVersionMoved(4, 5), contentVersionMoved(5, 5)]).toEqual([
    false,
    true,
    false,
  ]);
});
