import { type Locale, type StringTables, strings, type TextKey } from "vyx-common/brand";
import { brand } from "vyx-common/brand/pandovira";
import * as i18n from "vyx-common/i18n";
import { deviceLocale } from "../platform/device-languages";
import { createStorage } from "../platform/storage/storage";

export { LANGUAGE_NAMES, localeDirection } from "vyx-common/i18n";

export const MESSAGES: StringTables = strings;
export const LOCALES: readonly Locale[] = brand.languages;

let chosen: Locale | null = null;
let current: Locale = i18n.initialLocale(null, [], LOCALES);

export const translate = (locale: Locale, key: TextKey, params?: i18n.TextParams): string =>
  i18n.translator(locale)(key, params);

export function deviceLanguages(): string[] {
  try {
    const locale = deviceLocale();
    return locale ? [locale] : [];
  } catch {
    return [];
  }
}

/** The language to start in. */
export const initialLocale = (languages: readonly string[] = deviceLanguages()): Locale =>
  i18n.initialLocale(chosen, languages, LOCALES);

/** Reads the viewer's choice. From then on `currentLocale` returns the language of this start. */
export async function loadStoredLocale(): Promise<Locale | null> {
  const stored = await i18n.loadStoredLocale(createStorage());
  chosen = LOCALES.find((locale) => locale === stored) ?? null;
  current = initialLocale();
  return chosen;
}

export function chooseLocale(locale: Locale): void {
  chosen = locale;
}

export async function storeLocale(locale: Locale): Promise<void> {
  chooseLocale(locale);
  await i18n.storeLocale(createStorage(), locale);
}

/** The language on screen, for code outside the component tree. */
export const currentLocale = (): Locale => current;

/** For the locale provider, which follows what it shows. */
export function setCurrentLocale(locale: Locale): void {
  current = locale;
}
