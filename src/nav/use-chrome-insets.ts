/** The room that a phone's tab screens leave for the tab bar: none, since it stands below them. */
export const useChromeInsets = () => CHROME_INSETS;

const CHROME_INSETS = { bottom: 0 } as const;
