import { brandProfile, brandStrings, type Locale, type TextKey } from "../brand";
import { entryOf } from "../models/values";

export type { TextKey };

export type TextParams = Readonly<Record<string, string | number>>;
export type Translate = (key: TextKey, params?: TextParams) => string;

export type TextTables = Readonly<Record<Locale, Readonly<Record<string, string>>>>;

export function fillPlaceholders(text: string, params: TextParams): string {
  return text.replace(/\{(\w+)\}/g, (placeholder, name: string) =>
    String(entryOf(params, name) ?? placeholder),
  );
}

export function translate(tables: TextTables, locale: Locale, key: string, params: TextParams = {}): string {
  return fillPlaceholders(entryOf(tables[locale], key) ?? entryOf(tables.en, key) ?? key, params);
}

/** Translates into one language with the installed texts; `{brand}` is the product's name. */
export function translator(locale: Locale): Translate {
  return (key, params) =>
    translate(brandStrings(), locale, key, { brand: brandProfile().name[locale], ...params });
}

/** Tells whether there is a text for a key built from a value, such as a service's error code. */
export const isTextKey = (key: string): key is TextKey => Object.hasOwn(brandStrings().en, key);
