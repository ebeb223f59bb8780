import "../brand/pandovira";
import { expect, it } from "vitest";

const models = await import("vyx-common/models");
const { REMOTE_CONFIG_CATALOGUE } = await import("vyx-common/models/remote-config/catalogue");

it("is one entry over all models, with the texts that they need", () => {
  const { countKey, countLabel, devicesCountKey, leftKey, plural, pluralKey, translator } = models;
  const t = translator("en");
  expect([countLabel, plural].map((label) => label("title.episodes", 1, "en", t))).toEqual([
    "1 episode",
    "1 episode",
  ]);
  expect([pluralKey("title.episodes", 2, "ar"), countKey(1, "en"), leftKey(3, "ar")]).toEqual([
    "title.episodesTwo",
    "mystuff.countOne",
    "kids.leftFew",
  ]);
  expect(devicesCountKey(1, "en")).toBe("account.devicesOne");
  expect(models.screenPlatform("android", "android-tv")).toBe("androidtv");
  expect(models.ltrIsolate("a")).toBe("\u2066a\u2069");
  expect(models.sectionsFor(null)).toContain("devices");
  expect(models.guestModeEnabled(models.createMemoryToggles({ guestModeEnabled: "off" }))).toBe(false);
  expect([models.ARABIC_ARTICLE, models.CONTENT_SCHEMA_VERSION]).toEqual(["ال", 1]);
});

it("has the catalogue of parameters as an entry of its own", () => {
  expect(REMOTE_CONFIG_CATALOGUE).toBe(models.REMOTE_CONFIG_CATALOGUE);
});
