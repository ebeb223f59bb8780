/** Lets `Date` tell the time that `now` does. Also runs in pages, by its source alone. */
export function setDate(now: () => number) {
  globalThis.Date = class extends Date {
    constructor(...parts: unknown[]) {
      super(...((parts.length === 0 ? [now()] : parts) as [number]));
    }
    static override now() {
      return now();
    }
  } as DateConstructor;
}
