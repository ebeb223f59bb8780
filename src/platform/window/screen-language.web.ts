/** Chooses the voice in which a screen reader speaks the page. */
export const tellScreenLanguage = (language: string): void => {
  document.documentElement.lang = language;
};
