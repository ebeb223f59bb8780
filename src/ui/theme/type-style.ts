import { clamp } from "vyx-common/models/values";
import { type TypeRole, tokens } from "./tokens";

export interface TypeStyle {
  /** One of the packaged faces: the weight is the face's own. */
  fontFamily: string;
  fontSize: number;
  lineHeight: number;
  letterSpacing: number;
}

type Weight = 400 | 500 | 600 | 700;

const LATIN_FACES: Readonly<Record<Weight, string>> = {
  400: "IBMPlexSans_400Regular",
  500: "IBMPlexSans_500Medium",
  600: "IBMPlexSans_600SemiBold",
  700: "IBMPlexSans_700Bold",
};

const ARABIC_FACES: Readonly<Record<Weight, string>> = {
  400: "IBMPlexSansArabic_400Regular",
  500: "IBMPlexSansArabic_500Medium",
  600: "IBMPlexSansArabic_600SemiBold",
  700: "IBMPlexSansArabic_700Bold",
};

export const MONO = "IBMPlexMono_400Regular";
/** For digits that must line up: PIN and one-time-code cells. */
export const MONO_500 = "IBMPlexMono_500Medium";

/** Arabic needs taller lines than the Latin text of the same role. */
const ARABIC_ROLES: Partial<Record<TypeRole, TypeRole>> = {
  rail_title: "ar_rail_title",
  poster_title: "ar_poster_title",
  meta: "ar_meta",
  label: "ar_label",
  body: "ar_body",
  title: "ar_title",
  heading: "ar_title",
  display_md: "ar_display",
};

export function fontFor(locale: string | undefined, weight: number): string {
  const nearest = clamp(Math.round(weight / 100) * 100, 400, 700) as Weight;
  return (locale === "ar" ? ARABIC_FACES : LATIN_FACES)[nearest];
}

export function typeStyle(locale: string | undefined, style: TypeRole, weight?: number): TypeStyle {
  const arabic = locale === "ar";
  const role = (arabic && ARABIC_ROLES[style]) || style;
  const { family, fontSize, fontWeight, lineHeight, letterSpacing } = tokens.typography[role];
  return {
    fontFamily: family === "mono" ? MONO : fontFor(locale, weight ?? fontWeight),
    fontSize,
    lineHeight,
    letterSpacing: arabic ? 0 : letterSpacing * fontSize,
  };
}

// How far a text grows with the text size that the viewer sets on the device. Others grow without a limit.

/** For a text that is as large as its box allows. */
export const FITTED = { maxFontSizeMultiplier: 1 } as const;
/** For a text that shares its line or a small box with others. */
export const TIGHT = { maxFontSizeMultiplier: 1.3 } as const;
/** For a text that may widen or wrap, beside controls that must stay in sight. */
export const ROOMY = { maxFontSizeMultiplier: 1.5 } as const;
