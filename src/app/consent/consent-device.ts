import type { StoragePort } from "vyx-common/models/ports";
import { isTV } from "../../platform/device";

export const DEVICE_ID_KEY = "consent.deviceId";

/** Requests carry the id in a header, which takes no other characters. */
const IN_HEADERS = /^[!-~]+$/;

/** Names the installation to the service and to ad servers. One lookup serves the whole run. */
export function deviceIdReader(storage: StoragePort, newId: () => string): () => Promise<string> {
  let lookup: Promise<string> | undefined;

  async function find(): Promise<string> {
    const stored = await storage.get(DEVICE_ID_KEY).catch(() => null);
    if (stored && IN_HEADERS.test(stored)) return stored;
    const id = newId();
    // Should this fail, the next run makes another.
    await storage.set(DEVICE_ID_KEY, id).catch(() => {});
    return id;
  }

  return () => {
    lookup ??= find();
    return lookup;
  };
}

export function consentPlatform(os: string, tv: boolean) {
  if (os === "android") return tv ? "android_tv" : "android";
  return tv ? "tvos" : "ios";
}

/** The application is an Android one, also where a browser shows it. */
export const appConsentPlatform = () => (isTV() ? "android_tv" : "android");
