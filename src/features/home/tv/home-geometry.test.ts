import { expect, test } from "vitest";
import { tvCardLabel, tvCardSize } from "../../../tv/rail/card-size";
import { tvHeroLayout, tvHomeSkeleton } from "./hero-layout";

const AT_1280 = { width: 1280 };
const AT_960 = { width: 960 };

test.each([
  ["landscape-240", undefined, [400, 225], [27, 60, 87]],
  ["top10", { width: 2560 }, [240, 360], [35, 60, 95]],
  ["square", undefined, [240, 240], [28, 60, 88]],
  ["vertical-132", undefined, [240, 427], [39, 60, 99]],
  ["landscape-240", AT_1280, [267, 150], [23, 40, 63]],
  ["landscape-240", AT_960, [200, 113], [20, 30, 50]],
  ["portrait-128", AT_960, [120, 180], [24, 30, 54]],
  ["vertical-132", AT_960, [120, 214], [26, 30, 56]],
] as const)("a %s card in a window %o has its size and its label's room", (shape, window, size, label) => {
  expect(Object.values(tvCardSize(shape, window))).toEqual(size);
  expect(Object.values(tvCardLabel(shape, window))).toEqual(label);
});

test("the hero keeps its proportions in every window", () => {
  expect(tvHeroLayout()).toEqual({
    art: { width: 880, height: 495 },
    pillTop: 96,
    pillEnd: 96,
    pillHeight: 58,
    textTop: 164,
    textWidth: 760,
    gap: 16,
    title: { fontSize: 80, lineHeight: 84, letterSpacing: -1.6 },
    synopsis: { fontSize: 28, lineHeight: 36 },
    railTop: 600,
  });
  expect(tvHeroLayout(AT_1280)).toMatchObject({
    art: { width: 587, height: 330 },
    textTop: 109,
    textWidth: 507,
    gap: 11,
    railTop: 400,
  });
  expect(tvHeroLayout(AT_960)).toMatchObject({
    art: { width: 440, height: 248 },
    pillHeight: 29,
    textTop: 82,
    title: { fontSize: 40, lineHeight: 42, letterSpacing: -0.8 },
  });
  expect(tvHomeSkeleton()).toEqual({
    card: { width: 400, height: 225 },
    count: 4,
    hero: {
      eyebrow: { width: 304, height: 16 },
      title: { width: 532, height: 84 },
      line: { width: 760, height: 18 },
      lines: 3,
    },
  });
});
