import type { SecureStore, StoragePort } from "vyx-common/models/ports";
import { vault } from "./vault";

export const INSTALLED_KEY = "secureStore.installed";
const SESSION_KEYS = ["session.refresh", "session.profile"];

// What the device keeps securely can outlive the application; a new installation starts without the old session.
async function clearAfterInstall(storage: StoragePort): Promise<void> {
  try {
    if (await storage.get(INSTALLED_KEY)) return;
    for (const key of SESSION_KEYS) await vault.remove(key).catch(() => {});
    await storage.set(INSTALLED_KEY, "1");
  } catch {
    // Tried again by the next secure store.
  }
}

export function createSecureStore(storage: StoragePort): SecureStore {
  let cleared: Promise<void> | undefined;
  const ready = () => {
    cleared ??= clearAfterInstall(storage);
    return cleared;
  };
  return {
    get: (key) => ready().then(() => vault.get(key)),
    set: (key, value) => ready().then(() => vault.set(key, value)),
    remove: (key) => ready().then(() => vault.remove(key)),
  };
}
