/** Screen readers of devices speak the device's own language. */
export const tellScreenLanguage = (_language: string): void => {};
