import type { Locale } from "vyx-common/brand";
import { LOCALES } from "../../app/locale";

/** The languages that the service supports; all of them when it knows none. */
export function offeredLocales(supportedLanguages: readonly string[]): readonly Locale[] {
  const supported = LOCALES.filter((locale) => supportedLanguages.includes(locale));
  return supported.length > 0 ? supported : LOCALES;
}
