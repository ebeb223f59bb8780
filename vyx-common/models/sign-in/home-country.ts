import type { SignInMode } from "./sign-in-modes";

export const DIAL_COUNTRY: Readonly<Record<string, string>> = {
  "+971": "AE",
  "+966": "SA",
  "+974": "QA",
  "+965": "KW",
  "+973": "BH",
  "+968": "OM",
  "+20": "EG",
  "+44": "GB",
  "+353": "IE",
  "+1": "US",
};

const countryOf = (dialCode: string): string | undefined =>
  Object.hasOwn(DIAL_COUNTRY, dialCode) ? DIAL_COUNTRY[dialCode] : undefined;

/** The countries that a new account may choose from. */
export function countriesFor(dialCodes: readonly string[], territory: string): string[] {
  const countries = new Set(dialCodes.map(countryOf).filter((country) => country !== undefined));
  return countries.has(territory) ? [...countries] : [territory, ...countries];
}

export const defaultCountry = (mode: SignInMode, dialCode: string, fallback: string): string =>
  (mode === "phone" ? countryOf(dialCode) : undefined) ?? fallback;
