import { expect, it } from "vitest";
import { backdropTestId } from "./hero-art";

it.each([
  ["https://cdn.test/media/titles/abc/hero.jpg?w=1#x", "title-hero-art:titles/abc"],
  ["/media/titles/media/abc/hero.jpg", "title-hero-art:titles/media/abc"],
  ["HTTP://cdn.test/v1/content/a/0fA9-hero-sea-1920x1080-85.webp", "title-hero-art:assets/hero-sea"],
  ["https://cdn.test/media/hero.jpg", "title-hero-art"],
  ["https://cdn.test/other/hero.jpg", "title-hero-art"],
  [undefined, "title-hero-art"],
])("names the picture %s", (url, testID) => {
  expect(backdropTestId(url)).toBe(testID);
});
