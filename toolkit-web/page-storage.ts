/** What a page keeps in its browser. One that refuses it storage keeps nothing, and runs all the same. */
export const pageStorage = (kind: "localStorage" | "sessionStorage") => ({
  get(key: string): string | null {
    try {
      return window[kind].getItem(key);
    } catch {
      return null;
    }
  },
  set(key: string, value: string): void {
    try {
      window[kind].setItem(key, value);
    } catch {
      // It is forgotten with the page.
    }
  },
});
