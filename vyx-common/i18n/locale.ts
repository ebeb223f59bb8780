import { LOCALES, type Locale } from "../brand";
import type { StoragePort } from "../models/ports";

export { LOCALES, type Locale };

export const I18N_ENTRY = "i18n";
export const LANGUAGE_NAMES: Readonly<Record<Locale, string>> = { en: "English", ar: "العربية" };
export const LOCALE_STORAGE_KEY = "app.locale";

export const isLocale = (value: unknown): value is Locale => LOCALES.some((locale) => locale === value);

/** The language to start in: the viewer's choice, else the first device language on offer, else the default. */
export function initialLocale(
  stored: Locale | null,
  deviceLanguages: readonly string[] = [],
  locales: readonly Locale[] = LOCALES,
): Locale {
  if (stored) return stored;
  for (const tag of deviceLanguages) {
    const language = tag.toLowerCase().split(/[-_]/)[0];
    const match = locales.find((locale) => locale === language);
    if (match) return match;
  }
  return locales[0] ?? "en";
}

export async function loadStoredLocale(storage: StoragePort): Promise<Locale | null> {
  try {
    const stored = await storage.get(LOCALE_STORAGE_KEY);
    return isLocale(stored) ? stored : null;
  } catch {
    return null;
  }
}

export async function storeLocale(storage: StoragePort, locale: Locale): Promise<void> {
  try {
    await storage.set(LOCALE_STORAGE_KEY, locale);
  } catch {
    // The choice then holds for this run only.
  }
}
