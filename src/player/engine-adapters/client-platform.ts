import type { ClientPlatform } from "vyx-common/models/remote-config";
import { isTV } from "../../platform/device";

export function clientPlatform(os: string, tv: boolean): ClientPlatform | null {
  if (os === "android") return tv ? "android_tv" : "android";
  if (os === "ios") return tv ? "tvos" : "ios";
  return null;
}

/** The application is an Android one, also where a browser shows it. */
export const appPlatform = (): ClientPlatform => (isTV() ? "android_tv" : "android");
