import { expect, it } from "vitest";
import { SIZES } from "../../../ui/theme/sizes";
import { framingTransform, modernHeroHeight, nextSlide, slideAt } from "./modern-hero-model";

it.each([
  [700, 420],
  [1000, 550],
  [1200, 600],
])("in a window of %i px the hero is %i px high", (window, height) => {
  expect(modernHeroHeight(window, SIZES.modernHero)).toBe(height);
});

it("goes round the slides", () => {
  expect([nextSlide(0, 5), nextSlide(4, 5), nextSlide(0, 0)]).toEqual([1, 0, 0]);
});

it.each([
  [780, 390, 3, 2],
  [2000, 390, 3, 2],
  [590, 390, 3, 2],
  [390, 0, 3, 0],
  [390, 390, 0, 0],
])("at %i px of pages %i px wide, with %i slides, shows slide %i", (offset, width, count, index) => {
  expect(slideAt(offset, width, count)).toBe(index);
});

it.each([
  [undefined, [{ scale: 1 }]],
  [{ x: 0, y: 0 }, [{ scale: 1 }]],
  [{ x: 0, y: 0, zoom: 0.5 }, [{ scale: 1 }]],
  [{ x: 0.5, y: 0.5, zoom: 2 }, [{ translateX: 0 }, { translateY: 0 }, { scale: 2 }]],
  [{ x: 0, y: 1, zoom: 5 }, [{ translateX: 100 }, { translateY: -200 }, { scale: 3 }]],
])("frames a picture by %o", (framing, transform) => {
  expect(framingTransform(framing as Parameters<typeof framingTransform>[0], 100, 200)).toEqual(transform);
});
