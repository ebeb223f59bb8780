import { en, type TextKey } from "./en";

export const ar: Readonly<Record<TextKey, string>> = en;
