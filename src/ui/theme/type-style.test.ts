import { expect, test } from "vitest";
import { fontFor, typeStyle } from "./type-style";

test.each([
  ["en", "display_xl", undefined, "IBMPlexSans_600SemiBold", 64, 68, -1.28],
  ["ar", "display_xl", undefined, "IBMPlexSansArabic_600SemiBold", 64, 68, 0],
  ["ar", "heading", undefined, "IBMPlexSansArabic_500Medium", 22, 32, 0],
  ["ar", "timecode", undefined, "IBMPlexMono_400Regular", 14, 20, 0],
  ["en", "code", 700, "IBMPlexMono_400Regular", 13, 20, 0],
  ["en", "label", 600, "IBMPlexSans_600SemiBold", 14, 18, 0],
  ["fr", "ar_body", undefined, "IBMPlexSans_400Regular", 16, 28, 0],
] as const)("%s %s %s", (locale, style, weight, fontFamily, fontSize, lineHeight, letterSpacing) => {
  expect(typeStyle(locale, style, weight)).toEqual({ fontFamily, fontSize, lineHeight, letterSpacing });
});

test("a weight takes the nearest packaged face", () => {
  expect([300, 449, 450, 650, 1000].map((weight) => fontFor("en", weight))).toEqual([
    "IBMPlexSans_400Regular",
    "IBMPlexSans_400Regular",
    "IBMPlexSans_500Medium",
    "IBMPlexSans_700Bold",
    "IBMPlexSans_700Bold",
  ]);
});
