import { expect, it } from "vitest";
import { createArtSlotFinder } from "./art-slot-finder";
import { artVariant, emptyRelease } from "./release.fixture";

const release = emptyRelease({
  art: {
    med_1: { "16x9-1280": artVariant("https://m.test/media/assets/med_1/16x9-1280.webp") },
    "w1-w2": { "w3-w4": artVariant("https://m.test/any") },
  },
});

it.each([
  ["https://m.test/media/assets/med_1/16x9-1280.webp", "med_1", "16x9-1280"],
  ["https://m.test/any", "w1-w2", "w3-w4"],
  ["https://other.test/x/media/assets/med_1/16x9-1280.png?v=2#a", "med_1", "16x9-1280"],
  ["https://m.test/content/a/0123ab-w1-w2-w3-w4.webp", "w1-w2", "w3-w4"],
  ["https://m.test/content/a/0123ab-med_1-16x9-1280.webp", "med_1", "16x9-1280"],
])("finds the image of %s", (url, artId, variant) => {
  expect(createArtSlotFinder({ active: () => release })(url)).toEqual({ artId, variant });
});

it.each([
  "https://m.test/media/assets/med_1/original.webp",
  "https://m.test/media/assets/constructor/name.webp",
  "https://m.test/content/a/0123-med_1-16x9-1280.webp",
  "https://m.test/content/a/0123ab--med_1-16x9-1280.webp",
  "https://m.test/elsewhere.webp",
])("finds none for %s", (url) => {
  expect(createArtSlotFinder({ active: () => release })(url)).toBeUndefined();
});

it("follows the active release", () => {
  let active = emptyRelease();
  const find = createArtSlotFinder({ active: () => active });
  expect(find("https://m.test/any")).toBeUndefined();
  active = release;
  expect(find("https://m.test/any")).toBeDefined();
});
