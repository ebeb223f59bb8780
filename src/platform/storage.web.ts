import type { StoragePort } from "vyx-common/models/ports";

export const createStorage = (): StoragePort => ({
  get: async (key) => localStorage.getItem(key),
  set: async (key, value) => localStorage.setItem(key, value),
  remove: async (key) => localStorage.removeItem(key),
});
