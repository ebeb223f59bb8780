import type { FirebaseOptions } from "firebase/app";
import { buildConfig } from "../build-config";
import { adaptSdk, type RemoteConfigClient } from "./remote-config-sdk";

export type { RemoteConfigClient };

/** Null when the build carries no project of the service. */
export async function loadFirebaseSdk(): Promise<RemoteConfigClient | null> {
  const project = buildConfig().firebaseProject as FirebaseOptions | undefined;
  if (!project) return null;
  const { initializeApp } = await import("firebase/app");
  const sdk = await import("firebase/remote-config");
  return adaptSdk(sdk, sdk.getRemoteConfig(initializeApp(project)));
}
