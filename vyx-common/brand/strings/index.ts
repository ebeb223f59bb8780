import { ar } from "./ar";
import { en, type TextKey } from "./en";

export type { TextKey };
export type StringTable = Readonly<Record<TextKey, string>>;

export interface StringTables {
  en: StringTable;
  ar: StringTable;
}

export type Locale = keyof StringTables;

export const strings: StringTables = { en, ar };
