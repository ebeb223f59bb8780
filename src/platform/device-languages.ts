import { getLocales } from "expo-localization";

/** The device's locale identifier, for example "ar-AE". */
export const deviceLocale = (): string | undefined => getLocales()[0]?.languageTag;
