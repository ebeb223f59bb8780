import { adaptSdk, type RemoteConfigClient } from "./remote-config-sdk";

export type { RemoteConfigClient };

/** Null when the build carries no project of the service. */
export async function loadFirebaseSdk(): Promise<RemoteConfigClient | null> {
  const { getApps } = await import("@react-native-firebase/app");
  if (getApps().length === 0) return null;
  const sdk = await import("@react-native-firebase/remote-config");
  return adaptSdk(sdk, sdk.getRemoteConfig());
}
