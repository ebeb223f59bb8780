/** Storage of the page. Where the browser refuses it, nothing is stored and the application still runs. */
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
