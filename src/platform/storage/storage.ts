// The usual Android key-value store can't read back a value above 2 MB, and the stored content release outgrows that.
import Storage from "expo-sqlite/kv-store";
import type { StoragePort } from "vyx-common/models/ports";

export const createStorage = (): StoragePort => ({
  get: (key) => Storage.getItem(key),
  set: (key, value) => Storage.setItem(key, value),
  remove: (key) => Storage.removeItem(key),
});
