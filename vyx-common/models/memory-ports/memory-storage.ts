import type { StoragePort } from "../ports";

export function createMemoryStorage(seed: Readonly<Record<string, string>> = {}): StoragePort {
  const values = new Map(Object.entries(seed));
  return {
    get: async (key) => values.get(key) ?? null,
    async set(key, value) {
      values.set(key, value);
    },
    async remove(key) {
      values.delete(key);
    },
  };
}
