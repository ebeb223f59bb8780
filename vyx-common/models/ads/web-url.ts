const WEB_URL = /^https?:\/\/[^/?#\s]/i;

/** Several times what the longest ad tags need. Filling in the macros of a longer address would hold up the page. */
export const MAX_URL_CHARS = 32_768;

export const isWebUrl = (text: string): boolean => text.length <= MAX_URL_CHARS && WEB_URL.test(text);
