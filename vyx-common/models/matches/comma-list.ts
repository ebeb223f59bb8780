import type { Locale } from "../../brand";

/** What there is of these, with the commas of the language. */
export const commaList = (locale: Locale, parts: readonly (string | false | undefined)[]): string =>
  parts.filter(Boolean).join(locale === "ar" ? "، " : ", ");
