/** The device's locale identifier, for example "ar-AE". */
export const deviceLocale = (): string | undefined => navigator.language;
