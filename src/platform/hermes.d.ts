// What the engine of devices has beyond ES2022, as far as the application uses it. The rest passes in Node.js and in
// browsers, and throws on a device: `tsconfig.device.json` checks against this list.

interface ReadonlyArray<T> {
  findLast<Found extends T>(
    isFound: (value: T, index: number, array: readonly T[]) => value is Found,
  ): Found | undefined;
  findLast(isFound: (value: T, index: number, array: readonly T[]) => unknown): T | undefined;
  findLastIndex(isFound: (value: T, index: number, array: readonly T[]) => unknown): number;
}

interface Array<T> {
  findLast<Found extends T>(
    isFound: (value: T, index: number, array: T[]) => value is Found,
  ): Found | undefined;
  findLast(isFound: (value: T, index: number, array: T[]) => unknown): T | undefined;
  findLastIndex(isFound: (value: T, index: number, array: T[]) => unknown): number;
}
