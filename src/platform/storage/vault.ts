import * as SecureStorage from "expo-secure-store";
import type { SecureStore } from "vyx-common/models/ports";

const options: SecureStorage.SecureStoreOptions = {
  keychainAccessible: SecureStorage.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
};

export const vault: SecureStore = {
  get: (key) => SecureStorage.getItemAsync(key, options),
  set: (key, value) => SecureStorage.setItemAsync(key, value, options),
  remove: (key) => SecureStorage.deleteItemAsync(key, options),
};
