import { ar } from "./ar";
import { en, type TextKey } from "./en";

export type { TextKey };
export type StringTable = Readonly<Record<TextKey, string>>;

/** The languages there are, in the order in which viewers are offered them. */
export const strings = { en, ar } satisfies Record<string, StringTable>;

export type Locale = keyof typeof strings;
export type StringTables = Readonly<Record<Locale, StringTable>>;

export const LOCALES = Object.keys(strings) as Locale[];
