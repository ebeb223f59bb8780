import { expect, it } from "vitest";
import { nameStyle } from "./name-style";

const box = { width: 960, lines: 1, fontSize: 80, lineHeight: 84, letterSpacing: -1.6 };

it("makes a long name smaller, down to half", () => {
  expect(nameStyle("Nour", box, "en")).toMatchObject({ fontSize: 80, lineHeight: 84, letterSpacing: -1.6 });
  expect(nameStyle("Captain Noora and the Tin Whale", box, "en").fontSize).toBeLessThan(60);
  const longest = "x".repeat(200);
  expect(nameStyle(longest, box, "en")).toMatchObject({ fontSize: 40, lineHeight: 84 });
  expect(nameStyle(longest, { ...box, lines: 2 }, "en")).toMatchObject({ fontSize: 40, lineHeight: 42 });
});

it("gives Arabic letters room above and below", () => {
  expect(nameStyle("نور", box, "ar")).toMatchObject({ fontSize: 80, lineHeight: 104, letterSpacing: 0 });
});

/** Measured in em: a line's middle above its baseline, and how far "É" and "g", "حرفًا" and "مطرٍ" reach from there. */
const FACES = { en: { middle: 0.375, top: 0.98, feet: 0.22 }, ar: { middle: 0.335, top: 1.2, feet: 0.63 } };

it.each(["en", "ar"] as const)(
  "shows letters and their marks whole in %s, and takes no room for it",
  (locale) => {
    const { fontSize = 0, lineHeight = 0, ...room } = nameStyle("Pearl", box, locale);
    const { paddingTop = 0, marginTop = 0, paddingBottom = 0, marginBottom = 0 } = room;
    const { middle, top, feet } = FACES[locale];
    expect(lineHeight / 2 + Number(paddingTop)).toBeGreaterThan((top - middle) * fontSize);
    expect(lineHeight / 2 + Number(paddingBottom)).toBeGreaterThan((middle + feet) * fontSize);
    expect([Number(paddingTop) + Number(marginTop), Number(paddingBottom) + Number(marginBottom)]).toEqual([
      0, 0,
    ]);
  },
);
