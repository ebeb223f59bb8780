import { expect, test } from "vitest";
import { tvButtonSize, tvScale, tvSizeBox, tvTypeBox } from "./tv-size";
import { tvType, tvTypeSize } from "./tv-type";

test("the board shrinks with the window and never grows", () => {
  const scales = [undefined, 0, -5, Number.NaN, 960, 1280, 1920, 3840].map((width) =>
    tvScale(width === undefined ? undefined : { width }),
  );
  expect(scales).toEqual([1, 1, 1, 1, 0.5, 2 / 3, 1, 1]);
  expect(tvButtonSize({ width: 1280 }).height).toBeCloseTo(42.67, 2);
  expect(tvButtonSize({ width: 960 }, { padding: 16 })).toMatchObject({ padding: 8, gap: 6, square: 32 });
});

test.each([
  ["en", "tv_title", 48, 56, 0],
  ["en", "code", 24, 36.92, 0],
  ["ar", "label", 24, 37.71, 0],
  ["en", "display_xl", 64, 68, -1.28],
] as const)("%s text in the role %s can be read from a sofa", (locale, role, size, line, spacing) => {
  const style = tvType(locale, role);
  expect(style.fontSize).toBe(size);
  expect(style.lineHeight).toBeCloseTo(line, 2);
  expect(style.letterSpacing).toBeCloseTo(spacing, 2);
});

test("a size of its own is raised and holds its line", () => {
  expect(tvTypeSize("ar", 20, 22, undefined, 600)).toMatchObject({
    fontFamily: "IBMPlexSansArabic_600SemiBold",
    fontSize: 24,
    lineHeight: 24,
    letterSpacing: 0,
  });
  expect(tvSizeBox(72, 76, { width: 960 })).toEqual({ fontSize: 36, lineHeight: 38 });
  expect(tvTypeBox("tv_label", { width: 960 })).toEqual({ fontSize: 12, lineHeight: 15 });
});

test("Arabic letters are whole and their lines no further apart", () => {
  const { paddingBottom = 0, marginBottom = 0 } = tvType("ar", "tv_label");
  expect(paddingBottom).toBeGreaterThan(4);
  expect(paddingBottom + marginBottom).toBe(0);
});
