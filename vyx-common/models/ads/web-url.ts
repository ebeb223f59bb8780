const WEB_URL = /^https?:\/\/[^/?#\s]/i;

export const isWebUrl = (text: string): boolean => WEB_URL.test(text);
