import type { Locale } from "../../brand";

/** What there is of these, for a screen reader. */
export const spokenList = (locale: Locale, parts: readonly (string | false | undefined)[]): string =>
  parts.filter(Boolean).join(locale === "ar" ? "، " : ", ");
