import { brandProfile, type Locale } from "../brand";

/** Regional settings for dates, times and money. */
export interface BrandFormat {
  timeZone: string;
  currency: string;
  territory: string;
}

export function brandFormat(): BrandFormat {
  const { timeZone, currency, territory } = brandProfile();
  return { timeZone, currency, territory: territory.code };
}

const REGIONAL: Readonly<Record<Locale, (territory: string) => string>> = {
  en: () => "en-GB",
  ar: (territory) => `ar-${territory}`,
};

export const localeTag = (locale: Locale, territory: string): string =>
  `${REGIONAL[locale](territory)}-u-ca-gregory-nu-latn`;

const ARABIC_DIGITS = /[\u0660-\u0669\u06f0-\u06f9]/g;

/** Some platforms ignore the numbering system that a locale tag asks for. */
export const latinDigits = (text: string): string =>
  text.replace(ARABIC_DIGITS, (digit) => String(digit.charCodeAt(0) & 0xf));

/** The digits that a viewer typed, whichever script their keyboard writes. */
export const typedDigits = (text: string): string => latinDigits(text).replace(/[^0-9]/g, "");
