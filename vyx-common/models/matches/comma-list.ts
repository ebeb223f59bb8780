import type { Locale } from "../../brand";

/** Joins the parts with the commas of the language, without the empty ones. */
export const commaList = (locale: Locale, parts: readonly (string | false | undefined)[]): string =>
  parts.filter(Boolean).join(locale === "ar" ? "، " : ", ");
