import { expect, test } from "vitest";
import { cardArt, logoBox, withLogoAlt } from "./card-art";

const image = { url: "cover" };
const logo = { url: "logo" };

test.each([
  ["both", { image, logo }, {}, { cover: image, logo, over: true, nameTile: false }],
  ["a cover that failed", { image, logo }, { image: true }, { logo, over: false, nameTile: false }],
  ["a logo that failed", { image, logo }, { logo: true }, { cover: image, over: false, nameTile: false }],
  ["all failed", { image, logo }, { image: true, logo: true }, { over: false, nameTile: true }],
  ["an empty address", { image: { url: "" } }, {}, { over: false, nameTile: true }],
])("artwork: %s", (_, item, failed, art) => {
  expect(cardArt(item, failed)).toEqual(art);
});

test.each([
  [240, 135, false, [154, 86, 24, 43]],
  [240, 135, true, [62, 62, 37, 89]],
  [128, 192, false, [82, 123, 35, 23]],
  [128, 192, true, [88, 88, 52, 20]],
])("the logo of a card of %i × %i, over a cover: %s", (width, height, over, box) => {
  const { top, start, ...size } = logoBox(width, height, over);
  expect([size.width, size.height, top, start]).toEqual(box);
});

test("a logo's own words are spoken only when they add something", () => {
  expect(withLogoAlt("Orbit ", { url: "", alt: " Orbit" })).toBe("Orbit ");
  expect(withLogoAlt("Orbit", { url: "", alt: " " })).toBe("Orbit");
  expect(withLogoAlt("The news, Channel One", { url: "", alt: "Channel One" })).toBe("The news, Channel One");
  expect(withLogoAlt("Orbit", { url: "", alt: " A ring " })).toBe("Orbit, A ring");
});
