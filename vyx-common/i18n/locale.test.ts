import { expect, test } from "vitest";
import { initialLocale, loadStoredLocale, storeLocale } from "./locale";

test.each([
  ["the viewer's choice", "ar", ["en-GB"], "ar"],
  ["the device's language", null, ["AR_ae"], "ar"],
  ["the first device language on offer", null, ["fr-FR", "ar-EG", "en"], "ar"],
  ["the default", null, ["fr-FR"], "en"],
] as const)("starts in %s", (_, stored, deviceLanguages, locale) => {
  expect(initialLocale(stored, deviceLanguages)).toBe(locale);
});

test.each([
  ["ar", "ar"],
  ["fr", null],
  ["", null],
  [null, null],
])("a stored %j counts as %j", async (stored, locale) => {
  const storage = { get: async () => stored, set: async () => {}, remove: async () => {} };
  expect(await loadStoredLocale(storage)).toBe(locale);
});

test("a storage that fails costs only the choice", async () => {
  const fail = async () => {
    throw new Error("disk full");
  };
  const storage = { get: fail, set: fail, remove: fail };
  expect(await loadStoredLocale(storage)).toBeNull();
  await expect(storeLocale(storage, "ar")).resolves.toBeUndefined();
});
